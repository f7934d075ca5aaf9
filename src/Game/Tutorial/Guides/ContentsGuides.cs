using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Explains a mode, one line after the other. A guide that does something between two lines overrides <see cref="CloseDialog"/>. The game starts only <see
/// cref="Tov_GuidePvp"/> and <see cref="Tov_GuideWeekDungeon"/>. The others are reserved for their <see cref="TutorialType"/>s, whose names are much the same.
/// </summary>
public abstract class ContentsGuide(Tov_TutorialGuide stepper) : Tov_Guide(stepper)
{
    public override void CloseDialog(int step) => tutorialGuide.NextStep();
}

public sealed class Tov_GuideSevenHero(Tov_TutorialGuide stepper) : ContentsGuide(stepper);

public sealed class Tov_GuidePvp(Tov_TutorialGuide stepper) : ContentsGuide(stepper);

public sealed class Tov_GuideGuild(Tov_TutorialGuide stepper) : ContentsGuide(stepper);

public sealed class Tov_GuideTreasure(Tov_TutorialGuide stepper) : ContentsGuide(stepper);

public sealed class Tov_GuidePower(Tov_TutorialGuide stepper) : ContentsGuide(stepper);

public sealed class Tov_GuideTower_2(Tov_TutorialGuide stepper) : ContentsGuide(stepper);

public sealed class Tov_GuideSoldier(Tov_TutorialGuide stepper) : PressAwaitingGuide(stepper, line: 4);

public sealed class Tov_GuideTower_1(Tov_TutorialGuide stepper) : PressAwaitingGuide(stepper, line: 3);

/// <summary>A guide that waits after one of its lines for a press on what its screen has circled. With nothing circled it goes on at once.</summary>
public abstract class PressAwaitingGuide(Tov_TutorialGuide stepper, int line) : ContentsGuide(stepper)
{
    public override void CloseDialog(int step) => tutorialGuide.Circle(step == line ? tutorialGuide.Circled : null);

    public override void ButtonClick(int step) => tutorialGuide.NextStep();
}

/// <summary>A guide that speaks in a paused battle, and lets the battle go on after its third line.</summary>
public sealed class Tov_GuideTower_3(Tov_TutorialGuide stepper) : ContentsGuide(stepper)
{
    private const int ResumingLine = 3;

    public override void CloseDialog(int step)
    {
        if (step == ResumingLine)
        {
            Tov_SceneController.InstanceOrNone?.Pause(false);
        }

        base.CloseDialog(step);
    }
}

/// <summary>A guide that leads the player to the squad's page, and leaves the choice of heroes to the player.</summary>
public sealed class Tov_GuideWeekDungeon(Tov_TutorialGuide stepper) : ContentsGuide(stepper)
{
    /// <summary>The line of content/texts/stories/guide-week-dungeon.md after which the squad's button is circled.</summary>
    private const int OpeningLine = 7;

    private static Button? SquadButton => (Tov_MainUI.InstanceOrNone?.curMenu as Tov_WeekDungeonUI)?.formationButton;

    public override void CloseDialog(int step) => tutorialGuide.Circle(step == OpeningLine ? SquadButton?.Node : null);

    public override void ButtonClick(int step)
    {
        SquadButton?.Press();
        tutorialGuide.NextStep();
    }
}
