using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The conditions of one unit, good ones and bad ones.</summary>
public sealed partial class Tov_ConditionManager(Tov_Soldier soldier)
{
    /// <summary>A unit with any of these neither acts nor casts.</summary>
    private const Tov_Condition Stiff = Tov_Condition.Fainting | Tov_Condition.Shock | Tov_Condition.Freezing;

    /// <summary>A unit with any of these doesn't cast.</summary>
    private const Tov_Condition NoSkill = Stiff | Tov_Condition.Silence;

    /// <summary>How strongly a condition's colour tints a unit. The unit's own colour must stay visible, since it tells the side.</summary>
    private const float TintStrength = 0.45f;

    /// <summary>The seconds between two losses of health by poison and similar conditions.</summary>
    private const float LossPause = 0.5f;

    /// <summary>The part of the full health that is lost each time.</summary>
    private const float LossPart = 0.015f;

    /// <summary>All conditions that the unit has now.</summary>
    public Tov_Condition condition;

    /// <summary>The unit.</summary>
    public Tov_Soldier soldier = soldier;

    /// <summary>
    /// For each condition that ends by itself, the seconds for which it lasts from its beginning. An entry stays until that time is over, even if the
    /// condition is removed before, so a condition that comes back meanwhile lasts longer.
    /// </summary>
    public Dictionary<Tov_Condition, float> endTimes = [];

    /// <summary>What makes the unit quicker or slower at present.</summary>
    internal PaceChanges Pace { get; } = new(soldier);

    private Tov_Soldier_Hero? Hero => soldier.unit.unitType == Tov_UnitType.HERO ? soldier as Tov_Soldier_Hero : null;

    private Tov_SpriteColor? Colours => soldier.anim.Get<Tov_SpriteColor>();

    private static Tov_SkillCastManager CastQueue => Tov_UnitManager.Instance.skillCastManager;

    /// <summary>Whether the unit has any of some conditions.</summary>
    public bool CheckCondition(Tov_Condition mask) => (condition & mask) != 0;

    /// <summary>Whether a condition keeps the unit from acting at all.</summary>
    public bool IsStiff() => CheckCondition(Stiff);

    /// <summary>Whether a condition keeps the hero from casting.</summary>
    public bool IsNoSkill() => CheckCondition(NoSkill);

    /// <summary>
    /// Adds a condition. If the unit has it already, it lasts longer by the same time. A dead unit gets none but a revival. A hero who casts can only become
    /// invincible or show that it was healed, and any hero may resist. Returns whether the unit gets the condition.
    /// </summary>
    /// <param name="condition">A single condition.</param>
    /// <param name="endTime">The game seconds for which it lasts, or 0 to keep it until it is removed.</param>
    public bool AddCondition(Tov_Condition condition, float endTime)
    {
        if (!MayGet(condition) || (Hero is { } hero && CheckAntiCondition(condition, hero)))
        {
            return false;
        }

        this.condition |= condition;

        // The sign of a revival shows only when the unit is about to get up; see Revival.
        if (condition != Tov_Condition.revival)
        {
            uiManager?.AddCondition(condition);
            Begin(condition, ConditionRule.Of(condition), endTime);
        }

        if (IsStiff())
        {
            soldier.anim.IsOn = false;
            soldier.sfsm.SetCurState("Wait");
        }

        if (endTime > 0)
        {
            SetEnd(condition, endTime);
        }

        return true;
    }

    /// <summary>Lets a condition end after some seconds or, if its end is set already, so much later.</summary>
    private void SetEnd(Tov_Condition condition, float seconds)
    {
        if (endTimes.ContainsKey(condition))
        {
            endTimes[condition] += seconds;
        }
        else
        {
            endTimes.Add(condition, seconds);
            soldier.StartRoutine(ConditionEnd(condition));
        }
    }

    /// <summary>Whether a dead unit or a hero who casts can get a condition. All others can get any.</summary>
    private bool MayGet(Tov_Condition condition)
    {
        if (soldier.isDead && condition != Tov_Condition.revival)
        {
            return false;
        }

        return Hero is not { castSkill: true } || condition is Tov_Condition.Invincible or Tov_Condition.Heal;
    }

