using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what a promotion brings and costs, and asks whether to do it.</summary>
public sealed class Tov_Popup_GradeUpConfirm : Tov_Popup
{
    public Tov_HeroIcon_F heroIcon;

    /// <summary>The hero's stars before and after the promotion.</summary>
    public Picture now, then;

    /// <summary>The text that tells how many more levels the hero can reach after the promotion.</summary>
    public Text gain;

    public CostTag stoneCount, coinCount;

    [State]
    public Tov_InvenHeroData heroData;

    /// <summary>The price in gold and in stones.</summary>
    [State]
    public int cost, needCount;

    public override void SetPopup()
    {
        heroIcon.SetIcon(heroData, updateNewMark: false);
        now.Sprite = HeroBadges.Stars(heroData.grade);
        then.Sprite = HeroBadges.Stars(heroData.grade + 1);
        gain.Value = Tov_HeroPromotionUI.GainLine(heroData);
        stoneCount.Show(heroData.Stone, needCount);
        coinCount.Show(Tov_Property.GoldCoin, cost);
    }
}

/// <summary>A hero's card in the light, with a line about what has happened to it.</summary>
public abstract class HeroPrizePopup : Tov_Popup
{
    public Tov_HeroIcon_F heroIcon;
    public Text infoText;

    [State]
    public Tov_InvenHeroData heroData;

    protected abstract string Line { get; }

    public override void SetPopup()
    {
        heroIcon.SetIcon(heroData);
        infoText.Value = Line;
    }
}

/// <summary>Shows that a hero has been promoted.</summary>
public sealed class Tov_Popup_GradeUp : HeroPrizePopup
{
    /// <summary>The line with the hero's new grade, which is the number of its stars.</summary>
    protected override string Line => Tov_Language.STR_C("value_popup_gradeup", Ink.Gain, Format.Number(heroData.grade));
}

/// <summary>Shows that a hero has taken an overpower step, which makes it stronger and has used up a copy of it.</summary>
public sealed class Tov_Popup_OverPowerUp : HeroPrizePopup
{
    protected override string Line => $"{Tov_Language.STR("value_popup_overpowerlevel_1")} <color={Ink.Gain}>{Format.Gain(heroData.overpower)}</color>";
}
