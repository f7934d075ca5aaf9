using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The tab with the draws: of heroes, of equipment and of a lucky letter.</summary>
public sealed partial class Tov_ShopPanel_Gatcha : Tov_ShopPanelUI
{
    /// <summary>The places in <see cref="gauges"/>.</summary>
    public const int HeroGauge = 0, EquipmentGauge = 1;

    /// <summary>The cards, one for each row of the table.</summary>
    public ShopCard[] cards = [];

    /// <summary>The gauge of the heroes, and that of the equipment.</summary>
    public DrawGauge[] gauges = [];

    /// <summary>The place in the shop's awning where the offers' banners can take turns.</summary>
    public Tov_LobbyBannerManager bannerPos;

    /// <summary>The presentation of the results. It is made at the first draw.</summary>
    [State]
    public Tov_GotchaEffect? effect;

    /// <summary>The row that is being drawn, or was drawn last.</summary>
    [State]
    public int gotchaIndex;

    /// <summary>Runs when the question before a draw shows. Reserved: no guide sets it.</summary>
    [State]
    public Action? actionShowconfirmPopup;

    /// <summary>Runs when the results of a draw are open. Reserved: no guide sets it.</summary>
    [State]
    public Action<Tov_GotchaEffect>? actionGotchaAllOpen;

    public override void SetShopItem()
    {
        foreach ((int index, ShopData.Param row) in Rows.Take(cards.Length).Index())
        {
            cards[index].Pressed = () => Purchase(index);
            cards[index].Show(row, Tov_Popup_GotchaConfirm.PictureOf(row));
        }

        // The answer tells how the gauges stand, and how many stamps the player has got for draws.
        this.Ask(new Tov_NetShopList { data = new() { type = (int)shopType } }, apply: Stamps.Take, show: ResultInfo);
    }

    public override void Purchase(int index)
    {
        ShopData.Param row = Rows[index];
        var drawn = (Tov_Property)row.itemid;
        int heroes = drawn == Tov_Property.Hero ? row.count : 0;
        int pieces = drawn == Tov_Property.Treasure ? row.count : 0;
        if (CheckPrice(row) && DrawnGoods.CheckRoom(heroes, pieces))
        {
            gotchaIndex = index;
            Popups.Open<Tov_Popup_GotchaConfirm>(popup =>
            {
                popup.shopInfo = row;
                popup.actionOk = RequestGotcha;
            });
            actionShowconfirmPopup?.Invoke();
        }
    }

    /// <summary>Draws, after the player has agreed.</summary>
    public void RequestGotcha()
    {
        ShopData.Param row = Rows[gotchaIndex];
        this.Ask(
            new Tov_NetShopBuyGotcha { data = new() { type = (int)shopType, idx = gotchaIndex } },
            apply: answer => TakeDraw(row, answer),
            show: answer => ResultShopGotch(row, answer));
    }

    /// <summary>Closes the results and asks about the same draw again.</summary>
    public void ReGotcha()
    {
        effect?.Close();
        Purchase(gotchaIndex);
    }

    /// <summary>Runs when all results are open.</summary>
    public void GotchaAllOpen() => actionGotchaAllOpen?.Invoke(effect!);

    /// <summary>Claims the box of a gauge, if it is full.</summary>
    /// <param name="place"><see cref="HeroGauge"/> or <see cref="EquipmentGauge"/>.</param>
    public void OnRewardMileage(int place)
    {
        if (gauges[place].IsFull)
        {
            // The server counts the gauges from 1.
            this.Ask(new Tov_NetShopMileageReward { data = new() { type = place + 1 } }, show: answer => ResultMileageReward(place, answer));
        }
        else
        {
            Popups.Toast(Tov_Language.STR("value_draw_gauge", Format.Number(DrawRules.FullGauge)));
        }
    }

    public void OnGotchaGuide() => Popups.Open<Tov_Popup_GotchaGuide>();

    /// <summary>Shows the offers' banners in turn from now on. Only the gallery calls it.</summary>
    public void SetBanners() => bannerPos.SetBanners();

    public override bool BackButton()
    {
        if (effect is not { IsShown: true })
        {
            return false;
        }

        effect.BackButton();
        return true;
    }

    protected override void OnDisabled() => effect?.Close();

    /// <summary>Whether the player can pay for a draw. If not, a message says what is missing.</summary>
    private bool CheckPrice(ShopData.Param row)
    {
        if (Player.Amount((Tov_Property)row.costtype) >= row.cost)
        {
            return true;
        }

        if (row.costtype == (int)Tov_Property.Heart)
        {
            Popups.Message(Tov_Language.STR("NET_NOT_ENOUGH_Heart"));
        }
        else
        {
            mainMenu.ShortagePopup(row.costtype);
        }

        return false;
    }
}
