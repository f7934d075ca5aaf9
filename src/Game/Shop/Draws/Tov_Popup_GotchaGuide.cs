using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lists the odds: how likely each outcome of a draw is, and each rank in the boxes that are sold. They come from the tables by which the server draws.
/// </summary>
public sealed class Tov_Popup_GotchaGuide : Tov_Popup
{
    /// <summary>The page of the boxes. Before it come the draws of heroes, and those of equipment and letters. After it comes combining.</summary>
    private const int BoxPage = 2;

    public TabGroup select;

    /// <summary>The lists, one for each sheet of <see cref="DrawChance"/>.</summary>
    public CellList[] odds = [];

    public CellList boxes;

    /// <summary>The lists for combining, one for each sheet of <see cref="CombineChance"/>.</summary>
    public CellList[] combining = [];

    /// <summary>The page that is open. Reserved: nothing reads it.</summary>
    public int selectContents => select.Selected;

    public override void SetPopup()
    {
        foreach ((int kind, CellList list) in odds.Index())
        {
            // The best ranks come first.
            IEnumerable<DrawChance.Param> outcomes = Tov_Data.Instance.GetDrawChances(kind).OrderByDescending(static row => (row.worth, row.chance));
            list.Show(outcomes, static (OddsLine line, DrawChance.Param row) => line.Show(row));
        }

        foreach ((int kind, CellList list) in combining.Index())
        {
            // Five heroes of rank S only bring another one.
            IEnumerable<CombineChance.Param> better = Tov_Data.Instance.GetCombineChances(kind).Where(static row => row.better > row.worth);
            list.Show(better.Reverse(), static (OddsLine line, CombineChance.Param row) => line.Show(row));
        }

        boxes.Show(SoldBoxes(), static (BoxOdds card, BoxContent.Param box) => card.Show(box));
        OnSelectContents(0);
    }

    /// <summary>Opens the popup at the page of the boxes, for the shops that sell no draws.</summary>
    public static void OpenAtBoxes() => Popups.Open<Tov_Popup_GotchaGuide>()?.OnSelectContents(BoxPage);

    public void OnSelectContents(int index) => select.Select(index);

    public void OnClose() => Close();

    /// <summary>The boxes with heroes or equipment that some shop sells, or that come out of a lucky letter.</summary>
    private static IEnumerable<BoxContent.Param> SoldBoxes()
    {
        Tov_Data data = Tov_Data.Instance;
        HashSet<int> sold =
        [
            .. data.GetEventShopItem().SelectMany(static goods => goods.Contents()).Select(static entry => (int)entry.Item),
            .. data.GetShopData((int)Tov_ShopType.ItemShop).Select(static goods => goods.itemid),
            .. data.GetDrawChances(DrawChance.Letters).Select(static outcome => outcome.itemId),
            .. data.GetGuildShopData(Tov_GuildShopUI.ItemTab).Select(static goods => goods.itemtype),
        ];
        return data.GetBoxContents()
            .Where(static box => box.kind is BoxContent.Kind.Hero or BoxContent.Kind.Equipment)
            .Where(box => sold.Contains(box.itemId));
    }
}
