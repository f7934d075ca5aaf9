namespace Hollin.TovRPG;

// In all these requests "type" is the tower: -1 the first one, which admits every hero, and 0 to 3 those of fire, light, water and dark.
// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks which of the element towers can be played.</summary>
public class Tov_NetTopList() : Tov_NetRequest<Tov_NetTopList.ResultInfo>("user/five_top/list")
{
    public class ResultInfo
    {
        /// <summary>Whether the tower of each element stands open this week. Fire and water take turns with light and dark.</summary>
        public int fire, light, water, dark;

        /// <summary>Whether the player has climbed high enough in the first tower to enter each of them.</summary>
        public int open_fire, open_water, open_dark, open_light;
    }
}

/// <summary>Asks how far the player is in a tower.</summary>
public class Tov_NetTopInfo() : Tov_NetRequest<Tov_NetTopInfo.userData, Tov_NetTopInfo.ResultInfo>("user/five_top/info")
{
    public class userData { public int type; }

    /// <summary>The plays that are left today, the highest floor cleared, the tower, and whether the player has unlocked it.</summary>
    public class ResultInfo { public int ticket, floor_tid, type, open; }
}

/// <summary>Asks for the ranking of a tower.</summary>
public class Tov_NetTopRanking() : Tov_NetRequest<Tov_NetTopRanking.userData, Tov_NetTopRanking.ResultInfo>("user/five_top/ranking")
{
    public class userData { public int type; }
    public class ResultInfo { public int my_floor_tid, my_rank; public string my_time; public TopRankingData[] rank_list; }
    public class TopRankingData { public string guild_name, nickname; public int floor_tid, rank, user_key; public string clear_date; }
}

/// <summary>
/// Starts a fight for the next floor, with one of the day's plays. When none is left, <c>cash</c> 1 pays with gems, but only in the first tower.
/// </summary>
public class Tov_NetTopGameStart() : Tov_NetRequest<Tov_NetTopGameStart.userData, Tov_NetTopGameStart.ResultInfo>("user/five_top/start")
{
    public class userData { public int type, cash; }

    /// <summary>The gems that are left, when the battle has begun, and the gems that it took.</summary>
    public class ResultInfo { public int now_money, time, sub_money; }
}

/// <summary>
/// Reports the end of a fight in a tower. The code is the <see cref="VictoryProof"/> of a won battle and 0 for a lost one; stars above 0 are a victory.
/// </summary>
public class Tov_NetTopGameEnd() : Tov_NetRequest<Tov_NetTopGameEnd.userData, Tov_NetTopGameEnd.ResultInfo>("user/five_top/end")
{
    public class userData { public int code, type, star; public Mission[] mission; }

    /// <summary>Whether the floor was cleared, the highest floor cleared now, and what was earned.</summary>
    public class ResultInfo { public int result, floor_tid; public RewardData[] reward_list; public Mission[] mission; }
}
