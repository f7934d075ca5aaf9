/*
 * Follows the ways into a guild, which are founding one, applying and accepting an invitation, and
 * also the day's coins and leaving. Found and InvitedToCurtain prepare the server's state before
 * the game starts, while FoundAs works on the open page of the client. Most tests then play a tour
 * and compare the client's data with what is expected or with the server. Time matters for
 * applications and invitations, as the answer or the news only comes after the clock has moved and
 * the player is back in the lobby.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using static Tests.Guilds.GuildRun;

namespace Tests.Guilds;

/// <summary>How a player comes into a guild, by touch and against the real server.</summary>
public sealed class GuildJoiningTests
{
    /// <summary>What a day's visit to a guild of the first level pays.</summary>
    private const int DailyCoins = 22;

    /// <summary>The gold that a new guild costs.</summary>
    private const int Price = 30_000;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    [Fact]
    public async Task A_new_guild_needs_a_good_name_that_no_other_has()
    {
        // The player owns exactly the price, so a refusal can't come from a lack of gold.
        await using GameRun game = GameRun.Grown(7, static call => call.SetAmount(Tov_Property.GoldCoin, Price));
        game.Play($"""
            {Enter("hallDoor")}
            tap found
            tap foundIt
            wait "Give your guild a name first."
            """);
        // Eight letters are one too many. "Moonlit" with its seven is accepted in the test on the
        // cost.
        FoundAs("Moonlits", game);
        game.Play("""
            wait "That name is too long."
            tap ok
            """);
        // This name has seven characters like "Moonlit", so only the space can be the reason for
        // the refusal.
        FoundAs("Moon it", game);
        game.Play("""
            wait "Letters and numbers only, please."
            tap ok
            """);

        // The client can't know the names of all guilds, so it asks whether to pay first.
        FoundAs("Lantern", game);
        // The first press agrees to pay, and only then does the server refuse the name.
        game.Play("""
            tap ok
            wait "Another guild has that name."
            """);
        // The player had agreed to pay, but a refused founding must leave the gold untouched on
        // both sides.
        Assert.Equal(Price, Player.gold);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task Founding_a_guild_costs_gold()
    {
        // One coin short, 29,999 of 30,000, to try the limit from below.
        await using GameRun game = GameRun.Grown(7, static call => call.SetAmount(Tov_Property.GoldCoin, Price - 1));
        game.Play($"""
            {Enter("hallDoor")}
            tap found
            """);
        FoundAs("Moonlit", game);
        game.Play("wait \"Not enough gold.\"");

        // The missing coin is given on the server and then counted on the client by hand, because
        // the client isn't told of it. Without the second step the client would go on refusing.
        game.Change(static call => call.Give(Tov_Property.GoldCoin, 1));
        Player.gold++;
        FoundAs("Moonlit", game);
        game.Play($"""
            tap ok
            wait manage
            {Settle}
            tap ok
            expect memberCount 1/30
            expect progress 0/3,000
            """);
        // Nothing is left of exactly 30,000, so the full price was taken and having just that much
        // is enough.
        Assert.Equal(0, Player.gold);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_days_coins_are_collected_in_the_hub_and_bring_the_guild_points()
    {
        // The new guild starts with no points, so the progress read at the end consists of the
        // day's coins alone, 22 of 3,000.
        await using GameRun game = GameRun.Grown(7, Found);
        game.Play($"""
            {ToHub}
            expect dailyCoins +{DailyCoins}
            tap collect
            wait collected
            tap hallDoor
            {Settle}
            expect progress {DailyCoins}/3,000
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task The_last_member_can_leave()
    {
        // Found makes the player the master and the only member, so there is nobody to whom the
        // guild could be handed over.
        await using GameRun game = GameRun.Grown(7, Found);
        game.Play($"""
            {Enter("hallDoor")}
            tap manage
            tap leaveGuild
            tap ok
            wait noBanner
            """);
        Assert.False(Player.guildManager.isGuild);
        game.AssertMatchesServer();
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
        // The ten minutes have given the guild time to answer. The player then walks back to the
        // lobby, where the message is expected.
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
        // The player visits the hub without applying anywhere. Half an hour later the invitation
        // has to be waiting in the lobby.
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
    public async Task An_invitation_that_waits_behind_a_window_is_of_no_use_to_a_member()
    {
        await using GameRun game = GameRun.Grown();
        game.Play($"""
            {ToHub}
            clock +30m
            """);
        // Changes the menu directly, so that the message is already open when the news arrive and
        // the invitation has to wait behind it.
        Tov_MainUI.Instance.ChangeMenu(Tov_MenuType.Lobby);
        Popups.Message("The invitation comes now.");
        game.Play("sleep 2");
        // The invitation is still unread on the server at this point, which gives the check at the
        // end something to compare with.
        Assert.Single(News());
        // Set on the client only, as if the player had become a member in the meantime. The server
        // still holds the invitation as valid.
        Player.guildManager.isGuild = true;
        game.Play("""
            tap ok
            sleep 1
            """);
        Assert.False(Tov_MessageManager.Instance.IsPopupOpen);

        // The client has told the server that the invitation was read, so it did reach the client.
        Assert.Empty(News());

        // Asks the server and not the client. The array is filled within the call, so each check
        // works on the state of that moment.
        Tov_NetGuildInviteMessage.GuildMessageData[] News() =>
            game.Read(static call => GuildHall.UpToDate(call).NewsFor(call.UserKey, call).ToArray());
    }

    [Fact]
    public async Task Asking_to_join_a_guild_whose_invitation_was_declined_joins_it()
    {
        await using GameRun game = InvitedToCurtain();
        game.Play($"""
            {ToHub}
            tap home
            wait invitation
            tap cancel
            {Settle}
            """);
        Assert.False(Player.guildManager.isGuild);
        // The earlier invitation still counts after it was declined. The request is therefore
        // granted at once, without the wait that an ordinary application needs.
        game.Play($"""
            {Enter("hallDoor")}
            tap searchName
            type Curtain
            tap search
            {Settle}
            tap closedGuild
            wait ok
            # Enter doesn't press the button that joins, since nothing would ask before that. It closes the page.
            key enter
            gone ok
            tap closedGuild
            wait ok
            tap ok
            wait prize
            wait manage
            """);
    }

    [Fact]
    public async Task An_invitation_waits_for_a_player_who_leaves_before_it_has_opened()
    {
        await using GameRun game = InvitedToCurtain();

        // The mailbox is opened before the news arrive, and they don't cover it.
        game.Play($"""
            {ToHub}
            tap home
            gone toWorld
            tap mailbox
            {Settle}
            """);
        // First the requests have to come to an end, then the game gets a second to deal with the
        // answers. Only then is it certain that the news had arrived before the player leaves.
        game.Stage.RunUntilReally(static () => Tov_Network.Instance.IsIdle);
        game.Stage.RunSeconds(1);
        game.Reload();
        // The invitation was never opened, so it must come up again after the restart.
        game.Play("wait invitation");
    }

    /// <summary>Starts the game of a player whom a guild has invited that others must ask first.</summary>
    private static GameRun InvitedToCurtain() => GameRun.Grown(7, static call =>
    {
        // Relies on the world of the test having a guild called "Curtain", which is also the one
        // that the tours search for.
        var hall = GuildHall.UpToDate(call);
        hall.Invite(call.UserKey, hall.guilds.Find(static guild => guild.name == "Curtain")!, call);
    });

    /// <summary>Founds a guild with nobody else in it.</summary>
    private static void Found(Call call) => GuildHall.UpToDate(call).Create("Moonlit", flag: 0, mark: 0, joining: 0, master: call.UserKey, call);

    /// <summary>Types a name on the page for founding a guild, and presses the button.</summary>
    private static void FoundAs(string name, GameRun game)
    {
        // Needs the founding page to be open. Setting the value replaces the former name, so the
        // method can be called again after a refusal. It doesn't wait for an outcome, which is
        // left to the caller.
        game.Stage.Find<Tov_GuildCreatePage>()!.inputName.Value = name;
        game.Play("tap foundIt");
    }
}
