using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>The modes of play besides the campaign, for a player who has unlocked them. It is a Friday.</summary>
public sealed class ModeTests : IDisposable
{
    /// <summary>The campaign's stages that are won, which opens every mode of play.</summary>
    private const int WonStages = 40;

    /// <summary>Two of the towers, as requests number them.</summary>
    private const int PaperTower = -1, FireTower = 0;

    /// <summary>The day on which a dungeon is played and its difficulty, as requests number them.</summary>
    private const int Friday = 5, DungeonLevel = 3;

    /// <summary>Any stage of the campaign that is open.</summary>
    private const int AnyOpenStage = 8;

    private const string Member = "7";

    private readonly TestServer server = new(withContent: true);
    private readonly int player;

    public ModeTests()
    {
        player = server.Join(Member, "Cinder");
        server.Touch(player, static (CampaignBook campaign, Call call) =>
        {
            campaign.stars.AddRange(Enumerable.Repeat(3, WonStages));
            call.Get<Bag>().Add(Tov_Property.GoldCoin, 97_000);
        });
        foreach (int squad in new[] { SquadNumber.WeekDungeon, SquadNumber.GuildRaid, SquadNumber.Tower })
        {
            server.Ask(new Tov_NetSlotSetup { data = { group_no = squad, slot_1 = 1, slot_2 = 2, slot_3 = 3, slot_4 = 4 } }, player);
        }
    }

    private Tov_UserGame.ResultInfo State => server.Load(player);

    public void Dispose() => server.Dispose();

