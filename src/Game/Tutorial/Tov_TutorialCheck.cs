using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>An event of a map that stops one unit, so that a guide can talk about it. Reserved: no map has one.</summary>
public sealed class Tov_TutorialCheck : Tov_Event
{
    public Tov_Fsm targetFsm;
    public Signal onEvent = new();

    public override void DoEvent(int param)
    {
        targetFsm.SetCurState("Wait");
        onEvent.Raise();
    }
}
