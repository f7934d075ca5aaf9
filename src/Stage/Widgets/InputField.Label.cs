using System.Numerics;
using System.Text;

namespace Stagecraft;

// How the line shows on its label: the part that has room, the caret, and the colour of what is marked.
public sealed partial class InputField
{
    private const string MarkedColour = "#1D4F8A";

    /// <summary>The index of the first letter that the label shows of a value that is too long for it.</summary>
    private int firstShown;

    /// <summary>Seconds since the caret was moved. It shows in the first half of each.</summary>
    private float blink;

    private bool ShowsCaret => blink % 1 < 0.5f;

    private void Blink()
    {
        bool showedCaret = ShowsCaret;
        blink += Clock.FrameTime;
        if (ShowsCaret != showedCaret)
        {
            Show();
        }
    }

    /// <summary>Writes the value on the label, or shows the placeholder if there is none.</summary>
    private void Show()
    {
        Placeholder?.SetActive(value.Length == 0 && Composing.Length == 0);
        if (Label != null)
        {
            (string before, string after) = CutToLabel();
            Label.Value = WithCaret(before, after);
            ShowGround(before, after);
        }
    }

    /// <summary>Puts the ground behind the letters that are marked.</summary>
    private void ShowGround(string before, string after)
    {
        MarkedGround?.SetActive(HasMarked);
        if (!HasMarked || MarkedGround?.Place is not { } ground || Label!.Node.Place is not { } place)
        {
            return;
        }

        bool endsAtCaret = anchor < Caret;
        int first = Math.Max(0, anchor - firstShown);
        string left = endsAtCaret ? Text.Escape(before[..first]) : Text.Escape(before) + "|";
        string marked = endsAtCaret ? before[first..] : after[..Math.Min(after.Length, anchor - Caret)];
        float room = place.Area.Size.X - Label.TextSize.X;
        ground.Position = new Vector2(Label.Align.Shift(room) + Label.WidthOf(left), 0);
        ground.Size = ground.Size with { X = Label.WidthOf(Text.Escape(marked)) };
    }

    /// <summary>
    /// The letters before and after the caret for which the label has room. Of a value that is too long the first words show, or the part around the caret
    /// while it is edited.
    /// </summary>
    private (string Before, string After) CutToLabel()
    {
        int around = IsEditing ? Caret : 0;
        string before = value[..around] + Composing;
        string after = value[around..];

        // Letters at the beginning give way until the caret has room. Those after the caret get what is left.
        bool fitsAll = value.Length == 0 || Fits(before + after);
        firstShown = fitsAll ? 0 : Math.Min(firstShown, before.Length);
        while (firstShown < before.Length && (char.IsLowSurrogate(before[firstShown]) || !Fits(before[firstShown..])))
        {
            firstShown++;
        }

        before = before[firstShown..];
        int shown = 0;
        while (shown < after.Length && Fits(before + after[..(shown + 1)]))
        {
            shown++;
        }

        return (before, IsEditing || shown == after.Length ? FirstWholeSigns(after, shown) : FirstWords(after, shown));
    }

    /// <summary>The words at the beginning of a text for which the label has room, with a sign that there are more.</summary>
    /// <param name="room">The number of letters for which it has room.</param>
    private string FirstWords(string text, int room)
    {
        const string More = "…";
        while (room > 0 && !Fits(text[..room] + More))
        {
            room--;
        }

        // A single long word is cut.
        int lastSpace = text.LastIndexOf(' ', room);
        return FirstWholeSigns(text, lastSpace > 0 ? lastSpace : room).TrimEnd(',') + More;
    }

    /// <summary>The text for the label, with the caret between the letters and a colour for those that are marked.</summary>
    private string WithCaret(string before, string after)
    {
        // A caret that doesn't show is there all the same, without a colour, so that the letters stay in their places.
        const string HiddenCaret = "<color=#00000000>|</color>";
        string caret = "";
        if (IsEditing)
        {
            caret = ShowsCaret ? "|" : HiddenCaret;
        }

        if (!HasMarked)
        {
            return Text.Escape(before) + caret + Text.Escape(after);
        }

        if (anchor < Caret)
        {
            int firstMarked = Math.Max(0, anchor - firstShown);
            return Text.Escape(before[..firstMarked]) + Mark(before[firstMarked..]) + caret + Text.Escape(after);
        }

        int endOfMarked = Math.Min(after.Length, anchor - Caret);
        return Text.Escape(before) + caret + Mark(after[..endOfMarked]) + Text.Escape(after[endOfMarked..]);

        static string Mark(string part) => $"<color={MarkedColour}>{Text.Escape(part)}</color>";
    }

    /// <summary>Whether the label has room for the letters and the caret. A template isn't measured.</summary>
    private bool Fits(string letters)
    {
        if (Node?.Stage == null || Label!.Node.Place is not { ActualSize.X: > 0 and float width })
        {
            return true;
        }

        return Label.WidthOf(Text.Escape(letters) + "|") <= width;
    }

    /// <summary>The index in the value that lies next to a point of the screen, also beyond the part that shows.</summary>
    private int IndexAt(Vector2 point)
    {
        if (Label?.Node.Place is not { } place)
        {
            return value.Length;
        }

        // How far the point lies to the right of the first letter that shows.
        float room = place.Area.Size.X - Label.TextSize.X;
        float x = Label.Node.ToLocal(point).X - place.Area.Min.X - Label.Align.Shift(room);

        // To the left of what shows, letters are counted back.
        int found = firstShown;
        while (found > 0 && Label.WidthOf(Text.Escape(value[found..firstShown])) < -x)
        {
            found--;
        }

        // To the right the point belongs to a letter until it has passed its middle.
        while (x > 0 && found < value.Length && (LeftOf(found) + LeftOf(found + 1)) / 2 < x)
        {
            found++;
        }

        return found < value.Length && char.IsLowSurrogate(value[found]) ? found - 1 : found;

        // How far the left edge of a letter lies to the right of the first one that shows. In "one|two" the caret moves the letters of "two".
        float LeftOf(int at)
        {
            string caret = IsEditing && at > Caret ? "|" : "";
            return Label.WidthOf(Text.Escape(value[firstShown..at]) + caret);
        }
    }
}
