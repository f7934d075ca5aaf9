using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows a line of the first battle when the front of the player's army reaches a trigger of the map. Reserved: the map has no trigger for it, and
/// all lines come from <see cref="Tov_IntroScene"/>.
/// </summary>
public sealed class Tov_IntroDialogEvent : Tov_Event
{
    [State]
    public int step;

    public override void Init() => targetName = ArmyFront;

    public override void DoEvent(int param)
    {
        Log.Info("IntroDialog");
        step = param;
        Conductor.Pause(true);
        Tov_IntroSceneController.Instance.EventDialog(step);
    }
}
