using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>The space bar lets every state machine that waits begin to act.</summary>
public sealed class FsmTest : Component
{
    public Tov_Fsm[] fsms = [];

    private readonly KeyWatch release = new("Space");

    protected override void OnUpdate()
    {
        if (release.WentDown(Stage.Input))
        {
            foreach (Tov_Fsm machine in fsms.Where(static machine => machine.Exists() && machine.curStateName == "Wait"))
            {
                machine.SetCurState("Idle");
            }
        }
    }
}
