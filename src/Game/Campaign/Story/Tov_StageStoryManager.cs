using System.Globalization;

namespace Hollin.TovRPG;

/// <summary>Tells what happens before a stage's fight and after its victory, line by line.</summary>
public sealed class Tov_StageStoryManager
{
    public StoryDialog? storyDialog;

    /// <summary>Lines of the running part that were shown.</summary>
    public int curStep;

    public int maxStep;

    /// <summary>0 before the fight, 1 after it.</summary>
    public int curType;

    /// <summary>From 1.</summary>
    public int curStage;

    public List<StoryDialog.Param> startStory = [];
    public List<StoryDialog.Param> endStory = [];

    /// <summary>Runs at the end of a part.</summary>
    public Action? actionEndStory;

    private static Tov_TutorialManager Overlay => Tov_TutorialManager.Instance;

    private List<StoryDialog.Param> Part => curType == 1 ? endStory : startStory;

    /// <summary>Whether the stage (from 0) has a story that the player hasn't seen.</summary>
    public bool StoryCheck(int stage)
    {
        curStage = stage + 1;
        if (Overlay.GetStoryStage() >= curStage)
        {
            return false;
        }

        storyDialog = Tov_AssetLoader.Instance.GetAssetFromFile<StoryDialog>("data", string.Create(CultureInfo.InvariantCulture, $"stage{curStage:00}"));
        if (storyDialog == null)
        {
            return false;
        }

        startStory = [.. storyDialog.param.Where(static line => line.type == 0)];
        endStory = [.. storyDialog.param.Where(static line => line.type != 0)];
        return true;
    }

    public bool CheckEndStory() => endStory.Count > 0;

    public void StoryBegin(int type)
    {
        curType = type;
        curStep = 0;
        maxStep = Part.Count;
        Overlay.SetStoryStage(curStage);
        Overlay.ShowUI();
        Overlay.StoryUI?.Prepare(StoryTeller.Story);

        // Skipping reads all lines at once.
        Overlay.skipAction = SkipPart;
        NextStep();
    }

    public void NextStep()
    {
        curStep++;
        if (curStep > maxStep || Overlay.StoryUI is not { } overlay)
        {
            StoryEnd();
            return;
        }

        overlay.actionClosetBox = CloseDialog;
        overlay.ShowDialog(Part[curStep - 1]);
    }

    public void CloseDialog() => NextStep();

    public void StoryEnd()
    {
        Overlay.HideUI();
        actionEndStory?.Invoke();
    }

    private void SkipPart()
    {
        curStep = maxStep;
        Overlay.StoryUI?.CloseDialog();
    }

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
