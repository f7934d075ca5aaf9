using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks whether to pay for a fight with gems, since the player has no ticket.</summary>
public sealed class Tov_Popup_Ticket_Gem : Tov_Popup
{
    public Text title, userGem, useGemExplain;
    public Picture modeIcon;
    public PriceButton cost;

    /// <summary>The menu that opens the popup: the tower's or the arena's.</summary>
    [State]
    public Tov_MenuType modeType;

    public override void SetPopup()
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        bool isTower = modeType == Tov_MenuType.Top;
        int price = isTower ? player.topManager.GemPrice : player.PvpManager.GemPrice;
        title.Value = cost.label!.Value = Tov_Language.STR_UI(isTower ? "Text_tower_climb" : "Text_arena_fight");
        modeIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", isTower ? "menu/tower" : "menu/arena");
        userGem.Value = Tov_Language.STR_C("value_popup_mygem", Ink.Name, Format.Number(player.Amount(Tov_Property.Gem)));
        useGemExplain.Value = Tov_Language.STR_C(isTower ? "value_Tower_use_gems" : "value_popup_usegem_enter", Ink.Name, Format.Number(price));
        cost.Show(Tov_Property.Gem, price);

        // A press without enough gems closes the popup. The toast then says why.
        cost.WhenShort = () =>
        {
            Close();
            Tov_MainUI.Instance.ShortagePopup((int)Tov_Property.Gem);
        };
    }
}
