using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks whether a piece is to be sold.</summary>
public sealed class Tov_Popup_EquipSell : EquipPopup
{
    public Text itemName, getGold;

    /// <summary>The gold that the piece brings.</summary>
    [State]
    public int cost;

    public override void SetPopup()
    {
        base.SetPopup();
        itemName.Value = EquipTexts.NameLine(equipData);
        getGold.Value = Tov_Language.STR_C("value_menu_equip_sell_question", Ink.Gain, Format.Number(cost));
    }
}
