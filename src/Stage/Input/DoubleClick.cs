using System.Numerics;

namespace Stagecraft;

/// <summary>
/// Keeps the second half of a double click, or of a double press of a key, from whatever the first half has brought up: a window that opened, the
/// screen behind one that closed, or the row that has moved up in a list. Presses elsewhere count, and so do repeated presses of the same control.
/// Even a single press doesn't count for a moment after a screen has come up by itself, or on a row that has just taken another one's place.
/// </summary>
internal sealed class DoubleClick(Stage stage)
{
    /// <summary>The frames that the hand needs to stop after something has changed under it, which are 0.3 seconds.</summary>
    private const int Rest = (int)(0.3f / Clock.FrameTime);

    /// <summary>The same for a button that does harm, since people also press twice more slowly: 0.8 s.</summary>
    private const int RestBeforeHarm = (int)(0.8f / Clock.FrameTime);

    /// <summary>The frames after a press in which a change still counts as its doing, since many answers come from the server: 1 s.</summary>
    private const int Watched = (int)(1 / Clock.FrameTime);

    /// <summary>Frames until a screen that comes up by itself has moved in, and the hand has stopped what it was doing: 1.2 s.</summary>
    private const int Surprise = (int)(1.2f / Clock.FrameTime);

    /// <summary>Frames after which even a player who goes on pressing has seen the screen: 4 s. It mustn't seem to be stuck.</summary>
    private const int Seen = (int)(4 / Clock.FrameTime);

    /// <summary>A frame so long ago that nothing follows from it. Half of the range, so that the distance from it can still be counted.</summary>
    private const long Never = long.MinValue / 2;

    // The last press of the pointer, what lay there then, and when something else came to lie there.
    private Vector2 place;
    private Control? under;
    private long pressedAt = Never, changedAt = Never;

    // The last press of a key, and the button that it pressed.
    private EditKey key;
    private Button? keyButton;
    private long keyPressedAt = Never;

    // When a screen last came up by itself, and the last press since then that was still meant for what it covers.
    private long surprisedAt = Never, pressedOnAt = Never;

    // The nodes whose controls stand for something else since a moment ago.
    private readonly HashSet<Node> renewed = [];
    private long renewedAt = Never;

    private long Now => stage.Clock.Frame;

    /// <summary>Whether something has just come up by itself, so that the player's next press is meant for what it covers.</summary>
    public bool IsSurprised => Now - surprisedAt < Seen && Now - Math.Max(surprisedAt, pressedOnAt) < Surprise;

    /// <summary>Looks in each frame whether something else lies under the last press.</summary>
    public void Watch()
    {
        if (Now - pressedAt <= Watched && WidgetFinder.ControlAt(stage, place) is var control && control != under)
        {
            (under, changedAt) = (control, Now);
        }
    }

    /// <summary>Notes that the controls of a node stay, but stand for something else from now on.</summary>
    public void Renew(Node node)
    {
        if (Now - renewedAt >= Rest)
        {
            renewed.Clear();
        }

        renewed.Add(node);
        renewedAt = Now;
    }

    /// <summary>Notes that the screen has changed under the hand.</summary>
    public void NoteChange() => changedAt = Now;

    public void TakeBySurprise() => surprisedAt = Now;

    /// <summary>Notes a press that didn't count. While a hand goes on pressing, its player hasn't seen what has come up.</summary>
    public void NoteIgnoredPress()
    {
        changedAt = Now;
        NotePressInSurprise();
    }

    /// <summary>Whether a press there would be meant for what was there before: as half of a double click, or when a screen has just come up.</summary>
    public bool IsMeantForAnother(Vector2 point)
    {
        int rest = under is Button { Harms: true } ? RestBeforeHarm : Rest;
        bool hasJustChanged = Now - pressedAt <= Watched && Now - changedAt < rest;
        bool isSecondHalf = hasJustChanged && Vector2.Distance(point, place) < stage.Input.DragThreshold;
        return isSecondHalf || IsSurprised || IsRenewed(point);
    }

    public void NotePress(Vector2 point) => (place, under, pressedAt) = (point, WidgetFinder.ControlAt(stage, point), Now);

    /// <summary>Notes where the pointer is. Once it has gone elsewhere, the next press counts.</summary>
    public void NoteMove(Vector2 point)
    {
        if (Vector2.Distance(point, place) >= stage.Input.DragThreshold)
        {
            Forget();
        }
    }

    /// <summary>Lets the next press count, because the hand has done something else since the last.</summary>
    public void Forget() => pressedAt = Never;

    /// <summary>
    /// Notes the press of a key. Returns false if it follows the last one too soon to be meant for the button that it would press now.
    /// </summary>
    /// <param name="pressed">The key.</param>
    /// <param name="button">Null when it would press none.</param>
    public bool TryTakeKey(EditKey pressed, Button? button)
    {
        bool isEcho = pressed == key && Now - keyPressedAt < Rest && button != keyButton;

        // Further echoes are compared with the button that the first press was meant for.
        (key, keyButton, keyPressedAt) = (pressed, isEcho ? keyButton : button, Now);

        NotePressInSurprise();
        return !isEcho && !IsSurprised;
    }

    /// <summary>Whether the next press of a key surely counts. Scripts wait for it, like a player who looks before pressing again.</summary>
    public bool IsKeyAtRest => Now - keyPressedAt >= Rest && !IsSurprised;

    /// <summary>Notes a press if a screen has just come up by itself. Then it doesn't count.</summary>
    private void NotePressInSurprise()
    {
        if (IsSurprised)
        {
            pressedOnAt = Now;
        }
    }

    private bool IsRenewed(Vector2 point)
    {
        if (Now - renewedAt >= Rest)
        {
            return false;
        }

        Node? node = WidgetFinder.ControlAt(stage, point)?.Node;
        while (node != null && !renewed.Contains(node))
        {
            node = node.Parent;
        }

        return node != null;
    }
}
