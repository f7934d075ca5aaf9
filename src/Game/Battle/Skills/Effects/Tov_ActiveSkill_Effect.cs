using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// One thing that an active skill does to units. It lies on the skill's object or below it, and the skill shares it with the weapons that it summons.
/// Its routines run on the component that starts them, and so end with that.
/// <para>
/// It comes to one unit or to all targets at once, each by an <see cref="EffectApply()"/> of its own. Strikes, shots, and weapons that touch somebody bring it
/// to one unit. The beginning of a skill, and weapons that strike an area, bring it to all targets. An effect that overrides only one of the two methods does
/// nothing in the other case.
/// </para>
/// </summary>
public class Tov_ActiveSkill_Effect : Component
{
    public Tov_SkillEffectType effecttype;

    /// <summary>The strength of each strike's push, or the seconds of its condition.</summary>
    public float[] effectValue = [];

    /// <summary>The number of the strike whose entry of <see cref="effectValue"/> counts.</summary>
    public int valueIndex;

    /// <summary>
    /// The seconds that must have passed since a hit with such a limit last counted for a unit. A hit that comes sooner doesn't count. With 0 every hit does.
    /// </summary>
    public float skillTimer;

    /// <summary>The skill's value: the factor of a hit, the percentage of a healing, or seconds.</summary>
    [State]
    public float skillValue;

    /// <summary>The units on which <see cref="EffectApply()"/> works.</summary>
    [State]
    public List<Tov_Soldier> targetSoldiers = [];

    private Tov_ActiveSkill? skill;

    internal Tov_ActiveSkill Skill => skill ??= Node.GetAbove<Tov_ActiveSkill>()!;

    protected Tov_Soldier Caster => Skill.soldier;

    /// <summary>The entry of <see cref="effectValue"/> for the present strike.</summary>
    protected float StrikeValue => Tov_Skill.AtLevel(effectValue, valueIndex);

    /// <summary>The targets that still exist. It is a copy, since what happens to one target may change the list.</summary>
    protected IEnumerable<Tov_Soldier> Present => targetSoldiers.ToArray().Where(static target => target.Exists());

    /// <summary>
    /// Whether the effect acts at a moment on all <see cref="targetSoldiers"/>, without a strike, a shot or a summon that brings it.
    /// </summary>
    public virtual bool CheckCondition(Tov_ActiveEffectType type) => true;

    /// <summary>
    /// Brings the effect to all <see cref="targetSoldiers"/>. It runs when the skill begins, if <see cref="CheckCondition"/> allows that, and when a summoned
    /// weapon strikes an area.
    /// </summary>
    public virtual IEnumerator<Wait> EffectApply()
    {
        yield return Wait.Frame;
    }

    /// <summary>Brings the effect to one unit, which a strike, a shot or a summoned weapon has hit.</summary>
    public virtual IEnumerator<Wait> EffectApply(Tov_Soldier target)
    {
        yield return Wait.Frame;
    }

    // The rest is reserved: nothing reads it.

    public Tov_SideLayer targetSide;

    public string effectName = "";

    public int valueCount;

    /// <summary>The skill's level, by which <see cref="skillValue"/> was chosen.</summary>
    public int skillLevel => Skill.skillLevel;
}
