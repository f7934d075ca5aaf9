namespace Hollin.TovRPG.Server;

/// <summary>How far the player has come, and what the profile shows.</summary>
[Stored("standing")]
internal sealed class PlayerProgress : IPlayerState
{
    private const int StoryShift = Tov_TutorialManager.StoryShift;

    /// <summary>
    /// The bits of <see cref="tutorial"/> that stand below the number of the last story: the step of the main guide and the modes that were introduced.
    /// </summary>
    private const int GuideBits = (1 << StoryShift) - 1;

    /// <summary>The level, counted from 0 like the rows of its table.</summary>
    public int level;

    /// <summary>All the experience since the beginning, not only that of the level. Some answers have only an int for it, which the table never exceeds.</summary>
    public long exp;

    /// <summary>The picture that the player has chosen.</summary>
    public int profile;

    /// <summary>The language's number, from the last login.</summary>
    public int language;

    /// <summary>
    /// The time at which the player last logged in, or the client last asked whether that login still holds, as it does before each battle. Older data don't
    /// have it until the next time.
    /// </summary>
    public DateTime seen;

    /// <summary>Three things in one number: the step of the main guide, the modes that were introduced, and the last stage whose story was told.</summary>
    public int tutorial = (int)TutorialType.Guide_1;

    /// <summary>Whether the hearts for the main guide were sent. Whether the guide's hero has come stands in the collection.</summary>
    public bool hasTutorialReward;

    /// <summary>The level that players see, counted from 1. Being internal, it isn't stored.</summary>
    internal int ShownLevel => level + 1;

    /// <summary>Whether the player is still in the main guide.</summary>
    internal bool IsGuided => (tutorial & Tov_TutorialManager.StepBits) != (int)TutorialType.End;

    public void LogIn(int language, Call call)
    {
        this.language = language;
        seen = call.Now;
        StayInTable(call);
    }

    /// <summary>Takes over the client's step and flags of the guides. The last story that was told stays as the server has it.</summary>
    public void SetTutorial(int word) => tutorial = (tutorial & ~GuideBits) | (word & GuideBits);

    /// <summary>Notes that a stage's story was told, so that it isn't told again.</summary>
    public void NoteStory(int stage)
    {
        int lastStory = Math.Max(tutorial >> StoryShift, stage);
        tutorial = (lastStory << StoryShift) | (tutorial & GuideBits);
    }

    /// <summary>Adds experience, raises the level as often as that allows, and pays each level's reward.</summary>
    public void Learn(int amount, Call call)
    {
        exp += amount;
        StayInTable(call);
        while (call.Data.GetUserLevelData(level + 1) is { } next && exp >= call.Data.GetUserLevelData(level)!.totalexp)
        {
            level++;
            foreach ((int item, int count) in next.reward.Zip(next.rewardCount))
            {
                Rewards.Give((Tov_Property)item, count, call);
            }
        }
    }

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        character.lv = ShownLevel;
        character.lv_exp = exp;
        character.profile_num = profile;
        user.tutorial = tutorial;
    }

    /// <summary>Keeps level and experience within the table, whose last level is the highest. Older accounts may have come further.</summary>
    private void StayInTable(Call call)
    {
        UserLevelData.Param[] levels = call.Data.GetUserLevelData();
        level = Math.Min(level, levels.Length - 1);
        exp = Math.Min(exp, (long)levels[^1].totalexp);
    }
}
