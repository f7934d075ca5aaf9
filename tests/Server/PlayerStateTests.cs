/*
 * Checks what the server holds for one player: the starting state, squads, letters, tickets,
 * levels and items, and also which classes may be stored at all. xUnit builds a new instance for
 * each test, so each one has its own folder, server and player. Tests change state either by a
 * request through Ask or directly through Touch, then read it back with State or another request.
 * Time passes only where a test moves server.Now, and Restart shows what outlives the running
 * program.
 */
using System.Reflection;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>What the server keeps of a player, by the small tables of <see cref="TestServer"/>. Each hero has 200 battle points there.</summary>
public sealed class PlayerStateTests : IDisposable
{
    /// <summary>
    /// Belongs to this instance alone. The server gets it at construction, so that a restart can
    /// find again what was stored before.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly TestServer server;
    private readonly int player;

    public PlayerStateTests()
    {
        server = new TestServer(folder);
        player = server.Join("7", "Cinder");
    }

    /// <summary>
    /// Loads anew at each use, so a test that compares several values of one moment keeps the
    /// result in a variable. Loading is also the way into the lobby and can itself change
    /// something, such as sending a letter.
    /// </summary>
    private Tov_UserGame.ResultInfo State => server.Load(player);

    public void Dispose()
    {
        // The server goes first, so that it is finished with the folder before the folder is
        // deleted.
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_new_player_has_heroes_in_a_squad_and_all_that_a_battle_needs()
    {
        Tov_UserGame.ResultInfo state = State;
        Tov_UserGame.UserData user = state.User!;
        // Anonymous objects are equal when their properties agree in name, type, order and value,
        // so one assertion compares all five numbers and a failure shows them together.
        Assert.Equal(
            new { money_count = 3000, cash_count = 300, ticket_count = 31, ticket_max_count = 31, tutorial = (int)TutorialType.End },
            new { user.money_count, user.cash_count, user.ticket_count, user.ticket_max_count, user.tutorial });
        Assert.Equal([1001, 3001, 2005, 2017], state.UserGeneral.Select(static hero => hero.general_key));
        Assert.All(state.UserGeneral, static hero => Assert.Equal((1, 1, 200), (hero.user_general_lv, hero.is_slot, hero.battle_point)));

        // The campaign has three squads. Those of the other modes are numbered from the arena's to the guild war's. All but the first are empty.
        IEnumerable<int> otherModes = Enumerable.Range(SquadNumber.Arena, SquadNumber.GuildWar - SquadNumber.Arena + 1);
        Assert.Equal(
            [SquadNumber.Campaign1, SquadNumber.Campaign2, SquadNumber.Campaign3, .. otherModes],
            state.UserGeneralSlot.Select(static squad => squad.group_no));
        Assert.Equal(4 * 200, state.UserGeneralSlot[0].battle_point);
        // In a squad, -1 marks a place where no hero stands.
        Assert.All(state.UserGeneralSlot[1..], static squad => Assert.Equal(-1, squad.slot_1));
    }

    [Fact]
    public void A_squad_is_checked_and_is_still_there_after_a_restart()
    {
        // Places 2 and 4 stay unset, so only two heroes count towards the battle points: 2 * 200 =
        // 400.
        var setup = new Tov_NetSlotSetup { data = { group_no = SquadNumber.Arena, slot_1 = 2, slot_3 = 1 } };
        (int result, Tov_NetSlotSetup.ResultInfo answer) = server.Ask(setup, player);
        Assert.Equal((Tov_NetErrorCode.SUCCESS, 2 * 200), (result, answer.battle_point));

        // No hero stands in it twice, and none who isn't there.
        setup.data.slot_2 = 2;
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, server.Ask(setup, player).Result);
        setup.data.slot_2 = 99;
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, server.Ask(setup, player).Result);

