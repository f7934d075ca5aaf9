using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Waits until everything on the stage can be drawn: large pictures reach the graphics card over several frames.</summary>
public sealed class PictureWait(Stage stage)
{
    /// <summary>Real seconds after which the wait is over in any case. A slow machine needs a few.</summary>
    private const double Longest = 20;

    private readonly long frame = stage.Clock.Frame;
    private readonly double began = stage.Clock.RealTime;

    public bool IsOver => stage.Screen.HasDrawnAll(frame) || stage.Clock.RealTime - began > Longest;
}
