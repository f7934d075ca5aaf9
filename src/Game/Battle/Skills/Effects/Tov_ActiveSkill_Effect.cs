using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// One thing that an active skill does to units. It lies on the skill's object or below it; the skill and all weapons that it summons share it.
/// Its routines run on whoever starts them.
/// </summary>
public class Tov_ActiveSkill_Effect : Component
{
    public Tov_SkillEffectType effecttype;
    public Tov_SideLayer targetSide;
    public string effectName = "";

    /// <summary>For each strike the push of a hit, or the seconds of a condition.</summary>
    public float[] effectValue = [];

    public int valueIndex;
    public int valueCount;

    /// <summary>A unit takes no second hit of this kind within so many seconds. 0 for hits that always count.</summary>
    public float skillTimer;

    /// <summary>The skill's value: factor of a hit, percent of a healing, or seconds.</summary>
    [State]
    public float skillValue;

    [State]
    public int skillLevel;

    /// <summary>Whom <see cref="EffectApply()"/> is for.</summary>
    [State]
    public List<Tov_Soldier> targetSoldiers = [];

    private Tov_ActiveSkill? skill;

    internal Tov_ActiveSkill Skill => skill ??= Node.GetAbove<Tov_ActiveSkill>()!;

    protected Tov_Soldier Caster => Skill.soldier;

    protected float StrikeValue => Tov_Skill.AtLevel(effectValue, valueIndex);

    /// <summary>Those of the targets who are still there. A copy, since what happens to one may change the list.</summary>
    protected IEnumerable<Tov_Soldier> Present => targetSoldiers.ToArray().Where(static target => target.Exists());

    /// <summary>Whether the effect acts at that moment without being called for.</summary>
    public virtual bool CheckCondition(Tov_ActiveEffectType type) => true;

    /// <summary>Does its work on all of <see cref="targetSoldiers"/>.</summary>
    public virtual IEnumerator<Wait> EffectApply()
    {
        yield return Wait.Frame;
    }

    /// <summary>Does its work on one unit.</summary>
    public virtual IEnumerator<Wait> EffectApply(Tov_Soldier target)
    {
        yield return Wait.Frame;
    }
}
