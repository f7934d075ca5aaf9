using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Finds the moment for a window that comes by itself, so that it doesn't take a press that was meant for what it covers.</summary>
public static class QuietMoment
{
    /// <summary>The game seconds for which the screen must have stayed the same and the player's hand must have rested.</summary>
    private const float Rest = 3;

    /// <summary>The game seconds for which nothing counts as pressed by mistake, after a window that had come by itself was closed. The next one comes at once.</summary>
    private const float Reading = 0.5f;

    /// <summary>Notes that a window that had come by itself was closed.</summary>
    public static void EndNews() => Tov_MessageManager.Instance.newsEnded = Stage.Current.Clock.Time;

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
            if (!mayCome())
            {
                quiet = 0;
            }
            else if (FollowsNews(stage))
            {
                quiet = Rest;
            }
            else
            {
                quiet = HandMoves(stage) ? 0 : quiet + Clock.FrameTime;
            }
        }
    }

    private static bool FollowsNews(Stage stage) => stage.Clock.Time - Tov_MessageManager.Instance.newsEnded < Reading;

    private static bool HandMoves(Stage stage)
    {
        Input input = stage.Input;
        bool movesPointer = input.IsHeld || input.Moved != Vector2.Zero || input.LastPointerPress == stage.Clock.Frame;

        // The window would take the rest of what is being typed.
        return movesPointer || input.IsTyping;
    }
}
