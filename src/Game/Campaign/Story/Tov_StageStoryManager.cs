namespace Hollin.TovRPG;

/// <summary>Tells the story of a stage line by line: one part before the fight, and one after a victory.</summary>
public sealed class Tov_StageStoryManager
{
    /// <summary>The parts of a story.</summary>
    public const int BeforeFight = 0, AfterFight = 1;

    /// <summary>All lines of the stage.</summary>
    public StoryDialog? storyDialog;

    /// <summary>The number of lines that the present part has shown, and the number that it has.</summary>
    public int curStep, maxStep;

    /// <summary>The present part: <see cref="BeforeFight"/> or <see cref="AfterFight"/>.</summary>
    public int curType;

    /// <summary>The stage, counted from 1 over the whole campaign.</summary>
    public int curStage;

    // The lines of the two parts.
    public List<StoryDialog.Param> startStory = [];
    public List<StoryDialog.Param> endStory = [];

    /// <summary>Runs at the end of a part.</summary>
    public Action? actionEndStory;

    /// <summary>The tutorial, whose overlay also shows the stories.</summary>
    private static Tov_TutorialManager Tutorial => Tov_TutorialManager.Instance;

    private List<StoryDialog.Param> Part => curType == AfterFight ? endStory : startStory;

    /// <summary>
    /// Loads the story of a stage. Returns false if there is none, or if the player knows it already. That is so as soon as a battle there has been reported,
    /// won or lost (<see cref="Tov_TutorialManager.MarkStorySeen"/>).
    /// </summary>
    /// <param name="stage">The stage, counted from 0 over the whole campaign.</param>
    public bool StoryCheck(int stage) => Tutorial.GetStoryStage() < stage + 1 && Load(stage);

    /// <summary>Loads the story of a stage, whether or not the player knows it. Returns false if there is none.</summary>
    /// <param name="stage">The stage, counted from 0 over the whole campaign.</param>
    public bool Load(int stage)
    {
        curStage = stage + 1;
        storyDialog = Tov_AssetLoader.Instance.GetAssetFromFile<StoryDialog>("data", $"stage{curStage:00}");
        if (storyDialog == null)
        {
            return false;
        }

        startStory = [.. storyDialog.param.Where(static line => line.type == BeforeFight)];
        endStory = [.. storyDialog.param.Where(static line => line.type != BeforeFight)];
        return true;
    }

    /// <summary>Whether the story has a part after the fight.</summary>
    public bool CheckEndStory() => endStory.Count > 0;

    /// <summary>Begins to tell a part of the story.</summary>
    /// <param name="type"><see cref="BeforeFight"/> or <see cref="AfterFight"/>.</param>
    public void StoryBegin(int type)
    {
        curType = type;
        curStep = 0;
        maxStep = Part.Count;

        // The tutorial is told, but stores nothing yet. So a player who leaves the battle hears the same story again.
        Tutorial.SetStoryStage(curStage);
        Tutorial.ShowUI();
        Tutorial.StoryUI?.Prepare(StoryTeller.Story);
        Tutorial.skipAction = SkipPart;
        NextStep();
    }

    /// <summary>Shows the next line, or ends the part.</summary>
    public void NextStep()
    {
        curStep++;
        if (curStep > maxStep || Tutorial.StoryUI is not { } storyUI)
        {
            StoryEnd();
            return;
        }

        storyUI.actionClosetBox = CloseDialog;
        storyUI.ShowDialog(Part[curStep - 1]);
    }

    /// <summary>Goes on when the player has read a line.</summary>
    public void CloseDialog() => NextStep();

    /// <summary>Ends the part.</summary>
    public void StoryEnd()
    {
        Tutorial.HideUI();
        actionEndStory?.Invoke();
    }

    /// <summary>Ends the part, as if all its lines had been read.</summary>
    public void SkipPart()
    {
        // Closing a line leads to the next step. There is none after the last one, so the part ends.
        curStep = maxStep;
        Tutorial.StoryUI?.CloseDialog();
    }

    /// <summary>Whether the part has a line with this number. If it hasn't, the part ends. Reserved: nothing calls it.</summary>
    public bool CheckMaxStep(int step)
    {
        if (step <= maxStep)
        {
            return true;
        }

        StoryEnd();
        return false;
    }
}
