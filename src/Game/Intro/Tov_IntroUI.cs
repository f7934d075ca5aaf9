using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The opening's screen. At its end the player chooses a name.</summary>
public sealed class Tov_IntroUI : Component
{
    /// <summary>The screen around the first battle.</summary>
    public Node gameUI;

    public Node nickNamePopup;

    /// <summary>The button that skips the opening and the battle.</summary>
    public Node skipButton;

    /// <summary>Hides everything else on this screen and asks for a name.</summary>
    public void ShowNicknamePopup()
    {
        gameUI.SetActive(false);
        skipButton.SetActive(false);
        Node.SetActive(true);
        nickNamePopup.SetActive(true);
    }

    protected override void OnEnabled() => nickNamePopup.SetActive(false);
}
