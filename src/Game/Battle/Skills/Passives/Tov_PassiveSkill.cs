using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A skill that acts by itself: at the moment of its <see cref="checkType"/> the hero asks <see cref="Tov_Skill.CheckCondition"/>, and a yes
/// leads to <see cref="Tov_Skill.Apply"/>.
/// </summary>
public class Tov_PassiveSkill : Tov_Skill
{
    /// <summary>Shown when it acts.</summary>
    public Node? effectObject;

    public Tov_PassiveCheckType checkType;

    /// <summary>Still at work since it acted last.</summary>
    [State]
    public bool active;

    /// <summary>The hero's attack is over. Only close fighters tell it, and only to their first passive.</summary>
    public virtual void PassiveEnd()
    {
    }
}
