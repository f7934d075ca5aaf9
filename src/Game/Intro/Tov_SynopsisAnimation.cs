using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells the story before the player chooses a name. The player can speed it up or skip it.</summary>
public sealed class Tov_SynopsisAnimation : Component
{
    private const string Story = "menuani58";
    private const float Hurry = 6;

    public Tov_IntroUI introUI;

    /// <summary>Plays the story faster for as long as the player holds the button.</summary>
    public void AnimSpeed(bool up)
    {
        if (Get<Animator>() is { } animator)
        {
            animator.Speed = up ? Hurry : 1;
        }
    }

    /// <summary>Asks for a name at the end of the story. The last frame of the clip calls it.</summary>
    public void EndAnim() => introUI.ShowNicknamePopup();

    public void SkipSynopsis()
    {
        Get<Animator>()?.Play(Story, 1);
        introUI.ShowNicknamePopup();
    }
}
