using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells the story before the player chooses a name. The player can speed it up or skip it.</summary>
public sealed class Tov_SynopsisAnimation : Component
{
    /// <summary>The clip that tells the story.</summary>
    private const string Story = "menuani58";

    /// <summary>The speed of the clip while the player holds the button.</summary>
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

    /// <summary>Goes to the end of the story and asks for a name. A clip that starts at its last frame doesn't call <see cref="EndAnim"/>.</summary>
    public void SkipSynopsis()
    {
        Get<Animator>()?.Play(Story, from: 1);
        introUI.ShowNicknamePopup();
    }
}
