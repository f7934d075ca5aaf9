namespace Hollin.TovRPG;

// The story of a stage. One part of it comes before the fight, and one between the victory and its report.
public sealed partial class Tov_ScenarioScene
{
    /// <summary>The part of the story that was told last, as <see cref="Tov_StageStoryManager"/> numbers it.</summary>
    public int storyType;

    /// <summary>Whether the stage began with a story.</summary>
    public bool isStory;

    public Tov_StageStoryManager storyManager = new();

    /// <summary>The first stage tells no story, since the guide has spoken on the way there.</summary>
    private bool HasStory => stageNum > 0;

    /// <summary>Whether a story is being told. The battle waits for its end.</summary>
    public bool IsTellingStory { get; private set; }

    /// <summary>Changes the speed, but not during a story, since that would let the waiting battle go on.</summary>
    public override void SpeedUP(bool on)
    {
        if (!IsTellingStory)
        {
            base.SpeedUP(on);
        }
    }

    /// <summary>
    /// Whether this victory has the end of a story to tell. That belongs to the first victory, even if the player heard the opening in an earlier battle.
    /// </summary>
    private bool HasStoryEnd()
    {
        bool isFirstVictory = stageNum >= Player.scenarioManager.CurOpenStage;
        bool isLoaded = isStory || (isFirstVictory && HasStory && storyManager.Load(stageNum));
        return isLoaded && storyManager.CheckEndStory();
    }

    /// <summary>Tells a part of the story, while the battle waits. <see cref="StoryEnd"/> runs after its last line.</summary>
    private void Tell(int part)
    {
        storyType = part;
        IsTellingStory = true;
        sceneController.ScenarioUI?.HidePanels();
        sceneController.Pause(true);
        if (part == Tov_StageStoryManager.AfterFight)
        {
            // Late presses are still meant for the heroes' skills, and would close the first lines.
            sceneController.Stage.Input.TakeBySurprise();
            sceneController.camControl?.ReturnToHeroes();
            Tov_ItemManager.Instance.EndFlights();
        }

        storyManager.actionEndStory = StoryEnd;
        storyManager.StoryBegin(part);
    }

    /// <summary>Goes on after the last line of a story: with the fight, or with the report of the victory.</summary>
    public void StoryEnd()
    {
        IsTellingStory = false;
        if (storyType == Tov_StageStoryManager.BeforeFight)
        {
            sceneController.Pause(false);
            GameStartBegine();
            sceneController.ScenarioUI?.RemindOfRepeating();
        }
        else
        {
            // The fight is over, so the clock goes on at its usual speed, even if the player has chosen the fast one.
            sceneController.Stage.Clock.Scale = 1;

            // After a story the report goes out at once. Only without one CheckSection asks first whether the player has signed in elsewhere.
            SendGameEnd(resultInfo.clear);
        }
    }
}
