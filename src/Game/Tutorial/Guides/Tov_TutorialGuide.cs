using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Steps through the lines of one guide, and tells the guide when a line was closed or a circled control was pressed.</summary>
public sealed class Tov_TutorialGuide : Component
{
    [State]
    public Tov_Guide? curGuide;

    /// <summary>The line that was shown last, counted from 1.</summary>
    [State]
    public int curStep;

    /// <summary>The number of lines that the guide has.</summary>
    [State]
    public int maxStep;

    /// <summary>
    /// Whether <see cref="SetTutorial"/> lets the main guide begin by its <see cref="Tov_Guide.Restart"/>. The game always does, even at the first start. The
    /// first line shows in either case.
    /// </summary>
    [State]
    public bool restart;

    /// <summary>The main guides, by the step at which they run.</summary>
    [State]
    public Dictionary<TutorialType, Tov_Guide> guideList = [];

    /// <summary>The control that the mask is on, if it shows.</summary>
    public Node? Circled => Overlay.tutorialMask is { Node.ActiveSelf: true } mask ? mask.position : null;

    private static Tov_TutorialManager Tutorial => Tov_TutorialManager.Instance;

    private static Tov_StoryUI Overlay => Tutorial.StoryUI!;

    public void Init()
    {
        var first = new Tov_GuideStep1(this);
        first.SetType((int)TutorialType.Guide_1);
        guideList = new() { [TutorialType.Guide_1] = first };
    }

    /// <summary>Starts one of the main guides.</summary>
    public void SetTutorial(TutorialType type)
    {
        Begin(type, guideList[type], restart, StoryTeller.MainGuide);
        if (restart)
        {
            curGuide!.Restart();
        }
        else
        {
            NextStep();
        }
    }

    /// <summary>Starts the guide of a mode.</summary>
    public void SetTutorialContents(TutorialType type)
    {
        // The game only starts guides that Make knows. The lines of any other type are read out by the guide that ran last or else by the one to the heroes,
        // which does nothing of its own.
        Tov_Guide contentsGuide = Make(type) ?? curGuide ?? new Tov_GuideSevenHero(this);
        Begin(type, contentsGuide, restarts: false, StoryTeller.ContentsGuide);
        NextStep();
    }

    /// <summary>Shows the next line, or ends the guide after its last one.</summary>
    public void NextStep()
    {
        if (CheckMaxStep(++curStep))
        {
            Overlay.blockImage?.SetActive(true);
            Tutorial.ShowDialogBox(curGuide!.type, curStep, CloseDialog);
        }
    }

    /// <summary>Shows the next line after some game seconds. Reserved: nothing calls it.</summary>
    public void NextStep(float t) => Await(WaitNextStep(t));

    /// <summary>Ends the guide if it has no line with this number. Returns whether the guide goes on.</summary>
    public bool CheckMaxStep(int step)
    {
        if (step > maxStep)
        {
            Tutorial.EndTutorialGuide((TutorialType)curGuide!.type);
        }

        return step <= maxStep;
    }

    public void CloseDialog()
    {
        // The overlay may still call this after the guide's last line, or for a guide without lines. That only ends the guide once more, which does no harm.
        if (CheckMaxStep(curStep))
        {
            curGuide!.CloseDialog(curStep);
        }
    }

    public void ButtonClick() => curGuide!.ButtonClick(curStep);

    /// <summary>Waits for a press on a control. Where there is none to press, the next line follows.</summary>
    public void Circle(Node? control)
    {
        if (control is not { IsActive: true })
        {
            NextStep();
            return;
        }

        Overlay.actionTouchMask = ButtonClick;
        Overlay.SetTutorialMask(control);
    }

    /// <summary>Keeps touches off the screen while the guide waits for something.</summary>
    public void Await(IEnumerator<Wait> steps)
    {
        Overlay.blockImage?.SetActive(true);
        StartRoutine(steps);
    }

    private void Begin(TutorialType type, Tov_Guide guide, bool restarts, StoryTeller teller)
    {
        StopRoutines();
        Overlay.Prepare(teller);
        curGuide = guide;
        curStep = 0;
        maxStep = Tutorial.GetDialogData((int)type).Count;
        guide.SetType((int)type);
        guide.restart = restarts;
    }

    private Tov_Guide? Make(TutorialType type) => type switch
    {
        TutorialType.seven => new Tov_GuideSevenHero(this),
        TutorialType.Pvp => new Tov_GuidePvp(this),
        TutorialType.WeekDungeon => new Tov_GuideWeekDungeon(this),
        TutorialType.Guild => new Tov_GuideGuild(this),
        TutorialType.Treasure => new Tov_GuideTreasure(this),
        TutorialType.Soldier => new Tov_GuideSoldier(this),
        TutorialType.PowerTest => new Tov_GuidePower(this),
        TutorialType.tower_1 => new Tov_GuideTower_1(this),
        TutorialType.tower_2 => new Tov_GuideTower_2(this),
        TutorialType.tower_3 => new Tov_GuideTower_3(this),
        _ => null,
    };

    private IEnumerator<Wait> WaitNextStep(float t)
    {
        yield return Wait.Seconds(t);
        NextStep();
    }
}
