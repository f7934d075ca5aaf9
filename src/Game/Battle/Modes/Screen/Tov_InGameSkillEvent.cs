using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The methods that the clips of a hero slot call.</summary>
public sealed class Tov_InGameSkillEvent : Component
{
    /// <summary>Ends the look of a skill that has just become ready. Reserved: no clip calls it.</summary>
    public void SetSkillOn() => Get<Animator>()?.SetFlag("skillon", false);

    /// <summary>Ends all looks of a slot when it has flashed for a press, even if the hero still has to walk up to an enemy before it casts.</summary>
    public void SetSkillEnd()
    {
        foreach (string flag in (ReadOnlySpan<string>)["skilluse", "disable", "skillon"])
        {
            Get<Animator>()?.SetFlag(flag, false);
        }
    }
}
