using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The script of the first battle: it stops the fight for its lines, and has the player cast three skills. Only the two lines after the third skill don't
/// stop it, so that the court on its cloud can be seen leaving. By then nobody fights any more.
/// </summary>
/// <remarks>
/// What happens after each line, once the player has closed it (<see cref="CloseDialog"/>):
/// <list type="number">
/// <item>Line 2 follows at once.</item>
/// <item>The battle runs until the first hero can cast, and then line 3 follows.</item>
/// <item>The player presses the first hero's card. Line 4 follows when the skill has ended.</item>
/// <item>The battle runs until the second hero can cast. The player presses that card, and line 5 follows after the skill.</item>
/// <item>The same with the third hero, but line 6 follows some seconds after the card was pressed.</item>
/// <item>The court leaves, and line 7 follows at once.</item>
/// <item>The enemies run away, and after some seconds the result shows.</item>
/// <item>It is only said if the boss falls, whatever line was the last one. Line 9 follows at once.</item>
/// <item>As after line 7.</item>
/// </list>
/// </remarks>
public sealed class Tov_IntroScene : Component
{
    // The lines of content/texts/stories/intro-battle.md after which something happens.
    private const int WatchCards = 2, FirstSkill = 3, SecondSkill = 4, ThirdSkill = 5, Farewell = 6, SeeThemOut = 7, BossFalls = 8, LastLine = 9;

    // Game seconds.
    private const float FirstLineDelay = 1, FinaleTime = 5, ResultDelay = 5;

    /// <summary>How much higher than others the lines about the heroes' cards stand, so that they don't cover the cards.</summary>
    private const float AboveCards = 148;

    /// <summary>The light in the sky during the third skill.</summary>
    public Node fx_BG;

    public IntroStagehand stagehand;

    /// <summary>The sheet of the dialogue. Only sheet 0 has a script.</summary>
    [State]
    public int type;

    /// <summary>The number of the line that was shown last.</summary>
    [State]
    public int curStep;

    private static Tov_TutorialManager Tutorial => Tov_TutorialManager.Instance;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    private static Tov_SkillCastManager Casts => Tov_UnitManager.Instance.skillCastManager;

    private static Tov_InGameUI_HeroSlot[] Slots => ((HeroSlotsUI)Conductor.gameUI!).heroSlots;

    private bool HasScript => type == 0;

    /// <summary>The slot whose skill the current line is about.</summary>
    private Tov_InGameUI_HeroSlot Cued => Slots[curStep - FirstSkill];

    /// <summary>Chooses the sheet of the dialogue, and its first line.</summary>
    public void SceneSetting(int type)
    {
        this.type = type;
        curStep = 1;
    }

    /// <summary>Begins the battle. A sheet without a script is only read out.</summary>
    public void SceneStart()
    {
        Tutorial.StoryUI!.Prepare(StoryTeller.Opening);
        if (!HasScript)
        {
            ShowLine();
            return;
        }

        Conductor.StartScene();
        StartRoutine(Begin());
    }

    /// <summary>Shows the first line when the curtain is open. A line stops the battle, and that would stop the curtain too.</summary>
    private IEnumerator<Wait> Begin()
    {
        yield return Wait.Seconds(FirstLineDelay);
        yield return Wait.Until(() => !Get<Tov_IntroSceneController>()!.curtain.Exists());
        Conductor.Pause(true);
        Tutorial.ShowUI();
        SetEventStep(step: 0);
    }

    /// <summary>Shows the next line. For 0 the dialogue begins with its first line; other numbers make no difference.</summary>
    public void SetEventStep(int step)
    {
        curStep = step == 0 ? 0 : curStep;
        NextStep();
    }

    /// <summary>Shows the next line, if there is one.</summary>
    public void NextStep()
    {
        int lastStep = HasScript ? LastLine : Tutorial.GetDialogData(type).Count;
        if (curStep < lastStep)
        {
            curStep++;
            ShowLine();
        }
    }

    private void ShowLine()
    {
        Tutorial.StoryUI!.blockImage?.SetActive(true);
        bool isAboutCards = HasScript && curStep is >= WatchCards and <= ThirdSkill;
        Tutorial.StoryUI.LiftPaper(isAboutCards ? AboveCards : 0);
        Tutorial.ShowDialogBox(type, curStep, CloseDialog);
    }

