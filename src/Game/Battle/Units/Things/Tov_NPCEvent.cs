namespace Hollin.TovRPG;

/// <summary>The event with which a walker begins to move, when the army has come to its place.</summary>
public sealed class Tov_NPCEvent : Tov_Event
{
    public override void Init()
    {
        base.Init();
        targetName = ArmyFront;
    }

    /// <param name="param">The walker's number.</param>
    public override void DoEvent(int param) => Tov_NPCManager.Instance.GetNPC(param)?.Play();
}
