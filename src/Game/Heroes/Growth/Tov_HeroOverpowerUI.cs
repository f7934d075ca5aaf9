using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The last tab of a hero's page, on which the hero can be overpowered by the <see cref="OverpowerRules"/>.</summary>
public sealed class Tov_HeroOverpowerUI : Component
{
    /// <summary>The seconds that the effect takes.</summary>
    private const float EffectTime = 0.7f;

    public CellList inventory;

    /// <summary>The least number of cells. Empty ones fill the list up.</summary>
    public int initCount;

    public Tov_HeroIcon_F ownIcon;

    /// <summary>The icon of the chosen copy. It is a single one, despite the name.</summary>
    public Tov_HeroIcon_F heroIcons;

    /// <summary>The panel with the steps before and after. It shows while a copy is chosen.</summary>
    public Node overPowerInfo;

    public Picture curOpLevel, nextOpLevel;

    /// <summary>The list of copies, which shows while a step is left, and the panel that shows after the last one.</summary>
    public Node choice, overPower5;

    /// <summary>On that panel, what the hero has after each step.</summary>
    public CellList gains;

    /// <summary>Says which copies fit or why there are none, and what the next step brings once one is chosen.</summary>
    public Text hint;

    /// <summary>The price in stones.</summary>
    public CostTag costNum;

    public ButtonLook btnOverpower;
    public HeroFigure figure;

    /// <summary>The sign of the new step, which shows while the effect plays.</summary>
    public Picture overpowerEffect;

    /// <summary>The colour of the light in which the hero cheers.</summary>
    public Colour light;

    [State]
    public Tov_InvenHeroData heroData;

    /// <summary>The chosen copy.</summary>
    [State]
    public Tov_InvenHeroData? selectItem;

    /// <summary>Runs when the effect has ended.</summary>
    [State]
    public Action? OverPowerApply;

    /// <summary>Whether a step is being taken, from the request until the result shows.</summary>
    public bool IsRunning { get; private set; }

    /// <summary>The text of <see cref="hint"/> while no copy is chosen.</summary>
    private string copiesHint = "";

    /// <summary>Whether there is a copy to choose.</summary>
    private bool hasCopy;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>The table's row of the hero's next step, or null after the last one. The table counts the steps from 0.</summary>
    private OverpowerData.Param? NextStep => Tov_Data.Instance.GetOverPowerParam(heroData.heroId, heroData.overpower);

    /// <summary>Fills the tab for a hero, without a chosen copy.</summary>
    public void SetOverpowerUI(Tov_InvenHeroData hero)
    {
        heroData = hero;
        selectItem = null;
        ownIcon.SetIcon(hero);
        choice.SetActive(hero.overpower < OverpowerRules.LastStep);
        overPower5.SetActive(hero.overpower >= OverpowerRules.LastStep);
        gains.Show(Enumerable.Range(1, OverpowerRules.LastStep), (OverpowerGain cell, int step) => cell.Show(hero.heroId, step));
        SetInven();
        SetOverPowerInfo();
    }

    /// <summary>Lists the copies that can be used up.</summary>
    public void SetInven()
    {
        Tov_InvenHeroData[] heroes = Player.heroInven.RarestFirst();
        Tov_InvenHeroData[] copies = [.. heroes.Where(copy => OverpowerRules.IsMaterial(copy, heroData))];
        hasCopy = copies.Length > 0;
        copiesHint = Tov_Language.STR_UI(hasCopy ? "Text_overpower_hint" : WhyNoCopy(heroes));
        inventory.Show<Tov_HeroInvenItem, Tov_InvenHeroData?>(
            copies.PadTo(initCount),
            (cell, copy) => cell.Show(copy, picked: copy == selectItem),
            SelectItem);
    }

    /// <summary>The key of the text that says why no copy can be used up.</summary>
    private string WhyNoCopy(Tov_InvenHeroData[] heroes)
    {
        // A copy that can't be used up now is locked, stands in a squad or is away.
        if (Array.Exists(heroes, copy => OverpowerRules.IsCopy(copy, heroData)))
        {
            return "Text_overpower_busy";
        }

        // Two copies of a lower step make one that is closer to the hero's.
        IEnumerable<Tov_InvenHeroData> lower = heroes.Where(copy => copy.heroId == heroData.heroId && copy.overpower < heroData.overpower);
        return lower.CountBy(static copy => copy.overpower).Any(static step => step.Value > 1) ? "Text_overpower_first" : "Text_overpower_none";
    }

    /// <summary>Chooses a copy, or takes it back.</summary>
    public void SelectItem(Tov_InvenHeroData? copy)
    {
        if (copy != null && !IsRunning)
        {
            selectItem = copy == selectItem ? null : copy;
            Tov_SoundManager.Play(SoundId.Slot);
            inventory.Refresh();
            SetOverPowerInfo();
        }
    }

    /// <summary>Shows what the chosen copy would bring and what the step costs, or a hint while none is chosen.</summary>
    public void SetOverPowerInfo()
    {
        heroIcons.Node.SetActive(selectItem != null);
        heroIcons.SetIcon(selectItem);
        overPowerInfo.SetActive(selectItem != null);
        hint.Value = selectItem != null ? GainLine() : copiesHint;
        HeroBadges.ShowOverpower(curOpLevel, heroData.overpower);
        HeroBadges.ShowOverpower(nextOpLevel, Math.Min(heroData.overpower + 1, OverpowerRules.LastStep));
        int? price = selectItem == null ? null : NextStep?.cost;
        costNum.Show(heroData.Stone, price ?? 0);
        btnOverpower.Show(ready: selectItem != null && costNum.CanAfford);
    }

