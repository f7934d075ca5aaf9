using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The skill that a hero casts.</summary>
public class Tov_ActiveSkill : Tov_Skill
{
    /// <summary>Seconds by level.</summary>
    public float[] coolTime = [];

    public virtual void SkillStrike(int index)
    {
    }

    public virtual void EffectEvent(Tov_SkillEffectType type)
    {
    }

    public virtual void SkillAnimEnd(Node o)
    {
    }

    public virtual void SkillEnd()
    {
    }
}
