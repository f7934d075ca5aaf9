using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A skill that acts by itself: at the moment of its <see cref="checkType"/> the hero asks <see cref="Tov_Skill.CheckCondition"/>, and a yes
/// leads to <see cref="Tov_Skill.Apply"/>.
/// </summary>
public class Tov_PassiveSkill : Tov_Skill
{
    /// <summary>The effect that shows when the skill acts.</summary>
    public Node? effectObject;

    public Tov_PassiveCheckType checkType;

    /// <summary>Whether the skill has acted and its effect isn't over yet. Many skills don't keep track of that and leave it false.</summary>
    [State]
    public bool active;

    /// <summary>Runs when the hero's attack is over. It is called only for close fighters, and only for their first passive skill.</summary>
    public virtual void PassiveEnd()
    {
    }
}
