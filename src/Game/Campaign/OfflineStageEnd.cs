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
        long experience = player.exp + (won ? row.uexp : 0);
        bool rises = experience >= Tov_Data.Instance.GetUserLevelData(player.level)?.totalexp;
        return new Tov_NetStageEnd.ResultInfo
        {
            // The answer counts levels from 1, and the player's from 0.
            char_lv = player.level + 1 + (rises ? 1 : 0),
            char_exp = experience,
            max_ticket = player.maxTicket,
            reward_char_exp = won ? row.uexp : 0,
            reward_general_exp = won ? row.hexp : 0,
            reward_gold = report.gold + (won ? row.gold : 0),
            reward_guild_pt = won ? row.gp : 0,
            reward_stone = won ? row.elixir : 0,
            mission_list = [],
        };
    }
}
