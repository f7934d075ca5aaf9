using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Leads new players. What they have seen stands in the player's tutorial word: the step of the main guide, a flag for each mode, and the last stage
/// whose story was told.
/// </summary>
public sealed partial class Tov_TutorialManager : kISingleton<Tov_TutorialManager>
{
    /// <summary>The bits of the player's tutorial word that hold the step of the main guide.</summary>
    public const int StepBits = 0b1111;

    /// <summary>From this bit on the word holds the last stage whose story was told.</summary>
    public const int StoryShift = 16;

    /// <summary>The step of the main guide.</summary>
    [State]
    public TutorialType curTutorialType;

    /// <summary>Whether there is a main guide for new players. The template of the game's start turns it on, and only tests turn it off.</summary>
    public bool tutorialEnable;

    /// <summary>Whether a guide is talking. The back key does nothing then.</summary>
    [State]
    public bool tutorialStart;

    /// <summary>Whether the player is still being led by the main guide.</summary>
    public bool IsLeading => tutorialEnable && curTutorialType != TutorialType.End;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Whether the flag of a mode is set.</summary>
    public bool CheckContentsTutorial(int flag) => (flag & Player.tutorialLevel) > 0;

    /// <summary>Sets the flag of a mode and returns the new word, which the caller saves.</summary>
    public int SetContentsTutorial(int flag) => Player.tutorialLevel |= flag;

    /// <summary>The last stage whose story was seen, counted from 1, or 0 before the first.</summary>
    public int GetStoryStage() => Player.tutorialLevel >> StoryShift;

    /// <summary>
    /// Marks a stage's story as seen. The server has done so with the battle's report, but the client loads the word only in the lobby. Without this, a
    /// player who goes straight to the next battle could be told the same story again.
    /// </summary>
    /// <param name="stage">The stage, counted from 1.</param>
    public void MarkStorySeen(int stage)
    {
        int newStories = Math.Max(0, stage - GetStoryStage());
        Player.tutorialLevel += newStories << StoryShift;
    }

    /// <summary>Sets and saves the flag of a mode. Returns true if the mode is new to the player.</summary>
    public bool IntroduceMode(TutorialType flag)
    {
        bool isNew = !CheckContentsTutorial((int)flag);
        if (isNew)
        {
            SendTutorialType(SetContentsTutorial((int)flag));
        }

        return isNew;
    }

    /// <summary>Takes over the word that the server has stored. One without a step counts as the first step.</summary>
    public void LoadWord(int word)
    {
        Player.tutorialLevel = word;
        curTutorialType = (TutorialType)Math.Max(word & StepBits, (int)TutorialType.Guide_1);

        // Another account may have asked for its gifts earlier in this run. This player can't have asked yet, because the gifts come at the guide's end.
        if (IsLeading)
        {
            getReward = false;
        }
    }

    /// <summary>Sets the step without saving it. Only the gallery calls it.</summary>
    public void SetTutorialType(TutorialType type) => curTutorialType = type;

    /// <summary>Saves a tutorial word, and takes over the one with which the server answers.</summary>
    public void SendTutorialType(int word) => Save(word, static saved => Player.tutorialLevel = saved);

    /// <summary>
    /// Saves the player's tutorial word with the present step in it. The answer is left aside, because the player may be a step further when it comes.
    /// </summary>
    public void SendTutorialType() => Save(WriteStep(), static _ => { });

    /// <summary>Ends the part of the guide that leads the player into the first battle.</summary>
    public void StageStarts()
    {
        if (tutorialEnable && curTutorialType == TutorialType.Guide_1)
        {
            curTutorialType = TutorialType.Guide_2;
            SendTutorialType();
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        guide = Node.Add<Tov_TutorialGuide>();
        guide.Init();
    }

    protected override void OnStarted() => Node.Root.SurvivesScenes = true;

    /// <summary>Puts the step into the player's tutorial word and returns the word.</summary>
    private int WriteStep() => Player.tutorialLevel = (Player.tutorialLevel & ~StepBits) | (int)curTutorialType;

    /// <param name="word">The word to save.</param>
    /// <param name="saved">Gets the word that the server has stored.</param>
    private void Save(int word, Action<int> saved) =>
        this.Ask(new Tov_NetTutorialSetting { data = new() { tutorial = word } }, apply: answer => saved(answer.tutorial), busy: false);
}
