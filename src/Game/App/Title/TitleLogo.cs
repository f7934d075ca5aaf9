using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the logo in the player's language, English or Korean.</summary>
public sealed class TitleLogo : Component
{
    public Node korean, english;

    protected override void OnCreated()
    {
        // The language is known before the title opens, and changes only on the way to a new title.
        bool isEnglish = Tov_Language.Instance?.languageName == "English";
        korean.SetActive(!isEnglish);
        english.SetActive(isEnglish);
    }
}