    /// <summary>Whether a hero resists a condition, by chance.</summary>
    public static bool CheckAntiCondition(Tov_Condition condition, Tov_Soldier_Hero hero)
    {
        Tov_AntiCondition resistance = ConditionRule.Of(condition).Resisted;
        return (hero.antiCondition & resistance) != 0 && hero.antiConditionList.GetValueOrDefault(resistance) >= Chance.Value;
    }

    /// <summary>Lets a condition that was just added take effect.</summary>
    private void Begin(Tov_Condition condition, ConditionRule rule, float seconds)
    {
        if (rule.Tint is { } tint)
        {
            Colours?.SetSpriteColor(Colour.Lerp(Colour.White, tint, TintStrength));
        }

        if (rule.Grey)
        {
            Colours?.SetGrayScale();
        }

        if (rule.TakesHealth)
        {
            soldier.StartRoutine(DamageHealth(seconds));
        }

        if (rule.ShowsName)
        {
            ConditionNameObject(condition);
        }

        if (Hero is { } hero && (condition & NoSkill) != 0)
        {
            CastQueue.MoveBack(hero);
        }
    }

    /// <summary>
    /// Takes health again and again for some seconds, even if the condition is removed meanwhile. If the unit gets the condition twice, it loses health for
    /// both at the same time.
    /// </summary>
    public IEnumerator<Wait> DamageHealth(float endTime)
    {
        for (float passed = 0; passed < endTime && !soldier.isDead; passed += LossPause)
        {
            soldier.GetDamage(LossPart * soldier.MaxHp());
            yield return Wait.Seconds(LossPause);
        }
    }

    /// <summary>Removes a condition when its time is over, which may grow meanwhile.</summary>
    public IEnumerator<Wait> ConditionEnd(Tov_Condition condition)
    {
        Clock clock = soldier.Stage.Clock;
        float began = clock.Time;
        yield return Wait.Until(() => clock.Time - began >= endTimes[condition]);
        endTimes.Remove(condition);
        RemoveCondition(condition);
    }

    /// <summary>Takes a single condition away. The steps are the same if the unit has lost it already.</summary>
    public void RemoveCondition(Tov_Condition condition)
    {
        uiManager?.RemoveCondition(condition);
        if (condition == Tov_Condition.Slow)
        {
            // The animation needn't be back at its usual speed, since something else, such as a rage, may still change the unit's pace.
            Pace.Animate();
        }

        ConditionRule rule = ConditionRule.Of(condition);
        if (rule.Grey)
        {
            Colours?.ResetShader();
        }

        if (rule.Tint != null)
        {
            // The tint of another condition goes too, since a unit has only one at a time.
            Colours?.SetSpriteColor(Colour.White);
        }

        this.condition &= ~condition;
        if ((condition & Stiff) != 0 && !IsStiff())
        {
            soldier.anim.IsOn = true;
            GoOn();
        }

        if (!IsNoSkill())
        {
            MoveUpInQueue();
        }
    }

    /// <summary>Takes all conditions away, when the unit has just died or begins to flee.</summary>
    public void RemoveAllCondition()
    {
        soldier.anim.IsOn = true;
        condition = Tov_Condition.None;
        uiManager?.RemoveAll();
        Colours?.SetSpriteColor(Colour.White);
        Colours?.ResetShader();
        MoveUpInQueue();
    }

    /// <summary>Lets a hero who can cast again overtake those in the queue who can't.</summary>
    private void MoveUpInQueue()
    {
        if (Hero is { } hero)
        {
            CastQueue.AwakeKill(hero);
        }
    }

    /// <summary>Lets the unit act again, unless it is dead, flees, or is a hero busy with a skill or a hit.</summary>
    private void GoOn()
    {
        bool isBusyHero = Hero != null && soldier.sfsm.curStateName is ("Skill" or "Hit");
        if (!soldier.isDead && !soldier.isEscapeRun && !isBusyHero)
        {
            soldier.sfsm.SetCurState(Tov_SceneController.Instance.bWillEnd ? "Wait" : "Idle");
        }
    }
}
