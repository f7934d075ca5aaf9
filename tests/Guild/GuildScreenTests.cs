using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Guilds;

/// <summary>The guild's screens by touch, against the real server.</summary>
public sealed class GuildScreenTests
{
    private const string ToHub = "tap world\nwait guild\ngone toWorld\ntap guild\nwait hallDoor\ngone busy";
    private const string Settle = "sleep 0.6\ngone toWorld\ngone busy";

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    internal static string Enter(string door) => $"{ToHub}\ntap {door}\n{Settle}";

    [Fact]
    public async Task Founding_needs_a_good_name_and_the_gold_and_daily_coins_become_points()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.SetAmount(Tov_Property.GoldCoin, 29_999));
        game.Play($"{Enter("hallDoor")}\ntap found\ntap foundIt\n{Says("ToastMessage_7")}");
        void Found(string name, string then)
        {
            game.Stage.Find<Tov_GuildCreatePage>()!.inputName.Value = name;
            game.Play($"tap foundIt\n{then}");
        }

        Found("Moonlits", $"{Says("value_popup_guildname_long")}\ntap ok");
        Found("Moon it", $"{Says("value_popup_nickname_special")}\ntap ok");
        Found("Moonlit", Says("NET_NOT_ENOUGH_GOLD"));
        game.Change(static call => call.Give(Tov_Property.GoldCoin, 1));
        Player.gold++;
        Found("Lantern", $"tap ok\n{Says("value_popup_guild_exist")}\ntap ok");
        Found("Moonlit", $"tap ok\nwait manage\n{Settle}\ntap ok\nexpect memberCount 1/30\nexpect progress 0/3,000");
        Assert.Equal(0, Player.gold);

        game.Play($"tap back\n{Settle}\nexpect dailyCoins +22\ntap collect\nexpect dailyCoins +0\ntap hallDoor\n{Settle}\nexpect progress 22/3,000");
        game.Play($"tap manage\ntap leaveGuild\ntap ok\nwait noBanner");
        Assert.False(Player.guildManager.isGuild);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task An_application_is_answered_in_the_lobby()
    {
        await using GameRun game = GameRun.Grown();
        game.Play($"{Enter("hallDoor")}\ntap searchName\ntype urtai\ntap search\n{Settle}\ntap closedGuild\nwait ok\ntap ok\n{Says("value_Guild_join_request")}\nkey back\nclock +10m");
        game.Play($"sleep 0.5\ntap back\n{Settle}\ntap home\n{Says("value_popup_Guild_joint")}");
        Assert.Equal("Curtain", Player.guildManager.guildInfo.guildName);
    }

    [Fact]
    public async Task Somebody_who_has_only_looked_is_invited_and_joins_by_accepting()
    {
        await using GameRun game = GameRun.Grown();
        game.Play($"{ToHub}\nclock +30m\ntap home\nwait invitation\ntap ok\nwait prize");
        Assert.True(Player.guildManager.isGuild);
    }

    [Fact]
    public async Task Asking_to_join_a_guild_whose_invitation_was_declined_joins_it()
    {
        await using GameRun game = GameRun.Grown(7, static call => GuildHall.Of(call).Invite(call.UserKey, GuildHall.Of(call).guilds.Find(static guild => guild.name == "Curtain")!, call));
        game.Play($"{ToHub}\ntap home\nwait invitation\ntap cancel\n{Settle}");
        Assert.False(Player.guildManager.isGuild);
        game.Play($"{Enter("hallDoor")}\ntap searchName\ntype Curtain\ntap search\n{Settle}\ntap closedGuild\nwait ok\ntap ok\nwait prize\nwait manage");
    }

    [Fact]
    public async Task The_contests_gauges_drain_from_what_was_seen_last()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"{Enter("hallDoor")}\nwait clash");
        Tov_BattleGuild before = Player.guildManager.battleManager.battleInfo.enemyGuild;
        game.Change(call => GuildHall.GuildOf(call)!.Require(call.UserKey).AddRaid((before.shield + (before.hp / 2)) * 100));
        game.Reload();
        game.Play($"{ToHub}\ntap hallDoor\nwait contestNews");
        ContestSide theirs = game.Stage.Find<Tov_GuildBattlePresentUI>()!.theirs;
        Assert.Equal((1, before.ShieldLeft, 0), (theirs.healthEff.Fill, theirs.shieldEff.Fill, theirs.shield.Fill));
        Assert.Equal(0.5f, theirs.health.Fill, 0.01f);

        game.Play($"sleep 1.2\ngone clash 0.01");
        Assert.InRange(theirs.shieldEff.Fill, 0.1f, 0.9f);
        game.Play($"wait clash\n{Says("value_Guild_battle_winning")}");
        Assert.Equal((theirs.health.Fill, 0), (theirs.healthEff.Fill, theirs.shieldEff.Fill));
    }

    [Fact]
    public async Task Midnight_renews_the_open_hub()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild().Require(call.UserKey).AddRaid(10_000));
        game.Play($"clock 2027-01-10 23:58\n{ToHub}\n{Settle}\ntap collect\nexpect dailyCoins +0\n{Settle}\nclock +5m\nwait closeSeason");
        Assert.True(game.Stage.Find<Tov_GuildWorld>()!.isReward);
    }

    [Fact]
    public async Task A_notice_that_is_still_being_typed_is_saved_on_leaving()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.LeadGuild().noticeKey = "");
        game.Play($"{Enter("hallDoor")}\ntap contestNews\ntap manage\ntap editNotice\ntype Raids at dawn!");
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
        game.Play($"{Enter("shopDoor")}\ntap goods1/item/buy\n{Says("value_Guild_Shop_tickets_full")}");
        foreach (int goods in (int[])[2, 2, 2, 3, 4, 5, 6, 7, 8, 9])
        {
            game.Play($"tap goods{goods}/item/buy\ntap ok\n{Settle}");
        }

        game.Play($"tap goods2/item/buy\n{Says("value_Shop_purchase_over")}\ntap buffTab\ntap goods1/buff/buy\ntap ok\nwait buffActive\ntap goods2/buff/buy\n{Says("ToastMessage_40")}");
        Assert.Equal((elixir + 1200, 3000 - 1640 - 120), (Player.Amount(Tov_Property.Upgrade_1), Player.guildManager.guildCoin));
        Assert.Equal([true, false, false, false], Player.guildManager.guildBuff);
        game.AssertMatchesServer();
        game.Play("clock +24h\ngone buffActive\ntap itemTab\ntap goods2/item/buy\nwait ok");
    }

    [Fact]
    public async Task Back_follows_the_pages_and_the_seasons_end_leads_to_its_reward_once()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild().Require(call.UserKey).AddRaid(10_000));
        game.Play($"{Enter("hallDoor")}\ntap contestNews\ntap contest\nwait leader\ntap match\ngone leader\ntap match\nwait leader\ntap previousField\n{Says("value_Guild_battle_end_field")}\ntap nextField\nexpect fieldNumber 2\nkey back");
        game.Play($"tap manage\ngone handOver\ngone requests\ntap back\n{Settle}\ntap ranking\n{Settle}\ntap toRaid\n{Settle}\ntap back\nwait hallDoor\n{Settle}");
        game.Play($"tap raidDoor\n{Settle}\nclock +7d\n{Says("value_popup_Guild_season_end")}\nwait closeSeason\n{Settle}\ntap ok\ntap closeResult\ntap closeSeason");
        game.Play($"tap back\ntap guild\n{Settle}\ngone closeSeason 0.1");
    }

    [Fact]
    public async Task The_ranking_turns_its_pages_and_opens_a_guild_without_an_offer_to_join()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"{Enter("hallDoor")}\ntap contestNews\ntap ranking\n{Settle}\ntap rankPages\ntap \"21–30\"\nwait \"{Tov_Language.STR_UI("Text_guild_ranking_empty")}\"\ngone ownGuild");
        game.Play($"{Settle}\ntap rankPages\ntap \"11–20\"\nwait ownGuild\n{Settle}");
        Tov_GuildRankingItem first = game.Stage.Find<Tov_GuildRankingPage>()!.listItems.Cells<Tov_GuildRankingItem>().First();
        Assert.Equal("11", first.rank.Value);
        game.Play($"tap \"{first.guildName.Value}\"\nwait member\ngone ok 0.1");
    }

    [Fact]
    public async Task A_member_who_has_just_left_is_reported_and_the_list_is_loaded_again()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.LeadGuild());
        game.Play($"{Enter("hallDoor")}\ntap contestNews\ntap manage");
        game.Change(static call => GuildHall.GuildOf(call)!.members.RemoveAll(static member => member.IsResident()));
        game.Play($"tap remove\ntap ok\n{Says("value_Guild_not_guildMember")}\nexpect headCount 1/30");
    }

    internal static string Says(string key) => $"wait \"{Tov_Language.STR(key).Split('\n')[0]}\"";
}
