using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Finds the moment for a window that comes by itself, so that it doesn't take a press that was meant for what it covers.</summary>
public static class QuietMoment
{
    /// <summary>The game seconds for which the screen must have stayed the same and the player's hand must have rested.</summary>
    private const float Rest = 3;

    /// <summary>Waits for that moment. It ends early when the player has left for a battle, so the caller has to check for that.</summary>
    /// <param name="delay">The game seconds that the window waits at least.</param>
    /// <param name="mayCome">Whether the window could come now. While it couldn't, the screen doesn't count as quiet.</param>
    public static IEnumerator<Wait> Await(float delay, Func<bool> mayCome)
    {
        Stage stage = Stage.Current;
        float quiet = 0;
        for (float waited = 0; waited < delay || (quiet < Rest && Tov_MainUI.InstanceOrNone != null); waited += Clock.FrameTime)
        {
            yield return Wait.GameFrame;
            quiet = mayCome() && !HandMoves(stage) ? quiet + Clock.FrameTime : 0;
        }
    }

    private static bool HandMoves(Stage stage)
    {
        Input input = stage.Input;
        return input.IsHeld || input.Moved != Vector2.Zero || input.LastPointerPress == stage.Clock.Frame;
    }
}
