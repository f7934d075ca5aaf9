using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The opening's screen. At its end the player chooses a name.</summary>
public sealed class Tov_IntroUI : Component, ISceneStart
{
    public Node nickNamePopup;

    public void Init() => ShowNicknamePopup();

    public void ShowNicknamePopup() => nickNamePopup.SetActive(true);

    protected override void OnEnabled() => nickNamePopup.SetActive(false);
}
