namespace Hollin.TovRPG;

/// <summary>What the tables promise for a stage, for battles without a server. Nothing of it is kept.</summary>
internal static class OfflineStageEnd
{
    public static Tov_NetStageEnd.ResultInfo Answer(Tov_NetStageEnd.userData report)
    {
        Tov_UserInfo player = Tov_UserInfo.Instance;
        ScenarioData.Param row = Tov_Data.Instance.GetScenarioData((report.stage_tid - 1) / player.scenarioManager.StageCountInChapter, report.stage_tid - 1) ?? new();
        bool won = report.clear_status > 0;
        long experience = player.exp + (won ? row.uexp : 0);
        bool rises = experience >= Tov_Data.Instance.GetUserLevelData(player.level)?.totalexp;
        return new Tov_NetStageEnd.ResultInfo
        {
            char_lv = player.level + (rises ? 2 : 1),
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
