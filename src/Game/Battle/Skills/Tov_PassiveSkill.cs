using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A skill that acts by itself at fixed moments.</summary>
public class Tov_PassiveSkill : Tov_Skill
{
    public Node? effectObject;
    public Tov_PassiveCheckType checkType;

    [State]
    public bool active;

    public virtual void PassiveEnd()
    {
    }
}
