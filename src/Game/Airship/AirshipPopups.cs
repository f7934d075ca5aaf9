using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks whether an element is to be raised. It stays until the server has agreed.</summary>
public sealed class Tov_Popup_SkyShipLvUp : Tov_Popup
{
    public Picture elementImg;
    public Text questionText, infoText, statText;

    [State]
    public int element;

    /// <summary>The next level.</summary>
    [State]
    public FlyShipSkillData.Param skillData;

    public override void SetPopup()
    {
        elementImg.Sprite = AirshipLantern.Picture(element);
        questionText.Value = AirshipLantern.Name(element) + Tov_Language.STR("element_upgrade");
        infoText.Value = $"{Tov_Language.STR_Data(skillData.name)} +{AirshipLantern.Percent(skillData.value)}%";
        statText.Value = Tov_Language.STR("value_skill_stat", Format.Number(skillData.point));
    }

    protected override void PressOk() => actionOk?.Invoke();
}

/// <summary>An element has been raised.</summary>
public sealed class Tov_Popup_SkyShipLvUp2 : Tov_Popup
{
    public Picture elementImg;
    public Text eleText, infoText, elementLvText;

    [State]
    public int element;

    /// <summary>The level that was reached.</summary>
    [State]
    public FlyShipSkillData.Param skillData;

    public override void SetPopup()
    {
        string name = AirshipLantern.Name(element);
        string gain = skillData.option == AirshipRules.AttackOption ? "value_popup_hero_element_skill_attack" : "value_popup_hero_element_skill_health";
        elementImg.Sprite = AirshipLantern.Picture(element);
        eleText.Value = name + Tov_Language.STR("element_upgrade_fin");
        infoText.Value = Tov_Language.STR(gain, name, AirshipLantern.Percent(skillData.value));
        elementLvText.Value = $"{name} {Format.Level(skillData.level)}";
    }
}

/// <summary>Asks whether all four elements are to be reset. It stays until the server has answered.</summary>
public sealed class Tov_Popup_FlyShipPointReset : Tov_Popup
{
    public Text resetPoint, resetGem;

    /// <summary>The points that come back, and the gems that it costs.</summary>
    [State]
    public int refund, price;

    public override void SetPopup()
    {
        resetPoint.Value = Tov_Language.STR("value_skill_stat_reset", Format.Number(refund));
        resetGem.Value = price == 0 ? Tov_Language.STR("value_skill_stat_reset_free") : Tov_Language.STR("value_skill_stat_reset_pay", Format.Number(price));
    }

    protected override void PressOk() => actionOk?.Invoke();
}
