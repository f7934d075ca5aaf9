namespace Hollin.TovRPG;

/// <summary>Asks for the four towers of the elements.</summary>
public class Tov_NetTopList() : Tov_NetRequest<Tov_NetTopList.ResultInfo>("user/five_top/list")
{
    /// <summary>An element's own field is 1 in the weeks in which its tower can be entered, and the field with "open" when the player has unlocked it.</summary>
    public class ResultInfo { public int fire, light, water, dark, open_fire, open_water, open_dark, open_light; }
}

/// <summary>Asks how far the player is in a tower. Towers are named by their number minus 1, so the normal one is -1.</summary>
public class Tov_NetTopInfo() : Tov_NetRequest<Tov_NetTopInfo.userData, Tov_NetTopInfo.ResultInfo>("user/five_top/info")
{
    public class userData { public int type; }
    public class ResultInfo { public int ticket, floor_tid, type, open; }
}

/// <summary>Asks who has come how high in a tower.</summary>
public class Tov_NetTopRanking() : Tov_NetRequest<Tov_NetTopRanking.userData, Tov_NetTopRanking.ResultInfo>("user/five_top/ranking")
{
    public class userData { public int type; }
    public class ResultInfo { public int my_floor_tid, my_rank; public string my_time; public TopRankingData[] rank_list; }
    public class TopRankingData { public string guild_name, nickname; public int floor_tid, rank, user_key; public string clear_date; }
}

/// <summary>Starts a fight in a tower. With <c>cash</c> 1 it may be paid with gems. The answer has the gems that it cost and the battle's start.</summary>
public class Tov_NetTopGameStart() : Tov_NetRequest<Tov_NetTopGameStart.userData, Tov_NetTopGameStart.ResultInfo>("user/five_top/start")
{
    public class userData { public int type, cash; }
    public class ResultInfo { public int now_money, time, sub_money; }
}

/// <summary>Reports the end of a fight in a tower. The code is the check value of a won battle and 0 for a lost one.</summary>
public class Tov_NetTopGameEnd() : Tov_NetRequest<Tov_NetTopGameEnd.userData, Tov_NetTopGameEnd.ResultInfo>("user/five_top/end")
{
    public class userData { public int code, type, star; public Mission[] mission; }
    public class ResultInfo { public int result, floor_tid; public RewardData[] reward_list; public Mission[] mission; }
}
