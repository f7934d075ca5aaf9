using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A hero's page: the theatre in which the hero stands, the header, four tabs, and below them the next step of the hero's growth.</summary>
public sealed class Tov_HeroMenuInfoUI : Component
{
    public Tov_HeroMenuBackUI backUI;
    public Picture heroWorth, elementIcon, genderIcon, gradeIcon, overpowerIcon;
    public Text heroName, curLevel, curAttack, curHealth, curDefence, curAgility, battlePoint;

    public TabGroup tabs;
    public Tov_HeroInfoStat statPanel;
    public Tov_HeroSkilInfo skillPanel;
    public Tov_HeroRelationShip relationPanel;
    public Tov_HeroOverpowerUI overpowerPanel;

    /// <summary>The parent of the three panels of growth, of which one shows. It is hidden on the overpower tab, which needs its room.</summary>
    public Node growth;

    public Tov_HeroUpgradeUI levelUpPanel;
    public Tov_HeroPromotionUI gradeUpPanel;

    /// <summary>Shows when neither a level nor a star is left for the hero.</summary>
    public Node maxPanel;

    [State]
    public Tov_InvenHeroData selectHero;

    public enum TapInfo
    {
        HeroInfo,
        SkillInfo,
        Relation,
        Overpower,
    }

    public TapInfo curSelectTap => (TapInfo)tabs.Selected;

    /// <summary>Whether a level, a star or an overpower step is under way. Until that has been shown, the page ignores its tabs and the way back.</summary>
    public bool IsGrowing => levelUpPanel.runUpgrade || IsAwaitingResult;

    /// <summary>Whether a star or an overpower step is under way, which ends with a popup about this hero.</summary>
    public bool IsAwaitingResult => gradeUpPanel.runPromotion || overpowerPanel.IsRunning;

    /// <summary>Opens the page with a hero, at the first tab and with "max" unchecked.</summary>
    public void SetUI(Tov_InvenHeroData hero)
    {
        levelUpPanel.maxLevelToggle.IsChecked = false;
        tabs.Select((int)TapInfo.HeroInfo);
        growth.SetActive(true);
        SetHero(hero, refresh: true);
    }

    /// <param name="hero">The hero to show.</param>
    /// <param name="refresh">Whether the panel of growth is brought up to date too.</param>
    public void SetHero(Tov_InvenHeroData hero, bool refresh)
    {
        if (hero != selectHero)
        {
            // The numbers of two heroes have nothing to do with each other, so they don't run from one to the other.
            curLevel.Get<RunningNumber>()?.BeginAnew();
            battlePoint.Get<RunningNumber>()?.BeginAnew();
        }

        selectHero = hero;
        backUI.SetHero(hero.heroId);
        heroWorth.Sprite = HeroBadges.Rank(hero.worth);
        elementIcon.Sprite = HeroBadges.Element(hero.element);
        genderIcon.Sprite = HeroBadges.Gender(hero.heroId);
        gradeIcon.Sprite = HeroBadges.Stars(hero.grade);
        HeroBadges.ShowOverpower(overpowerIcon, hero.overpower);
        SetHeroStat();
        statPanel.SetInfo(hero);
        skillPanel.SetInfo(hero);
        relationPanel.SetRelationInfo(hero);
        overpowerPanel.SetOverpowerUI(hero);
        if (refresh)
        {
            ShowGrowth(hero);
        }
    }

    /// <summary>Writes the name and the numbers in the header.</summary>
    public void SetHeroStat()
    {
        var sheet = new HeroSheet(selectHero);
        heroName.Value = HeroPortrait.Name(selectHero.heroId);

        // Levels are stored from 0.
        curLevel.Value = Line("value_level", Format.Fraction(selectHero.level + 1, selectHero.Growth.MaxLevel));
        curAttack.Value = Line("value_attack", Format.Number(sheet.Attack + sheet.AttackBonus));
        curHealth.Value = Line("value_health", Format.Number(sheet.Health + sheet.HealthBonus));
        curDefence.Value = Line("value_defence", HeroStatLines.Percent(sheet.Defence + sheet.DefenceBonus));

        // Agility is the time between two attacks, so a bonus shortens it.
        curAgility.Value = Line("value_agility", HeroStatLines.Decimals(sheet.Row.agility - sheet.AgilityBonus, "0.00"));
        battlePoint.Value = Format.Number(selectHero.battlePoint);
    }

    /// <summary>Shows the hero right after a gain of levels. The panel of growth stays as it is until its effect has ended.</summary>
    /// <param name="level">The new level, which the hero has already.</param>
    public void LevelChagneView(int level) => SetHero(selectHero, refresh: false);

    /// <summary>Brings the panel of growth up to date when the effect of a new level has ended.</summary>
    public void LevelupEnd() => SetHero(selectHero, refresh: true);

    /// <summary>Shows the hero again after a promotion.</summary>
    public void GradeUpResult() => SetHero(selectHero, refresh: true);

    /// <summary>Shows the hero again after an overpower step. The step also raises the cap, so the panel of growth may change.</summary>
    public void OverPoverUp() => SetHero(selectHero, refresh: true);

    /// <summary>Frees what only the open page needs.</summary>
    public void CloseMoreInfo() => overpowerPanel.CloseUI();

    protected override void OnCreated()
    {
        tabs.MaySelect = _ => !IsGrowing;
        tabs.Changed = _ => growth.SetActive(curSelectTap != TapInfo.Overpower);
        statPanel.ResetStat = SetHeroStat;
        levelUpPanel.LevelUPApply = LevelChagneView;
        levelUpPanel.levelupEnd = LevelupEnd;
        gradeUpPanel.GradeUPApply = GradeUpResult;
        overpowerPanel.OverPowerApply = OverPoverUp;
    }

    private static string Line(string labelKey, string value) => $"{Tov_Language.STR(labelKey)} {value}";

    /// <summary>Shows the next step of the hero's growth: a level, a star, or that neither is left.</summary>
    private void ShowGrowth(Tov_InvenHeroData hero)
    {
        HeroGrowth state = hero.Growth;
        levelUpPanel.Node.SetActive(!state.IsAtCap);
        gradeUpPanel.Node.SetActive(state.CanBePromoted);
        maxPanel.SetActive(state.IsAtCap && !state.CanBePromoted);
        if (state.CanBePromoted)
        {
            gradeUpPanel.SetPromotionUI(hero);
        }
        else if (!state.IsAtCap)
        {
            levelUpPanel.SetUpgradeUI(hero);
        }
    }

    // The rest is reserved: nothing uses it.

    /// <summary>Presses a tab.</summary>
    public void OnTapSelect(int tab) => tabs.Press(tab);
}
