/*
 * Checks the player's balance before the inherited confirmation, which buys through the menu; the
 * menu then hands the server's answer to PurchaseResult.
 */
namespace Hollin.TovRPG;

/// <summary>The tab that sells gold for gems.</summary>
public sealed class Tov_ShopPanel_Gold : ShopGoodsPanel
{
    public override void SetShopItem() => ShowCards<Tov_GoldShopItem>(shopItems, static (card, row) => card.SetItem(row));

    public override void Purchase(int index)
    {
        ShopData.Param row = Rows[index];
        if (Player.Amount((Tov_Property)row.costtype) >= row.cost)
        {
            Confirm(index);
            return;
        }

        Tov_SoundManager.Play(SoundId.Refuse);
        mainMenu.ShortagePopup(row.costtype);
    }

    public override void PurchaseResult(Tov_NetShopBuyItem.ResultInfo answer)
    {
        // Confirm stored this index before the request, so it must still name the bought row when
        // the answer arrives.
        ShopData.Param row = Rows[selectIndex];
        Flourish.ToPurse(SelectedPicture, Tov_Property.GoldCoin, row.count + row.bonus);
        Receipts.Show(byMail: false);
    }
}
