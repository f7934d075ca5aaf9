using Stagecraft;

namespace Hollin.TovRPG;

// Popups about a hero's growth that no screen opens.

/// <summary>Shows the overpower step that a hero has reached, and the highest level that it has there.</summary>
public abstract class OverpowerStepPopup : Tov_Popup
{
    public Picture stepIcon;
    public Text infoText;

    /// <summary>The hero, who has reached at least one step.</summary>
    [State]
    public Tov_InvenHeroData heroData;

    public override void SetPopup()
    {
        stepIcon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", $"commonimg_a07_{heroData.overpower - 1:00}");
        infoText.Value = $"{Tov_Language.STR("value_popup_overpowerlevel_1")} {Format.Gain(heroData.overpower)}\n"
            + $"{Tov_Language.STR("value_popup_maxlevel_1")} {Format.Number(heroData.Growth.MaxLevel)}";
    }
}

/// <summary>Shows that a hero has reached another step.</summary>
public sealed class Tov_Popup_OverPowerLevelUP : OverpowerStepPopup;

/// <summary>Shows that a hero has reached the last step.</summary>
public sealed class Tov_Popup_OverPowerMax : OverpowerStepPopup;

/// <summary>Lists the heroes that a hero's last overpower step uses up. Its template is "Popup_OverpowerGuide".</summary>
public sealed class Tov_Popup_OverpowerGuide : Tov_Popup
{
    /// <summary>The sheet of the overpower table that belongs to the last step.</summary>
    private const int LastSheet = OverpowerRules.LastStep - 1;

    public CellList materials;

    [State]
    public int heroId;

    public override void SetPopup()
    {
        OverpowerData.Param step = Tov_Data.Instance.GetOverPowerParam(heroId, LastSheet) ?? new();
        materials.Show(
            step.matId.Zip(step.grade, step.level),
            static (OverpowerMaterial cell, (int Hero, int Grade, int Level) need) => cell.Show(need.Hero, need.Grade, need.Level));
    }
}

/// <summary>A hero that an overpower step uses up, with the grade and the level that it must have.</summary>
public sealed class OverpowerMaterial : Component
{
    public Tov_HeroIcon_F icon;
    public Text need;

    /// <param name="heroId">The hero's id in the hero table.</param>
    /// <param name="grade">The number of the hero's stars; a new hero has none.</param>
    /// <param name="level">The level, counted from 1.</param>
    public void Show(int heroId, int grade, int level)
    {
        CharacterData.Param hero = Tov_Data.Instance.GetHeroParam(heroId)!;
        icon.SetIcon(heroId, grade, level - 1, overPower: 0, hero.Rarity, hero.Element);
        need.Value = $"{Tov_Language.STR("value_grade", Format.Number(grade))}, {Format.Level(level)}";
    }
}

/// <summary>Shows the gauge that makes the next rank sure when heroes are combined.</summary>
public sealed class Tov_Popup_ComposeMaxMileage : Tov_Popup
{
    public Picture worthIcon, gauge;
    public Text mileageText;

    /// <summary>The rank, counted from 0. It must be one that has a gauge.</summary>
    [State]
    public int worth;

    public override void SetPopup()
    {
        int now = Tov_UserInfo.Instance.heroComposeMileage[worth];
        int full = Tov_Data.Instance.GetHeroCompostionData()[worth].maxmileage;
        worthIcon.Sprite = HeroBadges.Rank(worth);
        gauge.Fill = (float)now / full;
        mileageText.Value = $"{Tov_Language.STR("value_popup_composition_mileage")} {Format.Fraction(now, full)}";
    }
}
