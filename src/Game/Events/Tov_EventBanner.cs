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

    /// <summary>The sizes of letters that can still be read when the lobby shows the banner smaller.</summary>
    private const float LargeTitle = 28, LargeInfo = 23;

    /// <summary>The banner's size in units of the screen.</summary>
    public Vector2 size;

    public Text? title, info;

    public Picture? ground, picture;

    /// <summary>Whether the banner shows the best of the goods large, so that offers look different.</summary>
    public bool showsBest;

    /// <summary>The items in the row's goods.</summary>
    public CellList? goods;

    /// <summary>The banner's picture and goods. They are paler while the player can't have the offer, and the words stay readable.</summary>
    public FadeGroup[] pictures = [];

    /// <summary>Runs when the banner is pressed, and gets the id of its row.</summary>
    [State]
    public Action<int>? ationClickBanner;

    private EventShopData.Param row;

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
        this.row = row;
        List<EventShopItem.Param> products = Tov_EventShopPage.GoodsOf(row);
        title?.Value = Tov_Language.STR_Data(row.title);
        ShowInfo();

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

    /// <summary>Writes the line below the title: what the banner offers, or why the player can't have it.</summary>
    public void ShowInfo()
    {
        const float Pale = 0.55f;
        string? whyNot = WhyNot();
        info?.Value = whyNot ?? About();
        Array.ForEach(pictures, part => part.Alpha = whyNot == null ? 1 : Pale);
    }

    /// <summary>Makes the letters larger and leaves out the goods' counts, for a banner that is shown small.</summary>
    public void UseLargeLetters()
    {
        title?.FontSize = LargeTitle;
        info?.FontSize = LargeInfo;
        hidesCounts = true;
        goods?.Refresh();
    }

    protected override void OnCreated() => Get<Button>()?.Click.Add(() => ationClickBanner?.Invoke(row.id));

    /// <summary>The row's own line or, if it has none, that of its first goods.</summary>
    private string About()
    {
        string about = row.option.Length > 0 ? row.option : Tov_EventShopPage.GoodsOf(row).FirstOrDefault()?.explain ?? "";
        return about.Length > 0 ? Tov_Language.STR_Data(about) : "";
    }

    /// <summary>
    /// Says why the player can't have the banner's offer: the festival or the sale has ended, the tour has left this stop, or all goods are sold out or for other
    /// levels. Null for an offer that the player can have.
    /// </summary>
    private string? WhyNot()
    {
        List<EventShopItem.Param> products = Tov_EventShopPage.GoodsOf(row);
        if (products.Count == 0)
        {
            return Tov_GameEventManager.Instance.HasEnded(row) ? Tov_Language.STR("value_event_end") : null;
        }

        List<EventShopItem.Param> onSale = products.FindAll(static goods => !Tov_EventShopInfo.HasEnded(goods));
        if (onSale.Count == 0)
        {
            return Tov_Language.STR("value_event_end");
        }

        if (row.type == EventShopData.TourStop)
        {
            int current = Tov_GameEventManager.Instance.EventShop.continueBonusData?.now_bonus_step ?? 0;
            int place = Tov_Data.Instance.GetEventShopDataType(EventShopData.TourStop).FindIndex(stop => stop.id == row.id);
            return place < current ? Tov_Language.STR_UI("Text_tour_passed") : null;
        }

        // A pass goes on to bring gifts after it was bought.
        List<EventShopItem.Param> left = row.type == EventShopData.Pass
            ? onSale
            : onSale.FindAll(static goods => Tov_UserInfo.Instance.eventShop.GetProduct(goods.id) is not { IsSoldOut: true });
        if (left.Count == 0)
        {
            return Tov_Language.STR_UI("Text_event_sold_out");
        }

        return left.Exists(Tov_EventShopInfo.FitsLevel) ? null : Tov_EventShopInfo.Levels(left[0]);
    }
}
