/*
 * Shows, starts and settles the battles of the weekday dungeons. DungeonInfo reports the day, the
 * tickets and the squad. DungeonStart checks the day, the player's progress and the tickets, then
 * begins a battle that carries its place as a number. DungeonEnd matches the report to that
 * number, and for a victory takes the tickets and gives the rewards. Both rely on
 * WeekDungeon.Require to refuse combinations that the tables don't have.
 */
namespace Hollin.TovRPG.Server;

[Stored("dungeon tickets")]
internal sealed class DungeonTickets() : ModeTickets(most: 6, every: TimeSpan.FromHours(4));

/// <summary>The rules of the weekday dungeons. Each day of the week has its own, in five difficulties, which count from 1 as in requests.</summary>
internal static class WeekDungeon
{
    public const string Start = "user/daily/dungeon/start";

    /// <summary>The day of the week from 1, which is Monday.</summary>
    public static int DayNumber(Call call) => Tov_WeekDungeonManager.DayOf(call.Today);

    /// <summary>
    /// Requests count difficulties from 1 and the manager from 0, so difficulty 3 asks for
    /// TicketPrice(2).
    /// </summary>
    public static int Price(int difficulty) => Tov_WeekDungeonManager.TicketPrice(difficulty - 1);

    /// <summary>The dungeon of a day and an element. Elements count from 0 here. The request is refused if there is none.</summary>
    public static WeekDungeonInfo.Param Require(int day, int difficulty, int element, Call call)
    {
        // The table counts elements from 1.
        WeekDungeonInfo.Param? dungeon = call.Data.GetWeekDungeonData(day)?.dungeonId
            .Select(call.Data.GetWeekDungeonInfoData)
            .FirstOrDefault(row => row?.nation == element + 1);
        // The range check matters to callers, which use difficulty - 1 as an index. Whether the
        // day is today's isn't checked here; DungeonStart does that itself.
        return dungeon != null && difficulty is >= 1 and <= Tov_WeekDungeonManager.Difficulties
            ? dungeon
            : throw Refusal.NotPossible($"dungeon {element}/{difficulty} is not open on day {day}");
    }

    /// <summary>The number by which a battle remembers its dungeon: a digit each for day, difficulty and element.</summary>
    public static int Place(int day, int difficulty, int element) => (((day * 10) + difficulty) * 10) + element;
}

[Endpoint("user/daily/dungeon")]
internal sealed class DungeonInfo : Handler<NoData, Tov_NetWeekDungeonInfo.ResultInfo>
{
    protected override Tov_NetWeekDungeonInfo.ResultInfo Answer(NoData body, Call call)
    {
        DungeonTickets tickets = call.Get<DungeonTickets>();
        int[] squad = call.Get<SquadBook>().Of(SquadNumber.WeekDungeon);
        return new()
        {
            UserDailyDungeon = new()
            {
                today = WeekDungeon.DayNumber(call),
                today_time = Wire.WriteTime(call.Today),
                daily_dungeon_ticket = tickets.Left(call),
                daily_dungeon_ticket_dt = Wire.WriteTime(tickets.NextAt(call)),
                slot_0 = squad[0],
                slot_1 = squad[1],
                slot_2 = squad[2],
                slot_3 = squad[3],
                slot_4 = squad[4],
            },
            UserDailyDungeonEndTime = Wire.WriteTime(call.Today.AddDays(1)),
        };
    }
}

