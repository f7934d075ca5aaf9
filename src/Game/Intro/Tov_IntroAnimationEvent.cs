using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Takes the events of the opening's clip. Each of its pictures shows a line and waits at its end until the player has closed the line.
/// </summary>
public sealed class Tov_IntroAnimationEvent : Tov_AnimSound
{
    /// <summary>The speed of a picture whose line has been closed before its end.</summary>
    private const float Hurry = 3;

    /// <summary>
    /// The number of the line that was shown last. When the player closes the line, the animator's number "step" becomes the same, which only this class reads.
    /// </summary>
    [State]
    public int nextStep;

    private Animator Film => Get<Animator>()!;

    private static Tov_IntroSceneController Controller => Tov_IntroSceneController.Instance;

    public void StartAnimation() => Film.SetFlag("start", true);

    /// <summary>Shows the line of a picture, by its number. The pictures' lines follow those of the first battle in the same sheet.</summary>
    public void NextStep(int index)
    {
        nextStep = index;
        Tov_TutorialManager.Instance.ShowDialogBox((int)TutorialType.MainStory, index, CloseDialog);
    }

    /// <summary>Notes that the line is closed, and lets the clip go on to the next picture, quickly if the present one hasn't ended yet.</summary>
    public void CloseDialog()
    {
        Film.SetNumber("step", nextStep);
        Film.Speed = Film.Speed == 0 ? 1 : Hurry;
    }

    /// <summary>Stops the clip at the end of a picture until its line is closed.</summary>
    public void EndPicture()
    {
        bool isLineClosed = Film.GetNumber("step") == nextStep;
        Film.Speed = isLineClosed ? 1 : 0;
    }

    /// <param name="type">One of the shakes that the camera knows.</param>
    public void CameraShake(int type)
    {
        Controller.cameraControl.SetShakeValue(type);
        Controller.cameraControl.CameraShake();
    }

    /// <param name="part">The part of the cinematic that has ended.</param>
    public void IntroAnimEnd(int part) => Controller.EndIntroAnimation(part);
}
