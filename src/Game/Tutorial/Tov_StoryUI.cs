using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The layer on which guides and stories talk: a dialogue box, a mask that points at a control, a notice.</summary>
public sealed class Tov_StoryUI : Component
{
    /// <summary>The seconds for which each line stays while the fast button is on.</summary>
    private const float HurryTime = 0.45f;

    /// <summary>The seconds in which the curtain of <see cref="FadeOut"/> disappears.</summary>
    private const float FadeTime = 1.5f;

    /// <summary>Orders of the overlay's canvas: between screens and popups, or above popups.</summary>
    private const int BelowPopups = 60, AbovePopups = 110;

    /// <summary>The colour that darkens the screen behind a guide.</summary>
    private static readonly Colour GuideShade = Colour.Parse("#2B1B1738");

    /// <summary>Holds the two buttons of a story: one skips it, and the other one closes its lines by itself.</summary>
    public Node? skipButton;

    /// <summary>The button with which the player can leave the main guide.</summary>
    public Node? leaveButton;

    /// <summary>The mark on the fast button while it is on.</summary>
    public Node? fastMark;

    /// <summary>The cover that keeps touches off everything below.</summary>
    public Node? blockImage;

    public Tov_TutorialMask tutorialMask;
    public Node? fadeinEffect;
    public Tov_StoryDialog dialogPanel;

    /// <summary>Covers the screen while somebody talks. A press on it goes on.</summary>
    public Button? page;

    /// <summary>The sheet on which lines are written, without their speaker.</summary>
    public Node? paper;

    /// <summary>The question whether to skip, if it has been asked. It may have been closed since.</summary>
    [State]
    public Node? noticePopup;

    /// <summary>Runs when a line is closed. It stays until somebody sets another action.</summary>
    [State]
    public Action? actionClosetBox;

    /// <summary>Runs when the mask is touched.</summary>
    [State]
    public Action? actionTouchMask;

    private bool isHurrying;

    /// <summary>The seconds for which the present line has shown while the fast button was on.</summary>
    private float lineTime;

    /// <summary>The point at which the player has touched the line that is just closing.</summary>
    private Vector2? closingTouch;

    protected override void OnCreated()
    {
        tutorialMask.SetEnable(false);
        fadeinEffect?.SetActive(false);
        dialogPanel.Init();
        dialogPanel.Node.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (!isHurrying || !dialogPanel.Node.ActiveSelf)
        {
            return;
        }

        // The game's clock may stand still while somebody talks.
        lineTime += Clock.FrameTime;
        if (lineTime >= HurryTime)
        {
            CloseDialog();
        }
    }

    protected override void OnDisabled() => SetHurry(false);

    /// <summary>Clears the overlay, and shows the controls that this teller needs.</summary>
    public void Prepare(StoryTeller teller)
    {
        skipButton?.SetActive(teller == StoryTeller.Story);
        leaveButton?.SetActive(teller == StoryTeller.MainGuide);
        blockImage?.SetActive(teller != StoryTeller.Opening);

        // A story is played on the stage, so that stays in the light. A guide talks about a screen and darkens it.
        blockImage?.Get<Picture>()!.Colour = GuideShade.WithAlpha(teller == StoryTeller.Story ? 0 : GuideShade.A);

        // While a guide leads, the back key does nothing.
        page?.Keys = teller is StoryTeller.Story or StoryTeller.Opening ? ButtonKeys.EnterSpaceOrBack : ButtonKeys.EnterOrSpace;

        // The guide of a mode may have to talk about a popup, so it stands above them.
        Get<Canvas>()!.Order = teller == StoryTeller.ContentsGuide ? AbovePopups : BelowPopups;
        tutorialMask.SetEnable(false);
        dialogPanel.Node.SetActive(false);
        LiftPaper(0);
    }

    /// <summary>Moves the paper up by a height, for lines that talk about something at the foot of the screen.</summary>
    public void LiftPaper(float height) => paper?.UsePlace().Position = new Vector2(0, height);

    public void ShowDialog(TutorialDialog.Param row) => ShowDialog(row.effectType, row.thumnail, row.name, row.message, row.direction);

