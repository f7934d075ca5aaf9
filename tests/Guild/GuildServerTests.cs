/*
 * Sends guild requests to a test server as one or two players, and compares result codes, answers
 * and stored state. xUnit makes a new instance for each test case, so the constructor gives each
 * case its own server and two players, and Dispose ends that server. Ask sends a message for a
 * player and gives its Result and Answer, whereas Touch runs a function on the server's state, to
 * prepare a situation or to read it directly. Found and FoundWithGuest make the usual guild, and
 * Raid starts a raid and builds the report that the test then sends.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.Guilds;

/// <summary>Guilds, their shop and their raid on the server alone.</summary>
public sealed class GuildServerTests : IDisposable
{
    /// <summary>The gold that each of the two players has at first.</summary>
    private const int Gold = 100_000;

    private readonly TestServer server = new(withContent: true);
    private readonly int master;
    private readonly int guest;

    public GuildServerTests()
    {
        master = Join("7", "Cinder");
        guest = Join("8", "Sorrel");
    }

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_guild_is_founded_for_gold_and_under_a_name_that_nobody_has()
    {
        // The first name is that of a guild of residents.
        Assert.Null(Info(master).guild);
        string taken = server.Touch(master, static call => GuildHall.UpToDate(call).guilds[0].name);
        var make = new Tov_NetGuildMake { data = { name = taken, open = 0 } };
        Assert.Equal(GuildErrorCode.NameTaken, server.Ask(make, master).Result);
        make.data.name = "Moonlit";
        UserGuildData guild = server.Ask(make, master).Answer.guild!;
        Assert.Equal((master, 1), (guild.master_user_key, guild.member_cnt));
        // The name now belongs to the player's own guild, yet the refusal is about the membership.
        // So a player who has a guild is refused before the name counts.
        Assert.Equal(Tov_NetErrorCode.ALREADY_GUILD_MEMBER, server.Ask(make, master).Result);
        // Three requests were sent, but the cost is taken once. Neither refusal may cost gold.
        Assert.Equal(Gold - Tov_GuildManager.GuildMakeCost, server.Load(master).User!.money_count);
    }

    [Fact]
    public void A_guest_waits_until_the_master_accepts()
    {
        int guild = Found();
        // Success here means that the application was received. The guild takes members by
        // request, so the guest still has no guild on the next line.
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildJoin { data = { guild_key = guild } }, guest).Result);
        Assert.Null(Info(guest).guild);
        Assert.Equal(guest, Assert.Single(server.Ask(new Tov_NetGuildMemberWait(), master).Answer.standby_list).user_key);
        var accept = new Tov_NetGuildAccept { data = { target_user_key = guest } };
        // The guest tries to accept their own application. As somebody without a guild they get
        // OUT_OF_GUILD, and the application must survive this for the master to accept it next.
        Assert.Equal(Tov_NetErrorCode.OUT_OF_GUILD, server.Ask(accept, guest).Result);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(accept, master).Result);
        Assert.Equal((int)GuildMessage.Joined, Assert.Single(server.Ask(new Tov_NetGuildInviteMessage(), guest).Answer.Msg).msg_type);
    }

    [Fact]
    public void An_ordinary_member_can_neither_write_the_notice_nor_send_others_away()
    {
        FoundWithGuest();
        var notice = new Tov_NetGuildNotice { data = { msg = "mine" } };
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, server.Ask(notice, guest).Result);
        // This has to come before the master's kick below, after which the guest would no longer
        // be a member and would be refused for another reason.
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, server.Ask(new Tov_NetGuildKick { data = { target_user_key = master } }, guest).Result);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(notice, master).Result);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildKick { data = { target_user_key = guest } }, master).Result);
    }

    [Fact]
    public void Nobody_is_invited_to_a_full_guild()
    {
        server.Touch(master, static call =>
        {
            Guild guild = call.LeadGuild();
            IEnumerable<Resident> others = Town.UpToDate(call).residents.Where(resident => guild.Find(resident.key) == null);
            // The number of free places is worked out before AddRange adds anybody, so the guild
            // ends up with exactly MostMembers, provided that the town has enough residents
            // outside it. The master's invitation must then fail for lack of room.
            guild.members.AddRange(others.Take(Guild.MostMembers - guild.members.Count).Select(static resident => new GuildMember { key = resident.key }));
        });
        Assert.Equal(GuildErrorCode.Full, server.Ask(new Tov_NetGuildInvite { data = { invite_key = guest } }, master).Result);
    }

    [Fact]
    public void A_master_can_leave_once_another_member_has_the_guild()
    {
        int guild = FoundWithGuest();
        Assert.Equal(Tov_NetErrorCode.DO_NOT_WITHDRAW_GUILD, server.Ask(new Tov_NetGuildWithdraw(), master).Result);
        // Giving somebody the grade of master also takes it from the one who gives it, otherwise
        // the second withdrawal would be refused like the first.
        var handOver = new Tov_NetGuildMemberGrade { data = { target_user_key = guest, grade = GuildGrade.Master } };
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(handOver, master).Result);

        // The former master has to wait before joining a guild again.
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetGuildWithdraw(), master).Result);
        Assert.Equal(GuildErrorCode.MustWait, server.Ask(new Tov_NetGuildJoin { data = { guild_key = guild } }, master).Result);
        // The guest asks, because the former master is no longer a member. The log runs from the
        // oldest event to the newest, and the refused attempts leave no line in it.
        Assert.Equal(
            [GuildNews.Founded, GuildNews.Joined, GuildNews.NewMaster, GuildNews.Left],
            server.Ask(new Tov_NetGuildNoticeList(), guest).Answer.log_list.Select(static line => (GuildNews)line.type));
    }

    [Fact]
    public void Residents_apply_to_a_players_guild_within_two_days()
    {
        Found();
        server.Now += TimeSpan.FromDays(2);
        // Found makes a guild that takes members by request, so applicants stay in this list. The
        // guest hasn't applied, so whoever waits here is a resident.
        Assert.NotEmpty(server.Ask(new Tov_NetGuildMemberWait(), master).Answer.standby_list);
    }

    [Fact]
    public void The_days_coins_come_once_and_bring_the_guild_as_many_points()
    {
        const int DailyCoins = 22;
        Found();
        Tov_NetGuildRewardDaily.ResultInfo coins = server.Ask(new Tov_NetGuildRewardDaily(), master).Answer;
        // Both numbers are the same because a new player starts without guild coins: 0 + 22 = 22.
        Assert.Equal((DailyCoins, DailyCoins), (coins.add_money, coins.now_money));
        Assert.Equal(0, server.Ask(new Tov_NetGuildRewardDaily(), master).Answer.add_money);
        // The second request mustn't add points either, or there would be more than 22 here.
        Assert.Equal(DailyCoins, Info(master).guild!.exp);
    }

    [Fact]
    public void Coins_buy_what_the_guilds_level_allows()
    {
        // A purchase brings 400 elixir for 40 coins. The fourth of a day is refused.
        const int Elixir = 2, MaterialPouch = 4;
        Found();
        // The player has no guild coins yet, so this purchase fails for want of money and mustn't
        // count towards the day's limit. The counts below still start at 1.
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, Buy(Elixir).Result);
        server.Touch(master, static call => call.SetAmount(Tov_Property.GuildPoint, 400));
        // The answers count the purchases of the day, and a refused one leaves the count at 0.
        // After three purchases 400 - 3 * 40 = 280 coins are left, so the fourth is refused for
        // the limit and not for the price.
        Assert.Equal([1, 2, 3, 0], Enumerable.Range(0, 4).Select(_ => Buy(Elixir).Answer.limit_cnt));
        Assert.Equal(GuildErrorCode.LevelTooLow, Buy(MaterialPouch).Result);
        Tov_UserGame.ResultInfo state = server.Load(master);
        const int ElixirAtFirst = 100;
        // 100 + 3 * 400 = 1300, so the refused purchases have brought nothing.
        Assert.Equal(
            ElixirAtFirst + (3 * 400),
            state.UserItem.Single(static item => item.item_key == (int)Tov_Property.Upgrade_1).item_count);
        Assert.Equal(400 - (3 * 40), state.User!.guild_money);

        (int Result, Tov_NetGuildShopPurchaseItem.ResultInfo Answer) Buy(int place) =>
            server.Ask(new Tov_NetGuildShopPurchaseItem { data = { tid = place } }, master);
    }

    [Fact]
    public void A_buff_lasts_for_a_day_and_there_is_only_one()
    {
        const int FirstBuff = 1;
        Found();
        server.Touch(master, static call => call.SetAmount(Tov_Property.GuildPoint, 400));
        var buy = new Tov_NetGuildShopPurchaseBuff { data = { tid = FirstBuff } };
        // The test server's clock starts at noon on 1 May 2026 and moves only when a test moves
        // it, which is why the end can be compared to the second.
        Assert.Equal("2026-05-02 12:00:00", server.Ask(buy, master).Answer.end_dt);
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, server.Ask(buy, master).Result);
        Assert.Equal(FirstBuff, server.Load(master).UserCharacter!.guild_buff_tid);
    }

    [Fact]
    public void Nobody_raids_without_a_squad()
    {
        // The guest has heroes, but no squad for the raid.
        server.Touch(guest, static call => call.JoinGuild());
        Assert.Equal(Tov_NetErrorCode.NOT_POSSIBLE, server.Ask(new Tov_NetGuildRaidStart(), guest).Result);
    }

    [Fact]
    public void A_raid_pays_by_its_score()
    {
        int raider = server.JoinGrown(7, static call => call.JoinGuild());
        // The claimed score is far beyond any squad's reach, so what the answer holds is the
        // server's own limit for this squad.
        Tov_NetGuildRaidEnd end = Raid(raider, int.MaxValue);
        Tov_NetGuildRaidEnd.ResultInfo raid = server.Ask(end, raider).Answer;

        // The server believes no more than what the squad can have reached.
        Assert.InRange(raid.score, 1000, 1_000_000);
        Assert.Equal(2, raid.ticket);
        Assert.Equal(((int)Tov_Property.GuildPoint, (int)Tov_Property.Upgrade_1), (raid.reward_type1, raid.reward_type2));

        // The same report once more changes nothing.
        Assert.Equal(raid.score, server.Ask(end, raider).Answer.score);
        // If the repeated report had been added, the score of the season would be twice as high
        // here.
        Assert.Equal(raid.score, server.Ask(new Tov_NetGuildRaidInfo(), raider).Answer.my_score);

        // A raid of 100 points pays the second step: 14 guild coins and 200 elixir.
        Tov_NetGuildRaidEnd.ResultInfo small = server.Ask(Raid(raider, 100 * Tov_RaidManager.ScorePerPoint), raider).Answer;
        // The second raid is worse than the first, so the best score stays that of the first.
        Assert.Equal((14, 200, raid.score), (small.reward_cnt1, small.reward_cnt2, small.best_score));
    }

    [Fact]
    public void A_season_of_raids_pays_once()
    {
        int raider = server.JoinGrown(7, static call => call.JoinGuild());
        int points = 0;
        foreach (int score in (int[])[int.MaxValue, 100 * Tov_RaidManager.ScorePerPoint])
        {
            // Each score is rounded down to whole points before it is added, whereas the season's
            // total is divided only once, below. Both ways agree because the second score is a
            // whole number of points and leaves no remainder.
            points += server.Ask(Raid(raider, score), raider).Answer.score / Tov_RaidManager.ScorePerPoint;
        }

        // The lobby's load finds that the week is over. A refusal after it must not bring the old week back.
        server.Now += TimeSpan.FromDays(7);
        server.Load(raider);
        Assert.Equal(Tov_NetErrorCode.ALREADY_GUILD_MEMBER, server.Ask(new Tov_NetGuildJoin { data = { guild_key = 1 } }, raider).Result);
        Tov_NetGuildInfo.ResultInfo info = Info(raider);
        // The reward is based on the sum of both raids, not on the better one.
        Assert.Equal((1, points), (info.reward, info.raid_season_reward!.score / Tov_RaidManager.ScorePerPoint));
        Assert.Equal(0, server.Ask(new Tov_NetGuildRaidInfo(), raider).Answer.my_score);
        server.Ask(new Tov_NetGuildSeasonReward(), raider);
        Assert.Equal(0, Info(raider).reward);
        // The reward comes as a letter. Exactly one may be there, although the load, the refused
        // request and two looks at the guild have all come after the end of the week.
        Assert.Single(server.Touch(raider, static (Mailbox mail, Call _) => mail.letters), static letter => letter.title == "letter_raid");
    }

    /// <param name="isLeft">Whether the player leaves the raid and is back on its page before the program ends. Otherwise it ends during the raid.</param>
    /// <param name="tickets">How many of the three tickets of the day there are at the next login.</param>
    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 2)]
    public void A_raid_that_the_program_broke_off_gives_its_ticket_back_but_not_one_that_was_left(bool isLeft, int tickets)
    {
        int raider = server.JoinGrown(7, static call => call.JoinGuild());
        server.Ask(new Tov_NetGuildRaidStart(), raider);

        // If the answer was lost, the player presses again, and doesn't pay again.
        server.Ask(new Tov_NetGuildRaidStart(), raider);
        Assert.Equal(2, Left());
        if (isLeft)
        {
            // Asking for the raid's page while a raid is open tells the server that the player has
            // left it, so the ticket is spent for good.
            server.Ask(new Tov_NetGuildRaidInfo(), raider);
        }

        // The login finds the account by its name. If a raid is still open, its ticket comes back,
        // so 2 becomes 3. If the raid was left before, 2 stays 2.
        server.Ask(new Tov_NetUserCheck(setinfo: false) { data = new() { zp_key = GrownAccount.UsualName } });
        Assert.Equal(tickets, Left());
        // The login must also have closed the old raid. If it were still open, this start would
        // count as a repeated press and cost no ticket.
        server.Ask(new Tov_NetGuildRaidStart(), raider);
        Assert.Equal(tickets - 1, Left());

        int Left() => server.Touch(raider, static (RaidTickets tickets, Call call) => tickets.Left(call));
    }

    private int Join(string member, string nickname)
    {
        int key = server.Join(member, nickname);
        server.Touch(key, static (CampaignBook campaign, Call call) =>
        {
            // With so many stages the campaign has unlocked guilds.
            campaign.stars.AddRange(Enumerable.Repeat(3, 20));
            // SetAmount replaces the amount instead of adding to it, so a test can reckon from
            // exactly this sum.
            call.SetAmount(Tov_Property.GoldCoin, Gold);
        });
        return key;
    }

    /// <summary>Lets the master found a guild that accepts its members one by one, and gives its key.</summary>
    private int Found()
    {
        var make = new Tov_NetGuildMake { data = { name = "Moonlit", open = GuildJoining.ByRequest } };
        return server.Ask(make, master).Answer.guild!.guild_key;
    }

    /// <summary>The same with the guest as the second member.</summary>
    private int FoundWithGuest()
    {
        int guild = Found();
        server.Ask(new Tov_NetGuildJoin { data = { guild_key = guild } }, guest);
        // The order matters: the master can accept only somebody who has already applied.
        server.Ask(new Tov_NetGuildAccept { data = { target_user_key = guest } }, master);
        return guild;
    }

    /// <summary>Fights a raid, and gives its report, which is still to be sent.</summary>
    private Tov_NetGuildRaidEnd Raid(int player, int score)
    {
        // The start uses up a ticket, and its answer holds the time that goes into the proof. A
        // report therefore belongs to the raid that was started here.
        int time = server.Ask(new Tov_NetGuildRaidStart(), player).Answer.time;
        server.Now += TimeSpan.FromMinutes(3);
        // The proof is made from the player's level, the number of heroes and the start time. It
        // is reckoned from the server's state, so neither level nor heroes may change before the
        // report is sent.
        int proof = server.Touch(player, (HeroBook heroes, Call call) => VictoryProof.Of(call.Get<PlayerProgress>().level, heroes.list.Count, time));
        return new() { data = { score = score, code = proof } };
    }

    private Tov_NetGuildInfo.ResultInfo Info(int player) => server.Ask(new Tov_NetGuildInfo(), player).Answer;
}
