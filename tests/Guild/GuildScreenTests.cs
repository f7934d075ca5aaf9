using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Guilds;

/// <summary>The guild's screens by touch, against the real server.</summary>
public sealed class GuildScreenTests
{
    private const string ToHub = """
        tap world
        wait guild
        gone toWorld
        tap guild
        wait hallDoor
        gone busy
        """;

    /// <summary>Waits until the next page is there and nothing is asked for any more.</summary>
    private const string Settle = """
        sleep 0.6
        gone toWorld
        gone busy
        """;

    /// <summary>What a day's visit to a guild of the first level pays.</summary>
    private const int DailyCoins = 22;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    /// <summary>Goes from the lobby through one of the doors in the guild's hub.</summary>
    internal static string Enter(string door) => $"""
        {ToHub}
        tap {door}
        {Settle}
        """;

    [Fact]
    public async Task Founding_needs_a_good_name_and_the_gold_and_daily_coins_become_points()
    {
        // A guild costs 30,000 gold.
        await using GameRun game = GameRun.Grown(7, static call => call.SetAmount(Tov_Property.GoldCoin, 29_999));
        game.Play($"""
            {Enter("hallDoor")}
            tap found
            tap foundIt
            wait "Give your guild a name first."
            """);
        Found("Moonlits");
        game.Play("""
            wait "That name is too long."
            tap ok
            """);
        Found("Moon it");
        game.Play("""
            wait "Letters and numbers only, please."
            tap ok
            """);
        Found("Moonlit");
        game.Play("wait \"Not enough gold.\"");

        game.Change(static call => call.Give(Tov_Property.GoldCoin, 1));
        Player.gold++;
        Found("Lantern");
        game.Play("""
            tap ok
            wait "Another guild has that name."
            tap ok
            """);
        Found("Moonlit");
        game.Play($"""
            tap ok
            wait manage
            {Settle}
            tap ok
            expect memberCount 1/30
            expect progress 0/3,000
            """);
        Assert.Equal(0, Player.gold);

        game.Play($"""
            tap back
            {Settle}
            expect dailyCoins +{DailyCoins}
            tap collect
            wait collected
            tap hallDoor
            {Settle}
            expect progress {DailyCoins}/3,000
            """);
        game.Play("""
            tap manage
            tap leaveGuild
            tap ok
            wait noBanner
            """);
        Assert.False(Player.guildManager.isGuild);
        game.AssertMatchesServer();

        void Found(string name)
        {
            game.Stage.Find<Tov_GuildCreatePage>()!.inputName.Value = name;
            game.Play("tap foundIt");
        }
    }

    [Fact]
    public async Task An_application_is_answered_in_the_lobby()
    {
        await using GameRun game = GameRun.Grown();
        game.Play($"""
            {Enter("hallDoor")}
            tap searchName
            # A part of the name "Curtain" is enough.
            type urtai
            tap search
            {Settle}
            tap closedGuild
            wait ok
            tap ok
            wait "Request sent. Fingers crossed!"
            key back
            clock +10m
            """);
        game.Play($"""
            sleep 0.5
            tap back
            {Settle}
            tap home
            wait "You're in the guild!"
            """);
        Assert.Equal("Curtain", Player.guildManager.guildInfo.guildName);
    }

    [Fact]
    public async Task Somebody_who_has_only_looked_is_invited_and_joins_by_accepting()
    {
        await using GameRun game = GameRun.Grown();
        game.Play($"""
            {ToHub}
            clock +30m
            tap home
            wait invitation
            tap ok
            wait prize
            """);
        Assert.True(Player.guildManager.isGuild);
    }

    [Fact]
    public async Task Asking_to_join_a_guild_whose_invitation_was_declined_joins_it()
    {
        await using GameRun game = GameRun.Grown(7, static call =>
        {
            var hall = GuildHall.Of(call);
            hall.Invite(call.UserKey, hall.guilds.Find(static guild => guild.name == "Curtain")!, call);
        });
        game.Play($"""
            {ToHub}
            tap home
            wait invitation
            tap cancel
            {Settle}
            """);
        Assert.False(Player.guildManager.isGuild);
        game.Play($"""
            {Enter("hallDoor")}
            tap searchName
            type Curtain
            tap search
            {Settle}
            tap closedGuild
            wait ok
            tap ok
            wait prize
            wait manage
            """);
    }

