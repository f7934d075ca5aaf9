using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>What a player gets without a battle: missions, attendance, letters.</summary>
public sealed class LobbyTests : IDisposable
{
    /// <summary>The first mission of the day, which wants two stages to be won.</summary>
    private const int WinStages = 1;

    private readonly TestServer server = new();
    private readonly int player;

    public LobbyTests() => player = server.Join("7", "Cinder");

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_daily_mission_pays_once_and_begins_anew_the_next_day()
    {
        Do(MissionEvent.StageWon, 1);
        Assert.Equal((1, false), Mission());
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, ClaimDaily(WinStages));
        Do(MissionEvent.StageWon, 1);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, ClaimDaily(WinStages));
        Assert.Equal(Tov_NetErrorCode.MISSION_FINISHED, ClaimDaily(WinStages));
        Assert.Equal((2, true), Mission());
        Assert.Equal([(Tov_Property.Gem, 10)], Letters().Select(static letter => ((Tov_Property)letter.item_key_01, letter.item_count_01)));

        // It was noon, so now the next day begins.
        server.Now += TimeSpan.FromHours(12);
        Assert.Equal((0, false), Mission());

        (int Count, bool IsPaid) Mission()
        {
            Tov_NetMissionList.UserMissionData row = server.Ask(new Tov_NetMissionList(), player).Answer.UserMissionByDaily[WinStages - 1];
            return (row.count, row.reward > 0);
        }
    }

    [Fact]
    public void The_server_counts_daily_missions_itself_whatever_the_client_says()
    {
        Do(MissionEvent.StageWon, 1);
        var count = new Tov_NetMissionClear { data = { type = MissionBook.DailyList, idx = WinStages, count = 100 } };
        Assert.Equal(1, server.Ask(count, player).Answer.count);
    }

    [Fact]
    public void Daily_missions_end_at_midnight_and_weekly_ones_on_Monday()
    {
        server.Now = new DateTime(2026, 5, 1, 12, 0, 0);
        Assert.Equal(DayOfWeek.Friday, server.Now.DayOfWeek);
        Tov_NetMissionList.ResultInfo missions = server.Ask(new Tov_NetMissionList(), player).Answer;
        Assert.Equal(("2026-05-02 00:00:00", "2026-05-04 00:00:00"), (missions.UserMissionEndtimeByDaily, missions.UserMissionEndtimeByWeekly));
    }

    [Fact]
    public void The_last_daily_mission_wants_five_others_whose_rewards_come_by_letter_if_nobody_collects_them()
    {
        const int FinishOthers = 8;
        MissionEvent[] others =
        [
            MissionEvent.StageWon, MissionEvent.HeartSent, MissionEvent.HeroLevelGained, MissionEvent.HeroDrawn, MissionEvent.ExpeditionHome,
        ];
        foreach (MissionEvent other in others)
        {
            Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, ClaimDaily(FinishOthers));
            Do(other, 2);
        }

        Assert.Equal(Tov_NetErrorCode.SUCCESS, ClaimDaily(FinishOthers));
        Assert.Single(Letters());

        // The letters are written when the player looks at the missions of the new day.
        server.Now += TimeSpan.FromDays(1);
        server.Ask(new Tov_NetMissionList(), player);
        Assert.Equal(1 + others.Length, Letters().Length);
    }

    [Fact]
    public void The_guide_leads_from_one_mission_to_the_next()
    {
        // The first mission wants two stages to be won, and the second one ten skills to be cast.
        Assert.Equal(Tov_NetErrorCode.DO_NOT_REWARD, Claim(1).Result);
        Do(MissionEvent.SkillCast, 4);
        server.Touch(player, static (CampaignBook campaign, Call _) => campaign.stars.AddRange([3, 3]));
        Assert.Equal(2, Claim(1).Answer.idx);

        // What was done before the second one came up counts for it.
        Assert.Equal(4, server.Load(player).UserMissionGuideContinue!.count);
        Assert.Equal(Tov_NetErrorCode.ALREADY_REWARD, Claim(1).Result);

        // The server believes what the client says about skills, but counts no more than the mission wants.
        Assert.Equal(10, server.Ask(new Tov_NetGuideMissionClear { data = { idx = 2, count = 9999 } }, player).Answer.count);
        Assert.Equal(-1, Claim(2).Answer.idx);
        Tov_NetMissionList.UserMissionData last = server.Load(player).UserMissionGuideContinue!;
        Assert.Equal((2, 1), (last.idx, last.reward));

        (int Result, Tov_NetGuideMissionReward.ResultInfo Answer) Claim(int id) =>
            server.Ask(new Tov_NetGuideMissionReward { data = { idx = id } }, player);
    }

    [Fact]
    public void A_card_of_attendance_is_stamped_once_a_day_and_begins_anew_when_it_is_full()
    {
        // The card of the small tables has two days.
        Assert.Equal((0, 1), Card());
        Stamp(Tov_NetErrorCode.SUCCESS);
        Stamp(Tov_NetErrorCode.ALREADY_REWARD);
        Assert.Equal((1, 1), Card());
        server.Now += TimeSpan.FromDays(3);
        Assert.Equal((1, 2), Card());
        Stamp(Tov_NetErrorCode.SUCCESS);
        Assert.Equal((2, 2), Card());
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal((0, 1), Card());
        Assert.Equal([Tov_Property.Upgrade_1, Tov_Property.GoldCoin], Letters().Select(static letter => (Tov_Property)letter.item_key_01));
    }

    [Fact]
    public void A_visit_for_which_an_unstamped_card_has_no_room_counts_on_the_next_one()
    {
        // The player comes on three days, and stamps the card of two days only on the last of them.
        Assert.Equal((0, 1), Card());
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal((0, 2), Card());
        server.Now += TimeSpan.FromDays(1);
        Stamp(Tov_NetErrorCode.SUCCESS);
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal((0, 2), Card());
    }

    [Fact]
    public void The_festival_ends_for_good_after_four_weeks()
    {
        Assert.NotEmpty(Missions());
        server.Now += TimeSpan.FromDays(28);
        Assert.Empty(Missions());
        server.Now -= TimeSpan.FromDays(7);
        Assert.Empty(Missions());

        Tov_NetEventMissionList.EventMissionData[] Missions() => server.Ask(new Tov_NetEventMissionList(), player).Answer.EventMission;
    }

    [Fact]
    public void A_step_of_the_festival_pays_once()
    {
        // The festival of the small tables has a single step, which takes ten lanterns and ten won stages.
        server.Touch(player, static (Festival festival, Call call) =>
        {
            festival.lanterns = festival.stagesWon = 9;
            festival.Win(found: 1, call);
        });
        AssertPaysOnce(new Tov_NetEventMissionReward { data = { reward_no = 1 } });
        AssertPaysOnce(new Tov_NetEventMissionGetReward { data = { lv = 1 } });
        Assert.Equal([Tov_Property.Upgrade_1, Tov_Property.Gem], Letters().Select(static letter => (Tov_Property)letter.item_key_01));

        void AssertPaysOnce<TBody, TAnswer>(Tov_NetRequest<TBody, TAnswer> claim)
            where TBody : class, new()
            where TAnswer : class, new()
        {
            Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(claim, player).Result);
            Assert.Equal(Tov_NetErrorCode.ALREADY_REWARD, server.Ask(claim, player).Result);
        }
    }

    [Fact]
    public void What_was_earned_in_an_event_and_not_collected_comes_by_letter_once()
    {
        server.Touch(player, static (Festival festival, Call call) =>
        {
            festival.lanterns = festival.stagesWon = 10;
            call.Get<CampaignBook>().stars = [3, 3, 3, 3];
        });
        Assert.Empty(Letters());

        // The newcomers' stars count for two weeks. Those that are won later make no further step.
        server.Now += TimeSpan.FromDays(14);
        (Tov_Property, int) stars = (Tov_Property.Gem, 30);
        Assert.Equal([stars], Gifts());
        server.Touch(player, static (CampaignBook campaign, Call _) => campaign.stars.AddRange([3, 3, 3, 3, 3]));

        // The festival runs for four weeks.
        server.Now += TimeSpan.FromDays(14);
        (Tov_Property, int)[] all = [stars, (Tov_Property.Upgrade_1, 200), (Tov_Property.Gem, 5)];
        Assert.Equal(all, Gifts());
        Assert.Equal(all, Gifts());

        IEnumerable<(Tov_Property, int)> Gifts() => Letters().Select(static letter => ((Tov_Property)letter.item_key_01, letter.item_count_01));
    }

    [Fact]
    public void A_flask_in_a_letter_is_taken_once_and_arrives_as_its_drops()
    {
        // Each flask (Upgrade_3) holds 60 drops of elixir (Upgrade_1).
        Send(Tov_Property.Upgrade_3, 2);
        Tov_NetMailboxList.UserMailBoxData letter = Assert.Single(Letters());
        Tov_NetMailReceive.ItemData elixir = Take(letter).Answer.item!;
        Assert.Equal((Tov_Property.Upgrade_1, 2 * 60), ((Tov_Property)elixir.item_key_01, elixir.item_count_01));
        Assert.Equal(Tov_NetErrorCode.ALREADY_REWARD, Take(letter).Result);
    }

    [Fact]
    public void Tickets_stay_in_their_letter_while_the_player_has_all_there_can_be()
    {
        Send(Tov_Property.Ticket, 20);
        Tov_NetMailboxList.UserMailBoxData letter = Assert.Single(Letters());
        Assert.Equal(0, Take(letter).Answer.item!.item_count_01);
        Assert.Equal(letter.idx, Assert.Single(Letters()).idx);
    }

    [Fact]
    public void Taking_all_letters_leaves_boxes_and_tickets_for_which_there_is_no_room()
    {
        Send(Tov_Property.Ticket, 20);
        Send(Tov_Property.HeroCoupon_1, 1);
        Send(Tov_Property.Gem, 50);
        var takeAll = new Tov_NetMailReceiveAll { data = { mail_type = (int)MailKind.Goods } };
        Tov_NetMailReceive.ItemData taken = Assert.Single(server.Ask(takeAll, player).Answer.item);

        // The answer tells the new total. A new player has 300 gems.
        Assert.Equal((Tov_Property.Gem, 300 + 50), ((Tov_Property)taken.item_key_01, taken.item_count_01));
        Assert.Equal(Tov_NetErrorCode.EXIST_NOT_DATA, server.Ask(takeAll, player).Result);

        // What is left is the tickets, and the hero's box, which must be opened by itself.
        Assert.Equal(
            [(Tov_Property.Ticket, 0), (Tov_Property.HeroCoupon_1, 1)],
            Letters().Select(static letter => ((Tov_Property)letter.item_key_01, letter.mail_unity)));
    }

    [Fact]
    public void A_box_with_a_hero_opens_once_there_is_room()
    {
        // The player has four heroes.
        Send(Tov_Property.HeroCoupon_1, 1);
        Tov_NetMailboxList.UserMailBoxData letter = Assert.Single(Letters());
        server.Touch(player, static (HeroBook heroes, Call _) => heroes.room = 4);
        Assert.Equal(Tov_NetErrorCode.ALREADY_MAX_INVENTORY, Open().Result);
        server.Touch(player, static (HeroBook heroes, Call _) => heroes.room = 5);
        Assert.Equal(5, Assert.Single(Open().Answer.UserGeneral).user_general_idx);
        Assert.Equal(Tov_NetErrorCode.ALREADY_REWARD, Open().Result);

        (int Result, Tov_NetMailReceiveGotcha.ResultInfo Answer) Open() =>
            server.Ask(new Tov_NetMailReceiveGotcha { data = { idx = letter.idx, mail_type = letter.mail_type } }, player);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_letter_waits_for_14_days_on_which_the_player_comes(bool isListedBeforeThePlayerLeaves)
    {
        Assert.Empty(Letters());
        server.Now += TimeSpan.FromMinutes(1);
        Send(Tov_Property.Gem, 50);
        if (isListedBeforeThePlayerLeaves)
        {
            Assert.Single(Letters());
        }

        // The absence doesn't count, but the day on which the letter came does.
        server.Now += TimeSpan.FromDays(30);
        for (int day = 1; day < 14; day++)
        {
            Assert.Single(Letters());
            server.Now += TimeSpan.FromDays(1);
        }

        Assert.Empty(Letters());
    }

    private (int Result, Tov_NetMailReceive.ResultInfo Answer) Take(Tov_NetMailboxList.UserMailBoxData letter) =>
        server.Ask(new Tov_NetMailReceive { data = { idx = letter.idx, mail_type = letter.mail_type, item_key = letter.item_key_01 } }, player);

    private Tov_NetMailboxList.UserMailBoxData[] Letters() => server.Ask(new Tov_NetMailboxList(), player).Answer.UserMailBox;

    /// <summary>The number of stamps on the month's card, and the day of the card that it is today.</summary>
    private (int Stamps, int Today) Card()
    {
        Tov_NetGameEventList.AttendanceData card = server.Ask(new Tov_NetGameEventList(), player).Answer.month!;
        return (card.count, card.today_cnt);
    }

    private void Stamp(int result) =>
        Assert.Equal(result, server.Ask(new Tov_NetAttendanceReward { data = { event_idx = Attendance.MonthCard } }, player).Result);

    /// <summary>Asks for the reward of a daily mission.</summary>
    private int ClaimDaily(int id) => server.Ask(new Tov_NetMissionReward { data = { type = MissionBook.DailyList, idx = id } }, player).Result;

    private void Do(MissionEvent happened, int times) =>
        server.Touch(player, call => call.Count(happened, times));

    private void Send(Tov_Property item, int count) =>
        server.Touch(player, (Mailbox mailbox, Call call) => mailbox.Send("letter_mission", item, count, call));
}
