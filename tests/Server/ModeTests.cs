using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>The modes of play besides the campaign, for a player who has unlocked them.</summary>
public sealed class ModeTests : IDisposable
{
    /// <summary>The campaign's stages that are won, which opens every mode of play.</summary>
    private const int Stages = 40;

    /// <summary>Two of the towers, as requests number them.</summary>
    private const int PaperTower = -1, FireTower = 0;

    private const string Member = "7";

    private readonly TestServer server = new(withContent: true);
    private readonly int player;

    public ModeTests()
    {
        player = server.Join(Member, "Cinder");
        server.Touch(player, static (CampaignBook campaign, Call call) =>
        {
            campaign.stars.AddRange(Enumerable.Repeat(3, Stages));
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
    public void A_dungeon_takes_its_tickets_only_for_a_victory()
    {
        // It is a Friday, the fifth day, when only the dungeons of fire and water are open.
        const int Level = 3;
        Tov_NetWeekDungeonInfo.ResultInfo info = server.Ask(new Tov_NetWeekDungeonInfo(), player).Answer;
        Assert.Equal((5, 6), (info.UserDailyDungeon!.today, info.UserDailyDungeon.daily_dungeon_ticket));
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Start(day: 5, Tov_Element.LIGHT).Result);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Start(day: 4, Tov_Element.WATER).Result);

        // A defeat costs nothing.
        int time = Start(day: 5, Tov_Element.WATER).Answer.time;
        Assert.Equal(6, End(won: false, time).Answer.daily_dungeon_ticket);

        // Nobody wins at once.
        time = Start(day: 5, Tov_Element.WATER).Answer.time;
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, End(won: true, time).Result);
        server.Now += TimeSpan.FromMinutes(1);

        // The victory costs two tickets, also when it is reported twice.
        Assert.Equal(4, End(won: true, time).Answer.daily_dungeon_ticket);
        Assert.Equal(4, End(won: true, time).Answer.daily_dungeon_ticket);

        // The elixir is that of every new player. The dungeon of water brings its stones, and a Friday a scrap for each step of the difficulty.
        Assert.Equal(
            [(Tov_Property.Upgrade_1, 100), (Tov_Property.Promotion_3, 12), (Tov_Property.Equip_Material_0, 3)],
            State.UserItem.Select(static item => ((Tov_Property)item.item_key, item.item_count)));

        (int Result, Tov_NetWeekDungeonStart.ResultInfo Answer) Start(int day, Tov_Element element) =>
            server.Ask(new Tov_NetWeekDungeonStart { data = { day = day, lv = Level, country = (int)element } }, player);

        (int Result, Tov_NetWeekDungeonEnd.ResultInfo Answer) End(bool won, int time)
        {
            var report = new Tov_NetWeekDungeonEnd { data = { day = 5, lv = Level, country = (int)Tov_Element.WATER } };
            if (won)
            {
                (report.data.result, report.data.code) = (1, Code(time));
            }

            return server.Ask(report, player);
        }
    }

    [Fact]
    public void A_tower_is_climbed_twice_a_day()
    {
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Start(FireTower).Result);
        for (int floor = 1; floor <= 2; floor++)
        {
            int time = Start(PaperTower).Answer.time;
            server.Now += TimeSpan.FromMinutes(1);
            var report = new Tov_NetTopGameEnd { data = { type = PaperTower, star = 1, code = Code(time) } };
            Tov_NetTopGameEnd.ResultInfo end = server.Ask(report, player).Answer;
            Assert.Equal((floor, 3), (end.floor_tid, end.reward_list.Length));
        }

        Assert.Equal(Tov_NetErrorCode.NOT_ENOUGH_TICKET, Start(PaperTower).Result);

        // A third fight costs the gems that stand in the floor's row.
        int price = server.Touch(player, static call => call.Data.GetTopInfoData(type: 0, floor: 3)!.gem);
        Assert.Equal(price, Start(PaperTower, paysGems: true).Answer.sub_money);
        Tov_NetTopRanking.ResultInfo ranking = server.Ask(new Tov_NetTopRanking { data = { type = PaperTower } }, player).Answer;
        Assert.Equal(2, ranking.my_floor_tid);
        Assert.Equal(ranking.rank_list.OrderByDescending(static row => row.floor_tid), ranking.rank_list);
        Assert.Equal(2, State.LastNomalTopFloor);

        (int Result, Tov_NetTopGameStart.ResultInfo Answer) Start(int tower, bool paysGems = false) =>
            server.Ask(new Tov_NetTopGameStart { data = { type = tower, cash = paysGems ? 1 : 0 } }, player);
    }

    [Fact]
    public void A_battle_that_the_program_broke_off_gives_its_price_back_once()
    {
        GivesBack(StartStage);
        GivesBack(() => Climb(cash: 0));

        // When the day's climbs are used up, gems pay.
        server.Touch(player, static (TowerBook towers, Call call) => towers.PlaysIn(tower: 0).Add(towers.PlaysLeft(tower: 0, call), call));
        GivesBack(() => Climb(cash: 1));

        // A battle that was reported gives nothing back.
        StartStage();
        Purse paid = Owned();
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetStageEnd { data = { stage_tid = 8, slot = 1 } }, player).Result);
        LogIn();
        Assert.Equal(paid, Owned());

        void StartStage() => server.Ask(new Tov_NetStageStart { data = { stage_tid = 8, slot = 1 } }, player);

        void Climb(int cash) => server.Ask(new Tov_NetTopGameStart { data = { type = PaperTower, cash = cash } }, player);

        void GivesBack(Action start)
        {
            Purse before = Owned();
            start();
            Purse begun = Owned();
            Assert.NotEqual(before, begun);

            // A client that missed the answer asks again, and doesn't pay again.
            start();
            Assert.Equal(begun, Owned());

            // A newcomer is greeted in one line. Whoever got something back reads that first.
            LogIn();
            Assert.Equal(before, Owned());
            Assert.Equal(2, NoticeLines());
            LogIn();
            Assert.Equal(before, Owned());
            Assert.Equal(1, NoticeLines());
        }

        void LogIn() => server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = Member } });

        int NoticeLines() => server.Ask(new Tov_NetNotice(), player).Answer.notice.Count(static notice => notice.msg_type == 1);

        Purse Owned() => server.Touch(player, static (Tickets tickets, Call call) =>
            new Purse(tickets.count, call.Get<Bag>()[Tov_Property.Gem], call.Get<TowerBook>().PlaysLeft(tower: 0, call), call.Get<RaidTickets>().Left(call)));
    }

    /// <summary>The value by which the server checks a victory.</summary>
    /// <param name="time">What the answer to the fight's start called its time.</param>
    private int Code(int time) => VictoryProof.Of(State.UserCharacter!.lv - 1, State.UserGeneral.Length, time);

    /// <summary>All with which a player can pay for a battle.</summary>
    private sealed record Purse(int Tickets, int Gems, int Climbs, int Raids);
}
