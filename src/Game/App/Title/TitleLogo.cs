using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the logo in the player's language, English or Korean.</summary>
public sealed class TitleLogo : Component
{
    public Node korean, english;

    protected override void OnUpdate()
    {
        // The title sets the player's language only after the logo has appeared, so the logo looks again in each frame.
        bool isEnglish = Tov_Language.Instance?.languageName == "English";
        korean.SetActive(!isEnglish);
        english.SetActive(isEnglish);
    }
}
