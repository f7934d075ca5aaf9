using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The banner of an offer in the event shop, made of a row of <see cref="EventShopData"/>. It tells whoever placed it when it is pressed. The lobby's own
/// banners are each a <see cref="Tov_Event_Banner"/>.
/// </summary>
public sealed class Tov_EventBanner : Component
{
    /// <summary>The highest number of items that a banner shows.</summary>
    private const int MostGoods = 3;

    /// <summary>The sizes of letters that can still be read when the banner is shown at two thirds of its size.</summary>
    private const float LargeTitle = 28, LargeInfo = 23;

    /// <summary>The banner's size in units of the screen.</summary>
    public Vector2 size;

    public Text? title, info;

    public Picture? ground, picture;

    /// <summary>Whether the banner shows the best of the goods large, so that offers look different.</summary>
    public bool showsBest;

    /// <summary>The items in the row's goods.</summary>
    public CellList? goods;

    /// <summary>Runs when the banner is pressed, and gets the id of its row.</summary>
    [State]
    public Action<int>? ationClickBanner;

    private int rowId;

    /// <summary>Whether the goods are shown without their counts, because the banner is too small for them.</summary>
    private bool hidesCounts;

    /// <summary>Makes the banner of a row below a parent.</summary>
    public static Node? Make(EventShopData.Param row, Node parent, Action<int> pressed)
    {
        if (Tov_AssetLoader.Instance.InstantiateFromFile("event", row.banner, parent)?.Get<Tov_EventBanner>() is not { } banner)
        {
            return null;
        }

        banner.Node.Name = $"banner{row.id}";
        banner.ationClickBanner = pressed;
        banner.SetBanner(row);
        banner.Node.UsePlace().SetActualSize(banner.size);
        return banner.Node;
    }

    public void SetBanner(EventShopData.Param row)
    {
        rowId = row.id;
        List<EventShopItem.Param> products = Tov_EventShopPage.GoodsOf(row);

        // A row without a line of its own shows the line of its first goods.
        string about = row.option.Length > 0 ? row.option : products.FirstOrDefault()?.explain ?? "";
        title?.Value = Tov_Language.STR_Data(row.title);
        info?.Value = about.Length > 0 ? Tov_Language.STR_Data(about) : "";

        (Tov_Property Item, int Count)[] gifts = [.. products.SelectMany(static product => product.Contents()).Take(MostGoods)];
        if (showsBest && gifts.Length > 0)
        {
            // The fewer there are of a thing, the more it is worth.
            Tov_Property best = gifts.MinBy(static gift => gift.Count).Item;
            ground?.Colour = ItemIcon.Ground(best);
            picture?.Sprite = ItemIcon.Sprite(best);
        }

        goods?.Show(
            gifts,
            (RewardCell cell, (Tov_Property Item, int Count) gift) => cell.Show(gift.Item, hidesCounts ? 0 : gift.Count));
    }

    /// <summary>Makes the letters larger and leaves out the goods' counts, for a banner that is shown small.</summary>
    public void UseLargeLetters()
    {
        title?.FontSize = LargeTitle;
        info?.FontSize = LargeInfo;
        hidesCounts = true;
        goods?.Refresh();
    }

    protected override void OnCreated() => Get<Button>()?.Click.Add(() => ationClickBanner?.Invoke(rowId));
}
