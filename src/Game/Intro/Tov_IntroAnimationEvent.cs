using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Hears the events of the opening's clip. The clip is one long take: each picture shows a line and ends by waiting for it, so the
/// player's reading sets the pace.
/// </summary>
public sealed class Tov_IntroAnimationEvent : Tov_AnimSound
{
    /// <summary>The speed of a picture whose line has been closed before its end.</summary>
    private const float Hurry = 3;

    /// <summary>The line being shown.</summary>
    [State]
    public int nextStep;

    private Animator Film => Get<Animator>()!;

    private static Tov_IntroSceneController Controller => Tov_IntroSceneController.Instance;

    public void StartAnimation() => Film.SetFlag("start", true);

    public void NextStep(int index)
    {
        nextStep = index;
        Tov_TutorialManager.Instance.ShowDialogBox((int)TutorialType.MainStory, index, CloseDialog);
    }

    public void CloseDialog()
    {
        Film.SetNumber("step", nextStep);
        Film.Speed = Film.Speed == 0 ? 1 : Hurry;
    }

    /// <summary>The picture is complete, and stands until its line is closed.</summary>
    public void EndPicture() => Film.Speed = Film.GetNumber("step") == nextStep ? 1 : 0;

    public void CameraShake(int type)
    {
        Controller.cameraControl.SetShakeValue(type);
        Controller.cameraControl.CameraShake();
    }

    public void IntroAnimEnd(int part) => Controller.EndIntroAnimation(part);
}
