namespace Hollin.TovRPG.Server;

/// <summary>How far the player has come, and what the profile shows.</summary>
[Stored("standing")]
internal sealed class PlayerProgress : IPlayerState
{
    private const int StoryShift = Tov_TutorialManager.StoryShift;

    /// <summary>From 0; players see one more.</summary>
    public int level;

    /// <summary>All the experience since the beginning, not only that of the level.</summary>
    public long exp;

    /// <summary>The picture that the player has chosen.</summary>
    public int profile;

    /// <summary>As the last login named it.</summary>
    public int language;

    /// <summary>When the player last logged in or went to a battle. Older saves don't know it until the next time.</summary>
    public DateTime seen;

    /// <summary>The tutorial word: the step of the main guide, the modes that were introduced, and the last story told.</summary>
    public int tutorial = (int)TutorialType.Guide_1;

    public bool hasTutorialReward;

    /// <summary>The main guide isn't over.</summary>
    internal bool IsGuided => (tutorial & Tov_TutorialManager.StepBits) != (int)TutorialType.End;

    public void LogIn(int language, Call call)
    {
        (this.language, seen) = (language, call.Now);
        if (level > 0)
        {
            StayInTable(call);
        }
    }

    /// <summary>Takes over how far the client is with the guides. Which story was told last is for the server to say.</summary>
    public int SetTutorial(int word) => tutorial = (tutorial >> StoryShift << StoryShift) | (word & ((1 << StoryShift) - 1));

    /// <summary>The stage's story isn't told again.</summary>
    public void TellStory(int stage) => tutorial = (Math.Max(tutorial >> StoryShift, stage) << StoryShift) | (tutorial & ((1 << StoryShift) - 1));

    /// <summary>Raises the level as often as the experience allows, and pays each level's reward.</summary>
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

    public void Show(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call)
    {
        character.lv = level + 1;
        character.lv_exp = exp;
        character.profile_num = profile;
        user.tutorial = tutorial;
    }

    /// <summary>The table's last level is the highest, and there the experience ends. Older accounts may have come further.</summary>
    private void StayInTable(Call call)
    {
        UserLevelData.Param[] levels = call.Data.GetUserLevelData();
        level = Math.Min(level, levels.Length - 1);
        exp = Math.Min(exp, (long)levels[^1].totalexp);
    }
}
