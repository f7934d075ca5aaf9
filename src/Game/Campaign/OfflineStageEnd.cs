namespace Hollin.TovRPG;

/// <summary>
/// Answers the report of a stage when a developer scene plays without a server. The answer has what the tables promise, and nothing of it is kept.
/// </summary>
internal static class OfflineStageEnd
{
    public static Tov_NetStageEnd.ResultInfo Answer(Tov_NetStageEnd.userData report)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        int stage = report.stage_tid - 1;
        int chapter = stage / player.scenarioManager.StageCountInChapter;
        ScenarioData.Param row = Tov_Data.Instance.GetScenarioData(chapter, stage) ?? new();
        bool won = report.clear_status > 0;
        ScenarioData.Param reward = won ? row : new();
        long experience = player.exp + reward.uexp;
        bool rises = experience >= Tov_Data.Instance.GetUserLevelData(player.level)?.totalexp;
        int level = rises ? player.level + 1 : player.level;
        return new Tov_NetStageEnd.ResultInfo
        {
            // The answer counts levels from 1, and the player's from 0.
            char_lv = level + 1,
            char_exp = experience,
            max_ticket = player.maxTicket,
            reward_char_exp = reward.uexp,
            reward_general_exp = reward.hexp,
            reward_gold = report.gold + reward.gold,
            reward_guild_pt = reward.gp,
            reward_stone = reward.elixir,
            mission_list = [],
        };
    }
}
