using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Hears what the clips of a hero slot say.</summary>
public sealed class Tov_InGameSkillEvent : Component
{
    public void SetSkillOn() => Get<Animator>()?.SetFlag("skillon", false);

    public void SetSkillEnd()
    {
        foreach (string flag in (ReadOnlySpan<string>)["skilluse", "disable", "skillon"])
        {
            Get<Animator>()?.SetFlag(flag, false);
        }
    }
}