    [Fact]
    public void On_a_Friday_only_the_dungeons_of_fire_and_water_are_open()
    {
        Assert.Equal(Tov_NetErrorCode.SUCCESS, StartDungeon(Tov_Element.FIRE).Result);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, StartDungeon(Tov_Element.WATER).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, StartDungeon(Tov_Element.LIGHT).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, StartDungeon(Tov_Element.WATER, day: Friday - 1).Result);
    }

    [Fact]
    public void A_dungeon_takes_its_two_tickets_only_for_a_victory()
    {
        // The player has six tickets, and a defeat costs nothing.
        int time = StartDungeon(Tov_Element.WATER).Answer.time;
        Assert.Equal(6, EndDungeon(won: false, time).Answer.daily_dungeon_ticket);

        // Nobody wins at once.
        time = StartDungeon(Tov_Element.WATER).Answer.time;
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, EndDungeon(won: true, time).Result);
        server.Now += TimeSpan.FromMinutes(1);
        Assert.Equal(6 - 2, EndDungeon(won: true, time).Answer.daily_dungeon_ticket);

        // Nor does a victory that is reported twice cost more.
        Assert.Equal(6 - 2, EndDungeon(won: true, time).Answer.daily_dungeon_ticket);
    }

    [Fact]
    public void A_dungeon_brings_the_stones_of_its_element_and_the_gift_of_the_day()
    {
        Dictionary<int, int> before = State.UserItem.ToDictionary(static item => item.item_key, static item => item.item_count);
        int time = StartDungeon(Tov_Element.WATER).Answer.time;
        server.Now += TimeSpan.FromMinutes(1);
        EndDungeon(won: true, time);

        // On its third level the dungeon of water brings twelve stones, and a Friday adds three scraps.
        Assert.Equal(
            [(Tov_Property.Promotion_3, 12), (Tov_Property.Equip_Material_0, 3)],
            State.UserItem.Where(item => !before.ContainsKey(item.item_key)).Select(static item => ((Tov_Property)item.item_key, item.item_count)));
    }

    [Fact]
    public void The_tower_of_fire_is_locked_until_the_paper_tower_has_been_climbed() =>
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, StartTower(FireTower).Result);

    [Fact]
    public void A_tower_is_climbed_twice_a_day_and_then_for_gems()
    {
        for (int floor = 1; floor <= 2; floor++)
        {
            const int RewardsOfAFloor = 3;
            Tov_NetTopGameEnd.ResultInfo end = ClimbPaperTower();
            Assert.Equal((floor, RewardsOfAFloor), (end.floor_tid, end.reward_list.Length));
        }

        Assert.Equal(Tov_NetErrorCode.NOT_ENOUGH_TICKET, StartTower(PaperTower).Result);

        // The price stands in the row of the floor.
        int price = server.Touch(player, static call => call.Data.GetTopInfoData(Tov_TopManager.NormalTower, floor: 3)!.gem);
        Assert.Equal(price, StartTower(PaperTower, paysGems: true).Answer.sub_money);
    }

    [Fact]
    public void A_cleared_floor_counts_in_the_ranking_of_its_tower()
    {
        ClimbPaperTower();
        Tov_NetTopRanking.ResultInfo ranking = server.Ask(new Tov_NetTopRanking { data = { type = PaperTower } }, player).Answer;
        Assert.Equal((1, 1), (ranking.my_floor_tid, State.LastNomalTopFloor));
        Assert.Equal(ranking.rank_list.OrderByDescending(static row => row.floor_tid), ranking.rank_list);
    }

    /// <summary>Battles, by what the player pays for them.</summary>
    public enum Paid
    {
        StageForTickets,
        TowerForADailyClimb,
        TowerForGems,
    }

    [Theory]
    [InlineData(Paid.StageForTickets)]
    [InlineData(Paid.TowerForADailyClimb)]
    [InlineData(Paid.TowerForGems)]
    public void A_battle_that_the_program_broke_off_gives_its_price_back_once(Paid kind)
    {
        if (kind == Paid.TowerForGems)
        {
            // Gems pay only when the day's climbs are used up.
            server.Touch(player, static (TowerBook towers, Call call) => towers.plays.Add(towers.PlaysLeft(tower: 0, call), call));
        }

        Purse before = Owned();
        Start();
        Purse begun = Owned();
        Assert.NotEqual(before, begun);

        // A clock that is set back meanwhile makes no difference.
        server.Now -= TimeSpan.FromHours(1);

        // A client that missed the answer asks again, and doesn't pay again.
        Start();
        Assert.Equal(begun, Owned());

        // A newcomer is greeted in one line. Whoever got something back reads that first, even if the first login never came to the lobby.
        LogIn();
        LogIn();
        Assert.Equal((before, 2), (Owned(), NoticeLines()));
        LogIn();
        Assert.Equal((before, 1), (Owned(), NoticeLines()));

        void Start() => Assert.Equal(Tov_NetErrorCode.SUCCESS, kind == Paid.StageForTickets ? StartStage() : StartTower(PaperTower, paysGems: true).Result);

        int NoticeLines() => server.Ask(new Tov_NetNotice(), player).Answer.notice.Count(static notice => notice.msg_type == NoticeData.Line);
    }

    [Fact]
    public void A_battle_that_was_reported_gives_nothing_back()
    {
        StartStage();
        Purse paid = Owned();
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetStageEnd { data = { stage_tid = AnyOpenStage, slot = 1 } }, player).Result);
        LogIn();
        Assert.Equal(paid, Owned());
    }

    private int StartStage() => server.Ask(new Tov_NetStageStart { data = { stage_tid = AnyOpenStage, slot = 1 } }, player).Result;

    private (int Result, Tov_NetWeekDungeonStart.ResultInfo Answer) StartDungeon(Tov_Element element, int day = Friday) =>
        server.Ask(new Tov_NetWeekDungeonStart { data = { day = day, lv = DungeonLevel, country = (int)element } }, player);

    /// <summary>Reports the fight in Friday's dungeon of water.</summary>
    private (int Result, Tov_NetWeekDungeonEnd.ResultInfo Answer) EndDungeon(bool won, int time)
    {
        var report = new Tov_NetWeekDungeonEnd { data = { day = Friday, lv = DungeonLevel, country = (int)Tov_Element.WATER } };
        if (won)
        {
            (report.data.result, report.data.code) = (1, Code(time));
        }

        return server.Ask(report, player);
    }

    private (int Result, Tov_NetTopGameStart.ResultInfo Answer) StartTower(int tower, bool paysGems = false) =>
        server.Ask(new Tov_NetTopGameStart { data = { type = tower, cash = paysGems ? 1 : 0 } }, player);

    /// <summary>Wins on the next floor of the paper tower.</summary>
    private Tov_NetTopGameEnd.ResultInfo ClimbPaperTower()
    {
        int time = StartTower(PaperTower).Answer.time;
        server.Now += TimeSpan.FromMinutes(1);
        return server.Ask(new Tov_NetTopGameEnd { data = { type = PaperTower, star = 1, code = Code(time) } }, player).Answer;
    }

    private void LogIn() => server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = Member } });

    private Purse Owned() => server.Touch(player, static (Tickets tickets, Call call) =>
        new Purse(tickets.count, call.Get<Bag>()[Tov_Property.Gem], call.Get<TowerBook>().PlaysLeft(tower: 0, call)));

    /// <summary>The value by which the server checks a victory.</summary>
    /// <param name="time">What the answer to the fight's start called its time.</param>
    private int Code(int time) => VictoryProof.Of(State.UserCharacter!.lv - 1, State.UserGeneral.Length, time);

    /// <summary>What a player can pay for these battles with.</summary>
    private sealed record Purse(int Tickets, int Gems, int Climbs);
}
