using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Raises a hero by one level, or by as many as the player can afford. A point of experience costs one elixir and one piece of gold.</summary>
public sealed class Tov_HeroUpgradeUI : Component
{
    /// <summary>The seconds that the preview takes, that an effect takes, and that lie between the effects of several levels.</summary>
    private const float PreviewTime = 0.6f, EffectTime = 0.8f, EffectInterval = 0.1f;

    /// <summary>
    /// The highest number of effects for a gain of many levels. The page is locked while they play, so there can't be one for each level.
    /// </summary>
    private const int MostEffects = 10;

    /// <summary>
    /// The seconds after a press in which another one is the second half of a double click, and buys nothing. Other places allow more time for a double click.
    /// Here it is short, so that quick presses on purpose count.
    /// </summary>
    private const float DoubleClickTime = 0.3f;

    private const Tov_Property Elixir = Tov_Property.Upgrade_1;

    /// <summary>The experience of the present level, and behind it the preview of the gain.</summary>
    public Picture curLevelGauge, levelUpAmount;

    /// <summary>The experience within the level, and the level to which a press would lead.</summary>
    public Text expNum, NextLevel;

    /// <summary>The price in elixir and in gold.</summary>
    public CostTag elixer, costNum;

    /// <summary>Whether one press buys all levels that the player can afford. It must be checked anew at each visit to the heroes' pages.</summary>
    public Toggle maxLevelToggle;

    public ButtonLook btnLevelUp;
    public HeroFigure figure;
    public Node levelUpEffect;

    /// <summary>The colour of the light in which the hero cheers.</summary>
    public Colour light;

    [State]
    public Tov_InvenHeroData heroData;

    /// <summary>Whether a rise is under way, from the press until the effect has ended.</summary>
    [State]
    public bool runUpgrade;

    /// <summary>Runs right after the answer, and gets the new level, which counts from 0.</summary>
    [State]
    public Action<int>? LevelUPApply;

    /// <summary>Runs when the effect has ended.</summary>
    [State]
    public Action? levelupEnd;

    /// <summary>The effects of the last rise.</summary>
    private Routine? effects;

    /// <summary>The time of the last press that has bought a level.</summary>
    private float pressedAt;

    public int needElixerCount => elixer.Count;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>
    /// What one press spends while "max" is checked. It buys all levels up to the cap if the player can afford them. Otherwise it buys the next level, and
    /// further ones as long as at least one point is left over afterwards.
    /// </summary>
    /// <param name="growth">How far the hero is.</param>
    /// <param name="budget">The points of experience that the player can pay.</param>
    public static int MostToSpend(HeroGrowth growth, int budget)
    {
        if (budget >= growth.ExpToCap)
        {
            return growth.ExpToCap;
        }

        int spend = growth.ExpToNextLevel;
        while (spend < growth.ExpToCap && budget - spend > CostOfNextLevel())
        {
            spend += CostOfNextLevel();
        }

        return spend;

        int CostOfNextLevel() => growth.Gain(spend).LevelCost;
    }

    /// <summary>Shows what the next level takes. If the page has shown another hero until now, the effect of that hero's new level ends.</summary>
    public void SetUpgradeUI(Tov_InvenHeroData hero)
    {
        if (hero != heroData)
        {
            BeginAnew();
        }

        heroData = hero;
        HeroGrowth growth = hero.Growth;
        int budget = Math.Min(Player.Amount(Elixir), Player.gold);
        int spend = maxLevelToggle.IsChecked ? MostToSpend(growth, budget) : growth.ExpToNextLevel;
        elixer.Show(Elixir, spend);
        costNum.Show(Tov_Property.GoldCoin, spend);
        bool canAfford = elixer.CanAfford && costNum.CanAfford;
        int reached = growth.Gain(spend).Level;
        btnLevelUp.Show(ready: canAfford);

        // Players see levels counted from 1.
        NextLevel.Value = Format.Number(reached + 1);

        // Ends the preview of another hero, or of another number of levels.
        StopRoutines();
        ShowExperience(growth);
        if (canAfford && Node.IsActive)
        {
            StartRoutine(Preview(growth, reached - growth.Level));
        }
    }

    /// <summary>Runs when the player has checked or unchecked "max".</summary>
    public void OnToggleChagned()
    {
        if (!runUpgrade)
        {
            SetUpgradeUI(heroData);
        }
    }

    /// <summary>Buys what the button offers, or says what is missing. While a rise is under way it does nothing.</summary>
    public void UpgradeRun()
    {
        if (runUpgrade)
        {
            return;
        }

        if (!costNum.CanAfford)
        {
            Popups.Refuse(Tov_Language.STR("NET_NOT_ENOUGH_GOLD"));
        }
        else if (!elixer.CanAfford)
        {
            Popups.Refuse(Tov_Language.STR("NET_NOT_ENOUGH_REINFORCE"));
        }
        else
        {
            RequestLevelUp();
        }
    }

