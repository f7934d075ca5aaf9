using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks before gold, gems or an item is bought.</summary>
public sealed class Tov_Popup_PurchaseItem : Tov_Popup
{
    /// <summary>The numbers of tickets from which on the picture shows two tickets, and three.</summary>
    private const int MoreTickets = 30, MostTickets = 50;

    /// <summary>The place in <see cref="itemIcon"/> for every item that isn't a ticket.</summary>
    private const int AnyItem = 3;

    /// <summary>Stands for no place in <see cref="itemIcon"/>. Gold, gems and experience have pictures of their own.</summary>
    private const int NoPlace = -1;

    /// <summary>The picture of gold or gems.</summary>
    public Picture goldIcon;

    /// <summary>Three pictures with one, two and three tickets, and the place for the picture of any other item.</summary>
    public Node[] itemIcon = [];

    /// <summary>The picture of experience.</summary>
    public Node busterItem;

    /// <summary>The pocket money, which shows where the price is to be paid with it.</summary>
    public Node money;

    public Text purcahseName, amount;
    public PriceButton cost;

    /// <summary>The number of the picture, for gold and gems: see <see cref="CurrencyCard.IconOf"/>.</summary>
    [State]
    public int iconId;

    /// <summary>The goods and their amount, and the price with its currency. Goods and currency are values of <see cref="Tov_Property"/>.</summary>
    [State]
    public int itemId, itemCount, itemCost, itemCostType;

    /// <summary>The key of the goods' name, and the price as the store writes it.</summary>
    [State]
    public string itemName = "", strCost = "";

    public override void SetPopup()
    {
        ShowPicture((Tov_Property)itemId);
        purcahseName.Value = Tov_Language.STR("value_Shop_purchase", Tov_Language.STR_Data(itemName));
        amount.Value = Format.Count(itemCount);
        money.SetActive(itemCostType == (int)Tov_Property.Cash);
        if (money.ActiveSelf)
        {
            cost.ShowStorePrice(strCost);
        }
        else
        {
            cost.Show((Tov_Property)itemCostType, itemCost);
        }
    }

    private void ShowPicture(Tov_Property item)
    {
        int shown = item switch
        {
            Tov_Property.GoldCoin or Tov_Property.Gem or Tov_Property.UserEXP => NoPlace,
            Tov_Property.Ticket when itemCount < MoreTickets => 0,
            Tov_Property.Ticket when itemCount < MostTickets => 1,
            Tov_Property.Ticket => 2,
            _ => AnyItem,
        };
        foreach ((int i, Node icon) in itemIcon.Index())
        {
            icon.SetActive(i == shown);
        }

        busterItem.SetActive(item == Tov_Property.UserEXP);
        goldIcon.Node.SetActive(item is Tov_Property.GoldCoin or Tov_Property.Gem);
        if (goldIcon.Node.ActiveSelf)
        {
            goldIcon.Sprite = CurrencyCard.PictureOf(item, iconId);
        }
        else if (shown == AnyItem)
        {
            ItemIcon.Put(itemId, itemIcon[AnyItem]);
        }
    }
}