    /// <summary>Does what the script wants after the present line, which the player has closed.</summary>
    public void CloseDialog()
    {
        Tutorial.StoryUI!.blockImage?.SetActive(false);

        // Without a script each line is simply followed by the next one.
        switch (HasScript ? curStep : 0)
        {
            case WatchCards:
                Resume(CheckSkill(slot: 0));
                break;
            case FirstSkill:
                Conductor.Pause(false);
                CircleSlot();
                break;
            case SecondSkill or ThirdSkill:
                Resume(CheckSkill(curStep - FirstSkill));
                break;
            case Farewell:
                stagehand.SendCourtAway();
                NextStep();
                break;
            case SeeThemOut or LastLine:
                stagehand.Rout();
                Resume(ResultGame());
                break;
            default:
                NextStep();
                break;
        }
    }

    /// <summary>Waits until the hero in a slot can cast.</summary>
    private IEnumerator<Wait> CheckSkill(int slot)
    {
        yield return Wait.Until(() => Slots[slot].hero is { waitSkill: true } && !Conductor.SceneEnd);
        SkillReadyEvent();
    }

    /// <summary>Goes on when the hero whom the script waits for can cast.</summary>
    public void SkillReadyEvent()
    {
        if (curStep == WatchCards)
        {
            // The line stops the clock, so the card has no time for the clip that leads to its glow.
            Slots[0].GlowAtOnce();
            PauseForLine();
        }
        else if (curStep is SecondSkill or ThirdSkill)
        {
            CircleSlot();
        }
    }

    /// <summary>Has the player press the slot that the line is about.</summary>
    private void CircleSlot()
    {
        Tutorial.StoryUI!.actionTouchMask = CastSkill;
        Tutorial.StoryUI.SetTutorialMask(Cued.Node);
    }

    /// <summary>Casts the skill after the player has pressed the slot that the line is about.</summary>
    public void CastSkill()
    {
        if (curStep is >= FirstSkill and <= ThirdSkill)
        {
            StartRoutine(Cast(Cued));
        }
    }

    /// <summary>Casts a hero's skill. One that the player has cast too early plays to its end first.</summary>
    private IEnumerator<Wait> Cast(Tov_InGameUI_HeroSlot slot)
    {
        yield return Wait.Until(() => slot.bActive && !Casts.playerSkill && slot.hero is { waitSkill: true });
        slot.Cast();
        if (curStep == ThirdSkill)
        {
            StartRoutine(StartFX(slot.hero!));
        }
        else
        {
            Casts.actionSkillEnd = SkillEvent;
        }
    }

    /// <summary>Shows the next line when a skill has ended.</summary>
    public void SkillEvent(Tov_Soldier_Hero? hero)
    {
        Casts.actionSkillEnd = null;
        PauseForLine();
    }

    /// <summary>Plays the third skill, which ends the fight, under a light in the sky.</summary>
    private IEnumerator<Wait> StartFX(Tov_Soldier_Hero star)
    {
        stagehand.BeginFinale(star);
        fx_BG.SetActive(true);
        yield return Wait.Seconds(FinaleTime);
        fx_BG.SetActive(false);
        stagehand.EndFight();
        NextStep();
    }

    private static IEnumerator<Wait> ResultGame()
    {
        yield return Wait.Seconds(ResultDelay);
        Conductor.SetResultUI();
    }

    /// <summary>Shows the last two lines after the conductor has ended the battle, wherever the script was.</summary>
    public void GameEnd()
    {
        SceneEnd();
        curStep = BossFalls - 1;
        PauseForLine();
    }

    /// <summary>Stops waiting for anything, and clears the overlay on which the lines show.</summary>
    public void SceneEnd()
    {
        StopRoutines();
        Casts.actionSkillEnd = null;
        fx_BG.SetActive(false);
        Tutorial.StoryUI!.Prepare(StoryTeller.Opening);
    }

    private void PauseForLine()
    {
        Conductor.Pause(true);
        NextStep();
    }

    private void Resume(IEnumerator<Wait> waiting)
    {
        Conductor.Pause(false);
        StartRoutine(waiting);
    }

    // The rest is reserved: nothing calls it.

    /// <summary>Shows the next line when the boss lands, on a map where that happens during the battle.</summary>
    public void BossDrop() => PauseForLine();

    /// <summary>Leaves the next line out.</summary>
    public void GameResultClose() => curStep++;
}