    protected override void OnCreated() => btnLevelUp.Get<Button>()!.MayClick = TakePress;

    protected override void OnEnabled()
    {
        if (heroData != null)
        {
            SetUpgradeUI(heroData);
        }
    }

    protected override void OnDisabled() => BeginAnew();

    /// <summary>
    /// Decides whether a press of the button counts. While the effects of the last level play it counts too, and ends them, so that each of several quick
    /// presses brings a level. After a double click, with "max" and at the cap the effects play to their end.
    /// </summary>
    private bool TakePress()
    {
        bool isDoubleClick = Stage.Clock.Time - pressedAt < DoubleClickTime;
        bool wantsNextLevel = !isDoubleClick && !maxLevelToggle.IsChecked && !heroData.Growth.IsAtCap;
        if (wantsNextLevel && effects is { IsDone: false })
        {
            EndRise();
        }

        return !runUpgrade;
    }

    /// <summary>Ends the effect of a new level, for another hero or another visit.</summary>
    private void BeginAnew()
    {
        runUpgrade = false;
        levelUpEffect.SetActive(false);
    }

    private void RequestLevelUp()
    {
        Tov_InvenHeroData hero = heroData;
        int before = hero.level;
        runUpgrade = true;
        pressedAt = Stage.Clock.Time;
        btnLevelUp.Show(ready: false);
        this.Ask(
            new Tov_NetLevelUp { data = new() { general_idx = hero.invenKey, material_cnt = needElixerCount } },
            apply: answer => Apply(hero, answer),
            show: _ => ShowLevelUp(hero.level - before),
            failed: _ =>
            {
                runUpgrade = false;
                SetUpgradeUI(heroData);
            });
    }

    private static void Apply(Tov_InvenHeroData hero, Tov_NetLevelUp.ResultInfo answer)
    {
        int before = hero.level;
        Player.gold = answer.now_money;
        Player.SetAmount(Elixir, answer.item_cnt);
        Player.TakeGrowth(hero, answer.general_info);
        Player.missionManager.Count(MissionEvent.HeroLevelGained, hero.level - before);
    }

    /// <summary>
    /// Shows the experience and how much the next level takes, or the next few. For more than one level only the preview's gauge shows.
    /// </summary>
    private void ShowExperience(HeroGrowth growth, int levels = 1)
    {
        int price = growth.ExpAt(growth.Level + levels) - growth.ExpAt(growth.Level);
        curLevelGauge.Fill = levels == 1 ? growth.Fill : 0;
        levelUpAmount.Fill = 0;
        string progress = $"{Format.Number(growth.ExpInLevel)} / {Format.Number(price)}";
        expNum.Value = growth.IsAtCap ? Tov_Language.STR("Text_max") : progress;
    }

    /// <summary>Lets the pale gauge run once through every level that a press would buy, and counts up the experience that they take.</summary>
    private IEnumerator<Wait> Preview(HeroGrowth growth, int levels)
    {
        for (float time = 0; time < PreviewTime; time += Stage.Clock.Delta)
        {
            // The gauge slows down towards its end. It has reached 2.5, for example, in the middle of the third level, counted from the present one.
            float partOfWay = MathF.Sin(time / PreviewTime * MathF.PI / 2);
            float reached = float.Lerp(growth.Fill, levels, partOfWay);
            ShowExperience(growth, Math.Min((int)reached + 1, levels));
            levelUpAmount.Fill = reached % 1;
            yield return Wait.Frame;
        }

        ShowExperience(growth, levels);
    }

    /// <summary>Celebrates the levels that the hero has gained, unless the player has left the page meanwhile.</summary>
    private void ShowLevelUp(int levels)
    {
        if (!Node.IsActive)
        {
            return;
        }

        StopRoutines();
        ShowExperience(heroData.Growth);
        NextLevel.Value = "";
        LevelUPApply?.Invoke(heroData.level);
        figure.Cheer(light);
        Flourish.Confetti(levelUpEffect, SoundId.LevelUp);
        effects = StartRoutine(PlayEffects(Math.Min(levels, MostEffects)));
    }

    /// <summary>Plays the effect of a new level several times.</summary>
    private IEnumerator<Wait> PlayEffects(int count)
    {
        // The effect starts anew for each level.
        for (int i = 0; i < count; i++)
        {
            levelUpEffect.SetActive(false);
            levelUpEffect.SetActive(true);
            yield return Wait.Seconds(i < count - 1 ? EffectInterval : EffectTime);
        }

        EndRise();
    }

    private void EndRise()
    {
        runUpgrade = false;
        levelupEnd?.Invoke();
    }

    /// <summary>Offers to go to the shop for gold. Reserved: no control calls it.</summary>
    public void ShortagePopup() => Popups.Shortage(Tov_Property.GoldCoin);
}
