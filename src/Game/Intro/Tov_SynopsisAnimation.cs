using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells the story before the player chooses a name. It can be hurried or skipped.</summary>
public sealed class Tov_SynopsisAnimation : Component
{
    private const string Story = "menuani58";
    private const float Hurry = 6;

    public Tov_IntroUI introUI;

    /// <summary>For as long as the player holds the button.</summary>
    public void AnimSpeed(bool up)
    {
        if (Get<Animator>() is { } animator)
        {
            animator.Speed = up ? Hurry : 1;
        }
    }

    /// <summary>Raised by the clip's last frame.</summary>
    public void EndAnim() => introUI.ShowNicknamePopup();

    public void SkipSynopsis()
    {
        Get<Animator>()?.Play(Story, 1);
        introUI.ShowNicknamePopup();
    }
}