    [Fact]
    public async Task The_contests_gauges_drain_from_what_was_seen_last()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {Enter("hallDoor")}
            wait clash
            """);
        Tov_BattleGuild before = Player.guildManager.battleManager.battleInfo.enemyGuild;
        int toHalfHealth = before.shield + (before.hp / 2);
        game.Change(call => GuildHall.GuildOf(call)!.Require(call.UserKey).AddRaid(toHalfHealth * Tov_RaidManager.ScorePerPoint));
        game.Reload();
        game.Play($"""
            {ToHub}
            tap hallDoor
            wait contestNews
            """);
        ContestSide theirs = game.Stage.Find<Tov_GuildBattlePresentUI>()!.theirs;
        Assert.Equal((1, before.ShieldLeft, 0), (theirs.healthEff.Fill, theirs.shieldEff.Fill, theirs.shield.Fill));
        Assert.Equal(0.5f, theirs.health.Fill, 0.01f);

        // In the middle of the flourish the shield has lost a part of what it will lose.
        game.Play("""
            sleep 1.2
            gone clash 0.01
            """);
        Assert.InRange(theirs.shieldEff.Fill, 0.1f, 0.9f);
        game.Play("""
            wait clash
            wait "We're ahead!"
            """);
        Assert.Equal((theirs.health.Fill, 0), (theirs.healthEff.Fill, theirs.shieldEff.Fill));
    }

    [Fact]
    public async Task Midnight_renews_the_open_hub()
    {
        // The week's raids end on Sunday, and the player has a share in their reward.
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild().Require(call.UserKey).AddRaid(10_000));
        game.Play($"""
            clock 2027-01-10 23:58
            {ToHub}
            {Settle}
            tap collect
            wait collected
            {Settle}
            clock +5m
            wait closeSeason
            """);
        Assert.True(game.Stage.Find<Tov_GuildWorld>()!.isReward);
    }

    [Fact]
    public async Task A_notice_that_is_still_being_typed_is_saved_on_leaving()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.LeadGuild().noticeKey = "");
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap manage
            tap editNotice
            type Raids at dawn!
            """);
        Tov_MainUI.Instance.BackToLobby();
        game.Play(Settle);
        game.Change(static call => Assert.Equal("Raids at dawn!", GuildHall.GuildOf(call)!.notice));
    }

    [Fact]
    public async Task All_goods_arrive_as_the_server_holds_them_and_one_buff_bars_the_others()
    {
        await using GameRun game = GameRun.Grown(7, static call =>
        {
            call.JoinGuild().points = 1_000_000;
            call.SetAmount(Tov_Property.GuildPoint, 3000);
        });
        int elixir = Player.Amount(Tov_Property.Upgrade_1);
        game.Play($"""
            {Enter("shopDoor")}
            tap goods1/item/buy
            wait "Your tickets are already full."
            """);
        foreach (int goods in (int[])[2, 2, 2, 3, 4, 5, 6, 7, 8, 9])
        {
            game.Play($"""
                tap goods{goods}/item/buy
                tap ok
                {Settle}
                """);
        }

        game.Play("""
            tap goods2/item/buy
            wait "You've bought all you can for now."
            tap buffTab
            tap goods1/buff/buy
            tap ok
            wait buffActive
            tap goods2/buff/buy
            wait "Only one guild buff can be active at a time."
            """);

        // The sum of the ten prices in the shop's table, and the price of the buff.
        const int PriceOfGoods = 1640, PriceOfBuff = 120;
        Assert.Equal((elixir + 1200, 3000 - PriceOfGoods - PriceOfBuff), (Player.Amount(Tov_Property.Upgrade_1), Player.guildManager.guildCoin));
        Assert.Equal([true, false, false, false], Player.guildManager.guildBuff);
        game.AssertMatchesServer();
        game.Play("""
            clock +24h
            gone buffActive
            tap itemTab
            tap goods2/item/buy
            wait ok
            """);
    }

    [Fact]
    public async Task A_stage_promises_the_gold_that_it_pays_with_the_guilds_buff()
    {
        await using GameRun game = GameRun.Grown(7, static call =>
            GuildHall.Of(call).StartBuff(call.JoinGuild(), GuildShop.MoreGold, call.UserKey, call));
        game.Play("""
            tap world
            wait setOff
            gone toWorld
            tap setOff
            gone toWorld
            tap stage0
            wait start
            """);
        int stage = game.Stage.Find<Tov_Popup_ScenarioSlot>()!.stage;
        int gold = Tov_Data.Instance.GetScenarioData(stage / Tov_Data.StagesInChapter, stage)!.gold;
        game.Play($"""
            expect news/gold {gold * 1.2:N0}
            tap aboutGold
            wait "thanks to your guild's buff"
            """);
    }

    [Fact]
    public async Task The_contest_shows_another_match_and_back_to_the_own_and_turns_its_fields()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap contest
            wait leader
            tap match
            gone leader
            tap match
            wait leader
            tap previousField
            wait "There are no more groups."
            tap nextField
            expect fieldNumber 2
            """);

        // The own match says who is ahead in the list of its field, too.
        Tov_GuildBattleManager contest = Player.guildManager.battleManager;
        Tov_GuildBattleInfo page = game.Stage.Find<Tov_GuildBattleInfo>()!;
        string turn = contest.battleInfo.battleField < 2 ? "previousField" : "nextField";
        while (page.curbattleFieldSelect != contest.battleInfo.battleField)
        {
            game.Play($"""
                tap {turn}
                gone busy
                """);
        }

        game.Play("""
            tap match
            tap match
            wait leader
            """);
        foreach (Tov_GuildBattleVersus match in contest.battleRank)
        {
            page.OnSelectMatch(match);
            Assert.Equal(match.ourGuild.guildKey == Player.guildManager.guildInfo.guildId, page.ribbon.Node.IsActive);
        }

        game.Play("""
            key back
            wait manage
            """);
    }

    [Fact]
    public async Task Back_follows_the_pages_and_the_seasons_end_leads_to_its_reward_once()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild().Require(call.UserKey).AddRaid(10_000));
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap manage
            gone handOver
            gone requests
            tap back
            {Settle}
            tap ranking
            {Settle}
            tap toRaid
            {Settle}
            tap back
            wait hallDoor
            {Settle}
            """);
        game.Play($"""
            tap raidDoor
            {Settle}
            clock +7d
            wait "The season is over and we're adding up the scores."
            wait closeSeason
            {Settle}
            tap ok
            tap closeResult
            tap closeSeason
            """);
        game.Play($"""
            tap back
            tap guild
            {Settle}
            gone closeSeason 0.1
            """);
    }

    [Fact]
    public async Task The_ranking_turns_its_pages_and_opens_a_guild_without_an_offer_to_join()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap ranking
            {Settle}
            tap rankPages
            tap "21–30"
            wait "There are no guilds on this page."
            gone ownGuild
            """);
        game.Play($"""
            {Settle}
            tap rankPages
            tap "11–20"
            wait ownGuild
            {Settle}
            """);
        Tov_GuildRankingItem first = game.Stage.Find<Tov_GuildRankingPage>()!.listItems.Cells<Tov_GuildRankingItem>().First();
        Assert.Equal("11", first.rank.Value);
        game.Play($"""
            tap "{first.guildName.Value}"
            wait member
            gone ok 0.1
            """);
    }

    [Fact]
    public async Task A_member_who_has_just_left_is_reported_and_the_list_is_loaded_again()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.LeadGuild());
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap manage
            """);
        game.Change(static call => GuildHall.GuildOf(call)!.members.RemoveAll(static member => member.IsResident()));
        game.Play("""
            tap remove
            tap ok
            wait "That player has already left the guild."
            expect headCount 1/30
            """);
    }
}
