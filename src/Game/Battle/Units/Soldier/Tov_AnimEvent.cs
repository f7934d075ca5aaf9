using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Receives what the clips of a unit's model raise.</summary>
public sealed class Tov_AnimEvent : Component
{
    public Tov_Soldier? soldier;

    /// <summary>The model stands in a menu, not in a battle.</summary>
    public bool uiPreview;

    [State]
    public int castingColor;

    [State]
    public Action? actionAttackEnd;

    [State]
    public Action? actionSkillEnd;

    [State]
    public Action<int>? actionSkillStrike;

    [State]
    public int audioId;
}
