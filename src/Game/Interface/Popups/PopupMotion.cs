using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Moves a popup in and fades it out. One that comes by itself takes longer to move in, since no press counts until then. It uses real time, not game time,
/// because popups also open while the game is paused.
/// </summary>
public sealed class PopupMotion : Component
{
    /// <summary>The least seconds that a popup takes to fade in and to reach its full size.</summary>
    private const float LeastFadeIn = 0.12f, LeastLanding = 0.18f;

    /// <summary>The seconds that a popup takes to fade out.</summary>
    private const float FadeOut = 0.1f;

    /// <summary>The size with which the paper begins, and the degrees by which it is turned then.</summary>
    private const float StartScale = 0.92f, StartTurn = -2;

    public FadeGroup group;

    /// <summary>The part that is scaled and turned as the popup opens.</summary>
    [State]
    public Node? paper;

    private float time;

    /// <summary>The seconds that this popup takes to fade in and to reach its full size.</summary>
    private float fadeIn, landing;

    /// <summary>Whether the popup has been closed and is only fading.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>Lets the popup fade and then destroys it. Presses already go through it while it fades.</summary>
    public void Close()
    {
        IsClosing = true;
        time = 0;
        group.TakesPointer = false;
    }

    protected override void OnEnabled()
    {
        // A screen's own panel is shown many times, and moves in each time.
        time = 0;
        fadeIn = Math.Max(LeastFadeIn, Stage.Input.SurpriseLeft);
        landing = Math.Max(LeastLanding, Stage.Input.SurpriseLeft);
        paper ??= Node.FindBelow("paper");
        Show();
    }

    protected override void OnUpdate()
    {
        if (!IsClosing && time > landing)
        {
            return;
        }

        time += Clock.FrameTime;
        if (IsClosing && time >= FadeOut)
        {
            // Only now does the player see what lies behind, so the second press of a double click isn't meant for that.
            Stage.Input.NoteChange();
            Node.Destroy();
            return;
        }

        Show();
    }

    private void Show()
    {
        if (IsClosing)
        {
            // A popup that closes before it has faded in mustn't become clearer first.
            group.Alpha = Math.Min(group.Alpha, 1 - (time / FadeOut));
            return;
        }

        group.Alpha = Math.Min(1, time / fadeIn);
        if (!paper.Exists())
        {
            return;
        }

        // The part of the way that is left. Squared it makes the paper slow down as it lands.
        float left = 1 - Math.Min(1, time / landing);
        left *= left;
        paper.LocalScale = new Vector2(1 - ((1 - StartScale) * left));
        paper.LocalRotation = new Vector3(0, 0, StartTurn * left);
    }
}
