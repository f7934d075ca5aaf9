using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the logo whose large letters the player can read.</summary>
public sealed class TitleLogo : Component
{
    public Node korean, english;

    protected override void OnUpdate()
    {
        bool isEnglish = Tov_Language.Instance?.languageName == "English";
        korean.SetActive(!isEnglish);
        english.SetActive(isEnglish);
    }
}
