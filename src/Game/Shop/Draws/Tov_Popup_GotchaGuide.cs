using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lists the odds of the draws and of the boxes that are sold. They come from the tables by which the server draws.</summary>
public sealed class Tov_Popup_GotchaGuide : Tov_Popup
{
    /// <summary>The page of the boxes. The first two are those of the draws.</summary>
    private const int BoxPage = 2;

    public TabGroup select;

    /// <summary>The lists, one for each sheet of <see cref="DrawChance"/>.</summary>
    public CellList[] odds = [];

    public CellList boxes;

    /// <summary>The page that is open. Nothing reads it at present.</summary>
    public int selectContents => select.Selected;

    public override void SetPopup()
    {
        foreach ((int kind, CellList list) in odds.Index())
        {
            IEnumerable<DrawChance.Param> outcomes = Tov_Data.Instance.GetDrawChances(kind).OrderByDescending(static row => (row.worth, row.chance));
            list.Show(outcomes, static (OddsLine line, DrawChance.Param row) => line.Show(row));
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

/// <summary>One outcome of a draw with its chance.</summary>
public sealed class OddsLine : Component
{
    public Picture icon;
    public Text outcome, chance;

    /// <summary>The chance in a draw with better chances. Lucky letters have none.</summary>
    public Text? doubled;

    public void Show(DrawChance.Param row)
    {
        bool isItem = row.itemId > 0;
        icon.Sprite = isItem ? ItemIcon.Sprite((Tov_Property)row.itemId) : HeroBadges.Rank(row.worth);
        outcome.Value = isItem ? $"{ItemIcon.Name(row.itemId)} {Format.Count(row.count)}" : CombineTexts.Rank(row.worth);
        chance.Value = Percent(row.chance);
        doubled?.Value = Percent(row.doubled);
    }

    internal static string Percent(float part) => part.ToString("0.##%", CultureInfo.InvariantCulture);
}

/// <summary>A box with the ranks that can come out of it.</summary>
public sealed class BoxOdds : Component
{
    public Picture icon;
    public Text boxName;
    public CellList ranks;

    public void Show(BoxContent.Param box)
    {
        icon.Sprite = ItemIcon.Sprite((Tov_Property)box.itemId);
        boxName.Value = ItemIcon.Name(box.itemId);
        IEnumerable<(int Rank, float Chance)> possible = box.chance.Index().Where(static odds => odds.Item > 0);
        ranks.Show(possible, static (RankOdds cell, (int Rank, float Chance) odds) => cell.Show(odds.Rank, odds.Chance));
    }
}

/// <summary>A rank's sign with its chance.</summary>
public sealed class RankOdds : Component
{
    public Picture rank;
    public Text chance;

    /// <param name="worth">The rank, counted from 0.</param>
    /// <param name="part">Its chance, from 0 to 1.</param>
    public void Show(int worth, float part)
    {
        rank.Sprite = HeroBadges.Rank(worth);
        chance.Value = OddsLine.Percent(part);
    }
}