    /// <summary>Takes the next step, or says what is missing. It asks first if the player may have taken the wrong one of several copies.</summary>
    public void OverPowerRun()
    {
        if (IsRunning)
        {
            return;
        }

        if (heroData.overpower >= OverpowerRules.LastStep)
        {
            Popups.Toast(Tov_Language.STR("value_popup_overpowerlevel_max"));
        }
        else if (selectItem == null)
        {
            Popups.Toast(hasCopy ? Tov_Language.STR(MessageKey.ChooseMoreHeroes) : copiesHint);
        }
        else if (!costNum.CanAfford)
        {
            Popups.Refuse(Tov_Language.STR("NET_NOT_ENOUGH_MATERIALS"));
        }
        else if (Doubt(selectItem) is { } doubt)
        {
            var loss = new Loss(doubt, new LostThing(HeroPortrait.Small(selectItem.heroId)));
            Popups.Lose(title: "Text_overpower", verb: "Text_overpower", keep: "Text_keep_them", loss, ok: ReqOverPowerUp);
        }
        else
        {
            ReqOverPowerUp();
        }
    }

    /// <summary>Takes the next step. It uses up the chosen copy.</summary>
    public void ReqOverPowerUp()
    {
        Tov_InvenHeroData hero = heroData;
        int[] copies = [selectItem!.invenKey];
        IsRunning = true;
        this.Ask(
            new Tov_NetOverPowerUp { data = new() { general_idx = hero.invenKey, idx_list = copies } },
            apply: answer => Apply(hero, copies, answer),
            show: _ => OPUpResult(),
            failed: _ => IsRunning = false);
    }

    /// <summary>Empties the list when the page closes.</summary>
    public void CloseUI() => inventory.Clear();

    protected override void OnDisabled()
    {
        IsRunning = false;
        overpowerEffect.Node.SetActive(false);
    }

    private static void Apply(Tov_InvenHeroData hero, int[] copies, Tov_NetOverPowerUp.ResultInfo answer)
    {
        Player.SetAmount((Tov_Property)answer.sub_item_type, answer.now_item_cnt);
        HeroParting.Dismiss(copies, answer.unmount_equip_list);
        Player.TakeGrowth(hero, answer.general_info);
        Player.missionManager.Count(MissionEvent.HeroOverpowered);
    }

    /// <summary>Why the player may not want to use up a copy for this hero, or null if nothing speaks against it.</summary>
    private string? Doubt(Tov_InvenHeroData copy)
    {
        if (copy.level > heroData.level)
        {
            return Tov_Language.STR("value_popup_overpower_warn3");
        }

        // If the player has a stronger copy, that should take the step and use up this hero. It no longer can once this hero is a step ahead of it.
        Tov_InvenHeroData? strongest = Player.heroInven.RarestFirst().Where(other => OverpowerRules.IsCopy(other, heroData)).MaxBy(static other => other.level);
        return strongest?.level > heroData.level
            ? Tov_Language.STR("value_popup_overpower_other", HeroPortrait.Name(strongest.heroId), Format.LevelFrom0(strongest.level))
            : null;
    }

    /// <summary>
    /// What the next step adds to the hero's attack and health in battle, which is the same for both. The numbers on the hero's page leave overpower out. For a
    /// hero of the last grade the step also raises the highest level.
    /// </summary>
    private string GainLine()
    {
        // A hero who has taken no step yet has no row.
        OverpowerData.Param? now = Tov_Data.Instance.GetOverPowerParam(heroData.heroId, heroData.overpower - 1);
        float factor = NextStep!.attack / (now?.attack ?? 1);
        string gain = Tov_Language.STR("value_overpower_gain", Format.Number((int)MathF.Round((factor - 1) * 100)));
        HeroGrowth later = heroData.Growth with { Overpower = heroData.overpower + 1 };
        return later.MaxLevel > heroData.Growth.MaxLevel ? $"{gain} {Tov_Language.STR("value_overpower_cap", Format.Number(later.MaxLevel))}" : gain;
    }

    /// <summary>Shows the effect, unless the player has left the page meanwhile.</summary>
    private void OPUpResult()
    {
        if (Node.IsActive)
        {
            StartRoutine(OverPowerAnim());
        }
    }

    private IEnumerator<Wait> OverPowerAnim()
    {
        btnOverpower.Show(ready: false);
        HeroBadges.ShowOverpower(overpowerEffect, heroData.overpower);
        figure.Cheer(light);
        Flourish.Confetti(heroIcons.Node, SoundId.Done);
        heroIcons.Node.SetActive(false);
        yield return Wait.Seconds(EffectTime);

        overpowerEffect.Node.SetActive(false);
        IsRunning = false;
        OverPowerApply?.Invoke();
        Popups.Open<Tov_Popup_OverPowerUp>(popup => popup.heroData = heroData);
    }
}

/// <summary>The attack and health that a hero has gained in battle after an overpower step, compared with a hero who has taken none.</summary>
public sealed class OverpowerGain : Component
{
    public Picture step;
    public Text attack, health;

    public void Show(int heroId, int reached)
    {
        HeroBadges.ShowOverpower(step, reached);
        (attack.Value, health.Value) = After(heroId, reached);
    }

    /// <summary>What a hero has gained in attack and health after a step, as in "+20%".</summary>
    /// <param name="step">The step, counted from 1.</param>
    public static (string Attack, string Health) After(int heroId, int step)
    {
        OverpowerData.Param? row = Tov_Data.Instance.GetOverPowerParam(heroId, step - 1);
        return (Percent(row?.attack ?? 1), Percent(row?.health ?? 1));

        static string Percent(float factor) => $"{Format.Gain((int)MathF.Round((factor - 1) * 100))}%";
    }
}
