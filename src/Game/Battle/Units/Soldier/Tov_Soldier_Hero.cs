using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A hero: a unit with skills.</summary>
public partial class Tov_Soldier_Hero : Tov_Soldier
{
    // Filled by the template

    public Tov_SkillManager? skillMan;
    public Node? fx;

    /// <summary>The model's object "unit", on which effects hang.</summary>
    public Node? body;

    // State of play

    /// <summary>Casts by itself.</summary>
    [State]
    public bool autoSkill;

    [State]
    public int uiSlotNumber;

    [State]
    public bool castSkill;

    /// <summary>The skill is ready.</summary>
    [State]
    public bool waitSkill;

    /// <summary>An automatic hero is ready, but no target is near.</summary>
    [State]
    public bool autoSkillReady;

    /// <summary>Seconds gathered towards the next skill.</summary>
    [State]
    public float skillCool;

    /// <summary>Seconds that a skill takes to be ready.</summary>
    [State]
    public float maxCool;

    [State]
    public Tov_AntiCondition antiCondition;

    /// <summary>Chance to resist, by one bit of <see cref="antiCondition"/>.</summary>
    [State]
    public Dictionary<Tov_AntiCondition, float> antiConditionList = [];

    [State]
    public float buffCoolTime;

    [State]
    public string[] overPowerEffect = ["fx_herolimit_00", "fx_herolimit_01", "fx_herolimit_02", "fx_herolimit_03", "fx_herolimit_04"];

    [State]
    public Node? overPowerEffectPos;

    public float SkillCool
    {
        get => maxCool;
        set => maxCool = value;
    }

    public float CurCoolTime
    {
        get => skillCool;
        set => skillCool = value;
    }

    public bool isSkill => castSkill;

    public bool IsSkillWait
    {
        get => waitSkill;
        set => waitSkill = value;
    }

    public virtual bool CheckPassiveSkill(Tov_PassiveCheckType checkType) => false;

    public virtual bool CheckPassiveSkill2(Tov_PassiveCheckType checkType) => false;

    public virtual bool CheckTreasurePassive(Tov_PassiveCheckType checkType) => false;

    /// <summary>Begins the skill. The charge is gone even when the hero can't.</summary>
    public virtual bool CastSkill() => false;

    /// <summary>The skill's animation is over, or a hit ended it.</summary>
    public void SkillEnd()
    {
    }

    /// <summary>The hero moves to where its model stands.</summary>
    public void ResetBody()
    {
    }

    public void SetEffect()
    {
    }

    /// <summary>Draws the hero above all others.</summary>
    public void UnitSortUp(bool up)
    {
    }
}