    public void ShowDialog(StoryDialog.Param row) => ShowDialog(row.effectType, row.thumbnail, row.name, row.message, row.direction);

    private void ShowDialog(int effect, int portrait, string name, string message, int direction)
    {
        dialogPanel.Node.SetActive(true);
        dialogPanel.Get<Animator>()?.SetNumber("effectType", effect);
        dialogPanel.SetDialog($"{portrait}", Tov_Language.STR_Data(name), Tov_Language.STR_Data(message), direction);
        dialogPanel.ActiveDialog();
        lineTime = 0;
        if (isHurrying)
        {
            dialogPanel.writing?.Finish();
        }
    }

    public void CloseDialog()
    {
        dialogPanel.DiableBox();
        dialogPanel.Node.SetActive(false);
        actionClosetBox?.Invoke();
    }

    /// <summary>Acts on a touch. One finishes the line that is being written, and the next one closes it.</summary>
    public void Touch()
    {
        if (dialogPanel.writing is { IsDone: false } writing)
        {
            writing.Finish();
        }
        else
        {
            // A key closes the line too, but points at nothing. A touch on the paper is meant for the line, whatever lies below it.
            closingTouch = Stage.Input.WentUp && !IsOnPaper(Stage.Input.Pointer) ? Stage.Input.Pointer : null;
            CloseDialog();
            closingTouch = null;
        }
    }

    private bool IsOnPaper(Vector2 point) => paper?.Place is { } place && place.Area.Contains(paper.ToLocal(point));

    /// <summary>Turns the fast button on or off. While it is on, lines close by themselves.</summary>
    public void Hurry() => SetHurry(!isHurrying);

    private void SetHurry(bool on)
    {
        isHurrying = on;
        fastMark?.SetActive(on);
        if (on)
        {
            dialogPanel.writing?.Finish();
        }
    }

    /// <summary>Acts on a press of the skip button. What it does was set by whoever tells the story.</summary>
    public void Skip() => Tov_TutorialManager.Instance.OnBtnSkip();

    /// <summary>Asks whether to leave the main guide.</summary>
    public void Leave() => Tov_TutorialManager.Instance.TutorialForceEnd();

    /// <summary>
    /// Points at a control, and darkens and blocks everything else. A player who has closed the last line by a press on this very control needn't
    /// press it again.
    /// </summary>
    public void SetTutorialMask(Node target)
    {
        blockImage?.SetActive(false);
        tutorialMask.SetEnable(true);
        tutorialMask.SetCirclePos(target);
        if (closingTouch is { } point && tutorialMask.IsOnCircle(point))
        {
            MaskSelect();
        }
    }

    /// <summary>Acts on a press on the circled control.</summary>
    public void MaskSelect()
    {
        tutorialMask.SetEnable(false);
        actionTouchMask?.Invoke();
    }

    /// <summary>Asks whether to skip.</summary>
    public void ShowNoticePopup(Action actionOk)
    {
        string question = Tov_Language.STR(MessageKey.SkipTutorial);
        string warning = Tov_Language.STR(MessageKey.TutorialCannotBeReplayed);
        ShowNoticePopup($"{question}\n{warning}", actionOk, NoticeCancel);
    }

    public void ShowNoticePopup(string message, Action actionOk, Action actionCancel) =>
        noticePopup = Popups.ConfirmEnd(message, "Text_skip", actionOk, actionCancel)?.Node;

    /// <summary>Runs when the player doesn't want to skip after all. Nothing is to be done then, since the question closes by itself.</summary>
    public void NoticeCancel()
    {
    }

    // The rest is reserved: nothing calls it.

    /// <summary>Moves a mask that shows already to another control.</summary>
    public void SetTutorialArrow(Node target) => tutorialMask.SetArrowPos(target);

    /// <summary>Hides the scene behind a curtain. <see cref="FadeOut"/> takes it away.</summary>
    public void FadeIn()
    {
        fadeinEffect?.SetActive(true);
        fadeinEffect?.Get<Animator>()?.SetFlag("fadein", true);
    }

    public void FadeOut()
    {
        fadeinEffect?.Get<Animator>()?.SetFlag("fadein", false);
        After(FadeTime, () => fadeinEffect?.SetActive(false));
    }
}
