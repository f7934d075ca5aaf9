using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what a promotion costs, and asks.</summary>
public sealed class Tov_Popup_GradeUpConfirm : Tov_Popup
{
    public RewardCell stoneCount, coinCount;

    [State]
    public int element, cost, needCount;

    public override void SetPopup()
    {
        stoneCount.Show(Tov_Property.Promotion_1 + element, needCount);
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
        heroIcon.SetIcon(heroData, true);
        infoText.Value = Line;
    }
}

public sealed class Tov_Popup_GradeUp : HeroPrizePopup
{
    /// <summary>The first star is grade 1, as everywhere else.</summary>
    protected override string Line => Tov_Language.STR_C("value_popup_gradeup", "#007ab3", Format.Number(heroData.grade));
}

public sealed class Tov_Popup_OverPowerUp : HeroPrizePopup
{
    protected override string Line => $"{Tov_Language.STR("value_popup_overpowerlevel_1")} <color=#007ab3>{Format.Gain(heroData.overpower)}</color>";
}
