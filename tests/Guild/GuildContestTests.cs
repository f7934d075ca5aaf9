/*
 * Plays the guild contest, its ranking and the change of season through scripted tours, and turns
 * to the live screen objects where a script can't express the check. Each test starts a GameRun of
 * its own, whose callback prepares the player on the server before the first tap. After that,
 * scripts, server changes and asserts build on one another, since each script goes on from the
 * screen that the last one left open. A change made on the server shows on the screen only after a
 * reload or a newly loaded page, so the order of these steps matters.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using static Tests.Guilds.GuildRun;

namespace Tests.Guilds;

/// <summary>The contest of the guilds, their ranking and the end of its season, by touch and against the real server.</summary>
public sealed class GuildContestTests
{
    /// <summary>
    /// Looked up at each use, so that no test has to keep a reference of its own across a reload.
    /// </summary>
    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    [Fact]
    public async Task The_contests_gauges_drain_from_what_was_seen_last()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {Enter("hallDoor")}
            wait clash
            """);
        // Taken before the raid is added, because the later checks need the shield and health that
        // the player saw last.
        Tov_BattleGuild before = Player.guildManager.battleManager.battleInfo.enemyGuild;
        // Damage goes through the shield first. With a shield of 300 and 1,000 health this is 800,
        // which leaves no shield and half the health.
        int toHalfHealth = before.shield + (before.hp / 2);
        // AddRaid takes a score and not points of damage, hence the factor.
        game.Change(call => GuildHall.OwnGuild(call)!.Require(call.UserKey).AddRaid(toHalfHealth * Tov_RaidManager.ScorePerPoint));
        // The raid was added on the server only. The reload brings it to the client and puts the
        // player back in the lobby, where ToHub has to begin.
        game.Reload();
        game.Play($"""
            {ToHub}
            tap hallDoor
            wait contestNews
            """);
        // Read before the next script lets time go on. The two trailing gauges must still show the
        // old state, full health and the old shield, while the real gauges already show the new
        // one.
        ContestSide theirs = game.Stage.Find<Tov_GuildBattlePresentUI>()!.theirs;
        Assert.Equal((1, before.ShieldLeft, 0), (theirs.healthEff.Fill, theirs.shieldEff.Fill, theirs.shield.Fill));
        // Halving an odd health drops the remainder. Of 1,001 points 501 are left, which fills
        // 0.5005 of the gauge, so the check allows a small difference.
        Assert.Equal(0.5f, theirs.health.Fill, 0.01f);

        // In the middle of the flourish the shield has lost a part of what it will lose.
        game.Play("""
            sleep 1.2
            gone clash 0.01
            """);
        Assert.InRange(theirs.shieldEff.Fill, 0.1f, 0.9f);
        game.Play("""
            wait clash
            wait "We're ahead by"
            """);
        // Once the flourish is over, the trailing gauges must have caught up with the real ones.
        Assert.Equal((theirs.health.Fill, 0), (theirs.healthEff.Fill, theirs.shieldEff.Fill));
    }

    /// <summary>
    /// The leader is shown for the own match only, so its going and coming back tells which match
    /// is open.
    /// </summary>
    [Fact]
    public async Task The_contest_shows_another_match_and_the_own_one_again()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap contest
            wait leader
            tap match
            gone leader
            # The list has changed under the hand, so another press there only counts after a rest.
            sleep 1
            tap match
            wait leader
            """);
    }

    /// <summary>
    /// The page opens on the first field, so turning back from there only brings a message, and one
    /// turn forward leads to field 2.
    /// </summary>
    [Fact]
    public async Task The_contests_fields_are_turned_one_by_one_and_only_the_own_match_says_who_is_ahead()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap contest
            wait leader
            tap previousField
            wait "There are no more groups."
            tap nextField
            expect fieldNumber 2
            """);

        // The way to the field of the own match.
        Tov_GuildBattleManager contest = Player.guildManager.battleManager;
        Tov_GuildBattleInfo page = game.Stage.Find<Tov_GuildBattleInfo>()!;
        // The page stands on field 2 now. An own match in field 1 lies one turn back, one in field
        // 3 or later lies ahead, and for field 2 the loop doesn't run at all.
        string turn = contest.battleInfo.battleField < 2 ? "previousField" : "nextField";
        // Each turn has to finish loading before the condition is read again. The direction must
        // be right from the start, as the loop only ends on the own field.
        while (page.curbattleFieldSelect != contest.battleInfo.battleField)
        {
            game.Play($"""
                tap {turn}
                gone busy
                """);
        }

        // Selects the matches directly instead of by touch, so that each one in the field is
        // tried. The ribbon has to be there for the own match and missing for the others. The own
        // guild is looked for on the side of ourGuild only.
        foreach (Tov_GuildBattleVersus match in contest.battleRank)
        {
            page.OnSelectMatch(match);
            Assert.Equal(match.ourGuild.guildKey == Player.guildManager.guildInfo.guildId, page.ribbon.Node.IsActive);
        }
    }

    /// <summary>
    /// The player has merely joined, so the page for managing must lack the buttons to hand over
    /// the guild and to see requests. At the end one press leads from the raid page straight to the
    /// hub, although the way there went through the ranking.
    /// </summary>
    [Fact]
    public async Task The_back_button_follows_the_pages_to_the_hub()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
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
            """);
    }

    [Fact]
    public async Task The_seasons_end_leads_to_its_reward_once()
    {
        // The raid score gives the player a share in the season that ends, without which there
        // would be no reward to show.
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild().Require(call.UserKey).AddRaid(10_000));
        game.Play($"""
            {Enter("raidDoor")}
            {Settle}
            clock +7d
            wait "This season is over, and a new one has begun."
            wait closeSeason
            {Settle}
            tap ok
            # The result of the war, which has ended too, waits its turn.
            gone closeResult
            tap closeSeason
            wait closeResult
            tap closeResult
            """);
        // Comes into the guild a second time. Settle gives the season's result time to open, so
        // its absence afterwards means something.
        game.Play($"""
            tap back
            tap guild
            {Settle}
            gone closeSeason 0.1
            """);
    }

    /// <summary>
    /// Waiting for the manage button proves that the page has opened. The missing message alone
    /// would also hold if the press had done nothing.
    /// </summary>
    [Fact]
    public async Task A_page_that_was_left_before_the_seasons_end_opens_in_the_new_season()
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        game.Play($"""
            {Enter("hallDoor")}
            tap contestNews
            tap back
            {Settle}
            clock +7d
            {Settle}
            tap closeResult
            {Settle}
            tap hallDoor
            {Settle}
            gone Popup_Message 0.1
            wait manage
            """);
    }

    [Theory]
    [InlineData("tap contestResult")]
    [InlineData("key back")]
    public async Task After_the_result_of_a_contest_the_page_shows_the_next_one(string close)
    {
        await using GameRun game = GameRun.Grown(7, static call => call.JoinGuild());
        // The week passes between two runs of the game and not under an open screen as with the
        // clock step, so the result first meets the player on entering the page.
        game.Now += TimeSpan.FromDays(7);
        game.Reload();
        game.Play($"""
            {Enter("hallDoor")}
            wait contestResult
            {close}
            {Settle}
            tap contestNews
            {Settle}
            expect contestStatus In battle
            """);
    }

    [Fact]
    public async Task The_raids_ranking_marks_only_the_players_row_among_members_of_one_name()
    {
        await using GameRun game = GameRun.Grown(7, static call =>
        {
            // Gives another member the player's nickname, so that the name no longer tells the two
            // rows apart.
            GuildMember other = call.JoinGuild().members.First(member => member.key != call.UserKey);
            Town.UpToDate(call).Find(other.key)!.name = call.Account.Nickname;
        });
        game.Play($"""
            {Enter("raidDoor")}
            tap memberRanking
            wait Popup_GuildRaidRanking
            """);
        Tov_GuildRaidRankItem[] namesakes =
        [
            .. game.Stage.Find<Tov_Popup_GuildRaidRanking>()!.rankUserItems.Cells<Tov_GuildRaidRankItem>()
                .Where(static row => row.userName.Value == Tov_UserInfo.Instance.nickName),
        ];
        // Both rows must be listed first. With the player's row alone, the next check would pass
        // without proving anything.
        Assert.Equal(2, namesakes.Length);
        Assert.Single(namesakes, static row => row.own.IsActive);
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
        // The ranks must go on from the page before, so the second page begins with 11 and not
        // with 1 again.
        Tov_GuildRankingItem first = game.Stage.Find<Tov_GuildRankingPage>()!.listItems.Cells<Tov_GuildRankingItem>().First();
        Assert.Equal("11", first.rank.Value);
        // Taps the name just read from the row, so the test doesn't depend on which guild holds
        // that rank. A member of a guild gets no button to join, and Enter closes the window.
        game.Play($"""
            tap "{first.guildName.Value}"
            wait member
            gone ok 0.1
            key enter
            gone member
            """);
    }
}
