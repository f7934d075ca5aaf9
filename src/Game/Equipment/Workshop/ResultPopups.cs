using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows an upgraded piece with its new level.</summary>
public sealed class Tov_Popup_EquipLevelUpSuccess : EquipPopup
{
    public Text equipInfo;

    public override void SetPopup()
    {
        base.SetPopup();
        string name = $"{EquipTexts.Name(equipData)} {EquipTexts.Level(equipData.level)}";
        equipInfo.Value = Tov_Language.STR_C("value_menu_equip_levelup_success", EquipTexts.SuccessColour, name);
    }
}

/// <summary>Shows the piece whose upgrade has failed.</summary>
public sealed class Tov_Popup_EquipLevelUpFailed : EquipPopup;

/// <summary>Shows a piece that was just crafted, with all its options.</summary>
public sealed class Tov_Popup_EquipMakeSuccess : EquipPopup
{
    public Text itemName;

    /// <summary>The sentence that names the new piece and its rank.</summary>
    public Text allMake;

    public EquipOptionLines options;

    public override void SetPopup()
    {
        base.SetPopup();
        itemName.Value = EquipTexts.Name(equipData);
        options.Show(equipData);
        string rankedName = $"{RankTexts.Name(equipData.grade)} {itemName.Value}";
        allMake.Value = Tov_Language.STR_C("value_menu_equip_make_success", EquipTexts.SuccessColour, rankedName);
    }
}

/// <summary>Shows the piece that came of five others.</summary>
public sealed class Tov_Popup_EquipCompResult : EquipPopup
{
    public Picture rays;
    public Text resultEquip;

    public override void SetPopup()
    {
        base.SetPopup();
        rays.Sprite = RankLook.Rays(equipData.grade);
        resultEquip.Value = RankTexts.Received(equipData.grade, EquipTexts.Name(equipData));
    }
}
