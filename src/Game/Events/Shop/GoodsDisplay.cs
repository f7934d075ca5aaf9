using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What event goods hold: the first item large, and all of them in a row of frames.</summary>
public sealed class GoodsDisplay : Component
{
    public Picture? picture;
    public CellList items;

    public void Show(EventShopItem.Param goods)
    {
        picture?.Sprite = ItemIcon.Sprite((Tov_Property)goods.type[0]);
        items.Show(goods.Contents(), static (RewardCell cell, (Tov_Property Item, int Count) entry) => cell.Show(entry.Item, entry.Count));
    }
}
