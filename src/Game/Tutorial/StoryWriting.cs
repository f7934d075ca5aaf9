using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Writes a line letter by letter while its speaker nods. It counts frames and not game time, since stories are told while the battle is paused.
/// </summary>
public sealed class StoryWriting : Component
{
    private const float LettersPerSecond = 52;

    /// <summary>The colour of the paper.</summary>
    private const string PaperColour = "#FFF7E4";

    /// <summary>The degrees by which the speaker nods to each side, and the radians of that movement for each letter.</summary>
    private const float Nod = 1.6f, NodPace = 0.3f;

    /// <summary>The picture of the speaker.</summary>
    public Node speaker;

    private string text = "";

    /// <summary>The number of letters that show. The last one may be there in part.</summary>
    private float written;

    public bool IsDone => written >= text.Length;

    public void Write(string line)
    {
        text = line;
        written = 0;
        Show();
    }

    public void Finish()
    {
        written = text.Length;
        Show();
    }

    protected override void OnUpdate()
    {
        if (!IsDone)
        {
            written = Math.Min(text.Length, written + (LettersPerSecond * Clock.FrameTime));
            Show();
        }
    }

    /// <summary>
    /// Shows the line as far as it is written. The rest is there in the colour of the paper, so that no word jumps to the next line while it grows.
    /// </summary>
    private void Show()
    {
        int letters = (int)written;

        // In a player's name a "<" is followed by a sign that makes it plain text, and some signs take two chars. Neither pair must be parted.
        if (letters > 0 && letters < text.Length && (text[letters - 1] == '<' || char.IsHighSurrogate(text[letters - 1])))
        {
            letters++;
        }

        Get<Text>()!.Value = IsDone ? text : $"{text[..letters]}<color={PaperColour}>{text[letters..]}</color>";
        speaker.LocalRotation = new Vector3(0, 0, IsDone ? 0 : MathF.Sin(written * NodPace) * Nod);
    }
}
