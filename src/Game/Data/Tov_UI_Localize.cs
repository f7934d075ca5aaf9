using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Writes a label in the player's language before it shows, and anew if the language has changed since.</summary>
public sealed class Tov_UI_Localize : Component
{
    /// <summary>The key of a screen text. If it is empty, the label's own text is the key.</summary>
    public string key = "";

    /// <summary>The colour of the part that the text marks, as in "#FFD61A"; empty when it marks none.</summary>
    public string color = "";

    /// <summary>The language in which the label was written last.</summary>
    private string? written;

    private static string? Language => Tov_Language.Instance?.languageName;

    protected override void OnCreated() => Write();

    protected override void OnEnabled()
    {
        // Some screens outlive the scene in which the language is chosen.
        if (written != Language)
        {
            Write();
        }
    }

    private void Write()
    {
        written = Language;
        if (Node.Get<Text>() is not { } label)
        {
            return;
        }

        if (key.Length == 0)
        {
            key = label.Value;
        }

        label.Value = color.Length == 0 ? Tov_Language.STR_UI(key) : Tov_Language.STR_C_UI(key, color);
    }
}
