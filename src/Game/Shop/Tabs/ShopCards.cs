using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One row of a shop's table, as a card with a picture, a name and a button that shows the price.</summary>
public class ShopCard : Component
{
    public Picture picture;
    public Text itemName;
    public Button buy;

    /// <summary>Runs at every press of the price, even if the player can't afford it. Each tab has its own message for that.</summary>
    public Action? Pressed { get; set; }

    public void Show(ShopData.Param row, Sprite? sprite)
    {
        picture.Sprite = sprite;
        itemName.Value = Tov_Language.STR_Data(row.name);
        buy.Get<PriceButton>()?.Show((Tov_Property)row.costtype, row.cost);
    }

    protected override void OnCreated()
    {
        buy.Click.Add(() => Pressed?.Invoke());
        buy.Get<PriceButton>()?.WhenShort = () => Pressed?.Invoke();
    }
}

/// <summary>A card that sells an amount of gold or of gems.</summary>
public abstract class CurrencyCard : ShopCard
{
    /// <summary>The number of the first picture of gems. Those with lower numbers are of gold.</summary>
    private const int FirstGemPicture = 5;

    public Text amount, bonus, ratio;

    /// <summary>The sign with the <see cref="ratio"/>. It shows if there is one.</summary>
    public Node extra;

    /// <summary>The number of a row's picture, from 0. The ids of a tab's rows count from 1.</summary>
    public static int IconOf(ShopData.Param row) => row.id - 1;

    /// <param name="item">Gold or gems.</param>
    /// <param name="iconId">As <see cref="IconOf"/> gives it.</param>
    public static Sprite? PictureOf(Tov_Property item, int iconId)
    {
        int picture = item == Tov_Property.Gem ? FirstGemPicture + iconId : iconId;
        return Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"menuimg_114_{picture:00}");
    }

    public void SetItem(ShopData.Param row)
    {
        Show(row, PictureOf((Tov_Property)row.itemid, IconOf(row)));
        amount.Value = Format.Number(row.count);
        bonus.Value = row.bonus > 0 ? Format.Gain(row.bonus) : "";
        ratio.Value = row.ratio > 0 ? $"+{Format.Percent(row.ratio)}" : "";
        extra.SetActive(row.ratio > 0);
    }
}

public sealed class Tov_GoldShopItem : CurrencyCard;

public sealed class Tov_GemShopItem : CurrencyCard
{
    /// <summary>The button's label. It shows the store's price, because gems cost real money.</summary>
    public Text cost;

    /// <param name="row">The goods.</param>
    /// <param name="price">The price as the store writes it.</param>
    public void SetItem(ShopData.Param row, string price)
    {
        SetItem(row);
        cost.Value = price;
    }
}

/// <summary>Says how often goods with a limit were bought, and in what time.</summary>
public static class PurchaseLimit
{
    /// <param name="shop">The shop, as <see cref="ShopRenewal"/> numbers it.</param>
    /// <param name="id">The goods.</param>
    /// <param name="bought">How often they were bought since the limit was last renewed.</param>
    /// <param name="limit">How often that is possible.</param>
    public static string Text(int shop, int id, int bought, int limit)
    {
        int days = Tov_Data.Instance.GetRenewalDays(shop, id);
        return Tov_Language.STR(days == 0 ? "value_menu_stock" : $"value_stock_{days}", Format.Fraction(bought, limit));
    }
}

public sealed class Tov_ItemShopItem : ShopCard
{
    public Text count, itemExplain, limit;
    public Node soldOut;

    public void SetItem(ShopData.Param row)
    {
        Show(row, ItemIcon.Sprite((Tov_Property)row.itemid));
        count.Value = row.count > 1 ? Format.Number(row.count) : "";
        itemExplain.Value = Tov_Language.STR_Data($"item_{row.itemid}_text");
        soldOut.SetActive(false);
    }

    /// <param name="row">The goods.</param>
    /// <param name="stock">How often they can still be bought.</param>
    public void SetLimit(ShopData.Param row, int stock)
    {
        limit.Value = PurchaseLimit.Text((int)Tov_ShopType.ItemShop, row.id, row.limit - stock, row.limit);
        if (stock <= 0)
        {
            SoldOut();
        }
    }

    public void SoldOut() => soldOut.SetActive(true);
}
