using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The banner of an offer in the event shop. It tells whoever placed it when it is pressed.</summary>
public sealed class Tov_EventBanner : Component
{
    private const int MostGoods = 3;

    public Vector2 size;
    public Text? title, info;

    /// <summary>Shows what the row's goods hold.</summary>
    public CellList? goods;

    /// <summary>Gets the id of the banner's row.</summary>
    [State]
    public Action<int>? ationClickBanner;

    private int rowId;

    public void SetBanner(EventShopData.Param row)
    {
        rowId = row.id;
        EventShopItem.Param[] products = [.. row.gid.Select(Tov_Data.Instance.GetEventShopItem).OfType<EventShopItem.Param>()];
        string about = row.option.Length > 0 ? row.option : products.FirstOrDefault()?.explain ?? "";
        title?.Value = Tov_Language.STR_Data(row.title);
        info?.Value = about.Length > 0 ? Tov_Language.STR_Data(about) : "";
        goods?.Show(
            products.SelectMany(static product => product.type.Zip(product.count)).Where(static gift => gift.Second > 0).Take(MostGoods),
            static (RewardCell cell, (int Item, int Count) gift) => cell.Show((Tov_Property)gift.Item, gift.Count));
    }

    protected override void OnCreated() => Get<Button>()?.Click.Add(() => ationClickBanner?.Invoke(rowId));
}