        server.Restart();
        Tov_UserGame.ResultInfo state = State;
        UserGeneralSlotData squad = state.UserGeneralSlot.Single(static squad => squad.group_no == SquadNumber.Arena);
        // The two refused requests must have left the accepted squad alone, so place 2 is still
        // empty.
        Assert.Equal((2, -1, 1), (squad.slot_1, squad.slot_2, squad.slot_3));
        // The mark follows from the arena squad and is listed by hero, not by place: heroes 1 and
        // 2 stand in it, 3 and 4 don't.
        Assert.Equal([1, 1, 0, 0], state.UserGeneral.Select(static hero => hero.is_pvp_slot));
    }

    [Fact]
    public void The_reward_of_a_mission_of_yesterday_is_not_lost_when_the_program_ends_before_the_mailbox_was_opened()
    {
        // With no letter at the start, the one found at the end can only come from the mission.
        Assert.Empty(Letters());
        server.Touch(player, static call => call.Count(MissionEvent.StageWon, 2));
        server.Now += TimeSpan.FromDays(1);

        // The way into the lobby sends the letter, and the missions notice that it is another day.
        server.Load(player);
        server.Ask(new Tov_NetMissionList(), player);
        server.Restart();
        // The mailbox is opened only now, after the restart, so the letter must have been stored
        // without the player's asking for it.
        Assert.Equal([(Tov_Property.Gem, 10)], Letters());

        (Tov_Property, int)[] Letters() => Array.ConvertAll(
            server.Ask(new Tov_NetMailboxList(), player).Answer.UserMailBox,
            static letter => ((Tov_Property)letter.item_key_01, letter.item_count_01));
    }

    [Fact]
    public void Two_records_with_one_name_are_refused()
    {
        var refusal = Assert.Throws<InvalidOperationException>(static () => StoredRecord.ByName([typeof(Town), typeof(Bag), typeof(Bag)]));
        Assert.Contains(nameof(Bag), refusal.Message, StringComparison.Ordinal);

        // A class that isn't stored doesn't count.
        Type notStored = typeof(Call);
        Assert.Equal(2, StoredRecord.ByName([typeof(Town), typeof(Bag), notStored]).Count);
    }

    [Fact]
    public void A_record_has_no_private_field_since_that_would_be_forgotten_with_each_restart()
    {
        // NonPublic also finds the hidden field behind an automatic property, so a record has to
        // keep its values in public fields.
        IEnumerable<Type> records = StoredRecord.ByName(typeof(StoredRecord).Assembly.GetTypes()).Values;
        Assert.Empty(records.SelectMany(static record => record.GetFields(BindingFlags.Instance | BindingFlags.NonPublic)));
    }

    [Theory]
    [InlineData(Tov_UserInfo.English, false)]
    [InlineData(Tov_UserInfo.Korean, true)]
    public void The_first_residents_have_names_in_the_players_language(int language, bool isHangul)
    {
        string[] names = server.Touch(player, (PlayerProgress progress, Call call) =>
        {
            progress.language = language;
            return Array.ConvertAll([.. Town.UpToDate(call).residents], static resident => resident.name);
        });
        // '가' is the first Hangul syllable in Unicode, and Latin letters lie far below it. The
        // comparison binds tighter than !=, so the condition picks out names in the wrong script:
        // for Korean, a name with 'A' first gives false != true and fails the test.
        Assert.DoesNotContain(names, name => name[0] >= '가' != isHangul);
    }

    [Fact]
    public void A_ticket_comes_back_every_three_minutes_until_there_are_31_again()
    {
        TakeTickets(10);
        server.Now += TimeSpan.FromMinutes(7);
        // Taking 10 of 31 leaves 21. Seven minutes hold two whole spans of three, with one minute
        // over.
        Assert.Equal(21 + 2, TicketsLeft());

        // The minute that was left over counts for the next one.
        server.Now += TimeSpan.FromMinutes(2);
        Assert.Equal(21 + 3, TicketsLeft());
        // At this pace 400 days would bring 192,000 tickets, so the limit has to hold for long
        // absences too.
        server.Now += TimeSpan.FromDays(400);
        Assert.Equal(31, TicketsLeft());
    }

    [Fact]
    public void Tickets_that_were_given_may_be_more_than_come_back()
    {
        server.Touch(player, static call => Rewards.Give(Tov_Property.Ticket, 5, call));
        server.Now += TimeSpan.FromHours(1);
        // An hour would bring 20 tickets, but above the limit none are added, and the surplus
        // isn't cut down to 31 either.
        Assert.Equal(31 + 5, TicketsLeft());
    }

    [Fact]
    public void A_clock_that_was_set_back_does_not_keep_tickets_from_coming()
    {
        Assert.Equal(31, TicketsLeft());
        server.Now -= TimeSpan.FromDays(1);
        TakeTickets(10);
        server.Now += TimeSpan.FromMinutes(3);
        // If the wait were still measured from the later time before the clock went back, this
        // ticket would be a day late.
        Assert.Equal(21 + 1, TicketsLeft());
    }

    [Fact]
    public void A_new_level_pays_gems_and_airship_points()
    {
        // 150 points are enough for two levels, each of which brings 30 gems and 5 airship points.
        server.Touch(player, static (PlayerProgress progress, Call call) => progress.Learn(150, call));
        Tov_UserGame.ResultInfo state = State;
        // The experience is a running total that levels don't use up, so it stays at 150. The
        // ticket limit grows by one with each level, from 31 to 33.
        Assert.Equal(
            new { lv = 3, lv_exp = 150L, cash_count = 300 + (2 * 30), ticket_max_count = 33 },
            new { state.UserCharacter!.lv, state.UserCharacter.lv_exp, state.User!.cash_count, state.User.ticket_max_count });
        UserItemData points = Assert.Single(state.UserItem);
        Assert.Equal((AirshipRules.Points, 2 * 5), ((Tov_Property)points.item_key, points.item_count));
    }

    [Fact]
    public void Flasks_and_boxes_of_materials_open_by_themselves()
    {
        server.Touch(player, static call =>
        {
            Rewards.Give(Tov_Property.Upgrade_3, 2, call);
            Rewards.Give(Tov_Property.RandomMaterialBox, 4, call);
        });

        // Each flask (Upgrade_3) holds 60 drops of elixir (Upgrade_1). Chance decides which materials a box holds, but not that they are five.
        Assert.Equal(
            [Tov_Property.Upgrade_1, Tov_Property.Equip_Material_1, Tov_Property.Equip_Material_2],
            State.UserItem.Select(static item => (Tov_Property)item.item_key));
        int[] counts = [.. State.UserItem.Select(static item => item.item_count)];
        // The split between the two materials varies, so only their sum is fixed: four boxes of
        // five make 20.
        Assert.Equal((2 * 60, 4 * 5), (counts[0], counts[1] + counts[2]));
    }

    private int TicketsLeft() => server.Ask(new Tov_NetTicketCheck(), player).Answer.ticket_count;

    /// <summary>
    /// Takes them straight from the record, without a battle that would have to be begun and paid
    /// for.
    /// </summary>
    private void TakeTickets(int count) => server.Touch(player, (Tickets tickets, Call call) => tickets.Take(count, call));
}