/// <summary>Starts a battle in one of today's dungeons. Its tickets are only taken after a victory.</summary>
[Endpoint(WeekDungeon.Start)]
internal sealed class DungeonStart : Handler<Tov_NetWeekDungeonStart.userData, Tov_NetWeekDungeonStart.ResultInfo>
{
    protected override Tov_NetWeekDungeonStart.ResultInfo Answer(Tov_NetWeekDungeonStart.userData body, Call call)
    {
        // Comes first, so that the price below is only asked for a difficulty within range. The
        // row it returns isn't needed here.
        WeekDungeon.Require(body.day, difficulty: body.lv, element: body.country, call);
        if (body.day != WeekDungeon.DayNumber(call) || call.Get<CampaignBook>().Won < UnlockStage.WeekDungeon)
        {
            throw Refusal.NotPossible($"the dungeons of day {body.day} are closed");
        }

        // Only compares: the tickets stay until DungeonEnd takes the same price.
        if (call.Get<DungeonTickets>().Left(call) < WeekDungeon.Price(body.lv))
        {
            throw new Refusal(Tov_NetErrorCode.NOT_ENOUGH_TICKET);
        }

        // Day 3, difficulty 2 and element 4 give ((3 * 10) + 2) * 10 + 4 = 324. DungeonEnd works
        // the number out again from its own request, so both must use Place.
        Battle battle = Battle.Begin(WeekDungeon.Start, WeekDungeon.Place(body.day, difficulty: body.lv, element: body.country), SquadNumber.WeekDungeon, call);
        call.Count(MissionEvent.DungeonFought);
        return new() { time = battle.time, day = body.day, lv = body.lv, country = body.country };
    }
}

[Endpoint("user/daily/dungeon/end")]
internal sealed class DungeonEnd() : BattleReport<Tov_NetWeekDungeonEnd.userData, Tov_NetWeekDungeonEnd.ResultInfo>(WeekDungeon.Start)
{
    /// <summary>
    /// A report for another day, difficulty or element than the one begun gives a different number
    /// and doesn't match.
    /// </summary>
    protected override bool IsAbout(Battle battle, Tov_NetWeekDungeonEnd.userData body) =>
        battle.place == WeekDungeon.Place(body.day, difficulty: body.lv, element: body.country);

    /// <summary>
    /// The day isn't compared with today's, so a battle begun before the date changes can still be
    /// settled under its own day.
    /// </summary>
    protected override Tov_NetWeekDungeonEnd.ResultInfo Take(Tov_NetWeekDungeonEnd.userData body, Battle battle, Call call)
    {
        DungeonTickets tickets = call.Get<DungeonTickets>();
        // Needed after a defeat too, since the map's name below comes from the dungeon and the
        // index.
        WeekDungeonInfo.Param dungeon = WeekDungeon.Require(body.day, difficulty: body.lv, element: body.country, call);
        int index = body.lv - 1; // tables and maps count difficulties from 0
        bool isWon = body.result > 0;
        if (isWon)
        {
            // Stands before the tickets and rewards, so that a refusal thrown by it comes before
            // either is touched.
            battle.CheckVictory(body.code, call);
            tickets.Take(WeekDungeon.Price(body.lv), call);
            // Can't be null, as Require has already found a dungeon through this same row.
            WeekDungeonData.Param day = call.Data.GetWeekDungeonData(body.day)!;
            // A victory pays twice, from the dungeon's row and from the day's bonus, both at the
            // same index: difficulty 3 gives reward[2] and bonus[2].
            Rewards.Give((Tov_Property)dungeon.reward[index], dungeon.rewardCount[index], call);
            Rewards.Give((Tov_Property)day.bonus[index], day.bonusCount[index], call);
            call.Count(MissionEvent.DungeonWon);
        }

        var field = new StageField(Tov_WeekDungeonManager.MapName(dungeon.id, index), call);
        // Stands outside the victory branch, so beaten heroes and bosses count towards missions
        // even when the battle was lost.
        call.Count(MissionEvent.HeroBeaten, field.HeroesBeaten(body.mission, call));
        call.Count(MissionEvent.BossBeaten, field.BossesBeaten(body.mission, call));
        // Read after the rewards and counts, so the answer shows the level, tickets and missions
        // as this request leaves them.
        PlayerProgress progress = call.Get<PlayerProgress>();
        return new()
        {
            daily_dungeon_ticket = tickets.Left(call),
            daily_dungeon_ticket_dt = Wire.WriteTime(tickets.NextAt(call)),
            character_lv = progress.ShownLevel,
            character_lv_exp = (int)progress.exp,
            mission = MissionBook.UpToDate(call).CountsOf(body.mission, call),
        };
    }
}
