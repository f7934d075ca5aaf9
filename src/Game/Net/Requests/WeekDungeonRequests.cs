namespace Hollin.TovRPG;

// The rules for all requests and the names of their fields stand at Tov_NetRequest.

/// <summary>Asks for the day of the week, the tickets and the squad. The dungeons that are open on a day stand in the tables.</summary>
public class Tov_NetWeekDungeonInfo() : Tov_NetRequest<Tov_NetWeekDungeonInfo.ResultInfo>("user/daily/dungeon")
{
    /// <summary><c>UserDailyDungeonEndTime</c> is the end of the day, when other dungeons open.</summary>
    public class ResultInfo { public UserDailyDungeonData? UserDailyDungeon; public string UserDailyDungeonEndTime; }

    public class UserDailyDungeonData
    {
        /// <summary>The day of the week, from 1 for Monday.</summary>
        public int today;

        /// <summary>When that day has begun.</summary>
        public string today_time;

        public int daily_dungeon_ticket;

        /// <summary>The squad, by the keys of its heroes; below 0 is an empty slot.</summary>
        public int slot_0, slot_1, slot_2, slot_3, slot_4;

        public string daily_dungeon_ticket_dt;
    }
}

/// <summary>
/// Starts a dungeon of today. <c>day</c> counts like <see cref="Tov_NetWeekDungeonInfo.UserDailyDungeonData.today"/>, <c>lv</c> is the difficulty, from 1,
/// and <c>country</c> the dungeon's element, from 0.
/// </summary>
public class Tov_NetWeekDungeonStart()
    : Tov_NetRequest<Tov_NetWeekDungeonStart.userData, Tov_NetWeekDungeonStart.ResultInfo>("user/daily/dungeon/start")
{
    public class userData { public int day, lv, country; }
    public class ResultInfo { public int time, day, lv, country; }
}

/// <summary>
/// Reports the end of a dungeon. The code is the <see cref="VictoryProof"/> of a won battle and 0 for a lost one; <c>result</c> is 1 for a victory.
/// </summary>
public class Tov_NetWeekDungeonEnd()
    : Tov_NetRequest<Tov_NetWeekDungeonEnd.userData, Tov_NetWeekDungeonEnd.ResultInfo>("user/daily/dungeon/end", OnFailure.Log | OnFailure.Report)
{
    public class userData { public int code, day, lv, country, result; public Mission[] mission; }

    public class ResultInfo
    {
        /// <summary>The tickets that are left.</summary>
        public int daily_dungeon_ticket;

        public int character_lv;

        /// <summary>Guild coins that were earned. The dungeons give none.</summary>
        public int guild_point;

        /// <summary>All experience of the player since the first level.</summary>
        public int character_lv_exp;

        public Mission[] mission;
        public string daily_dungeon_ticket_dt;
    }
}
