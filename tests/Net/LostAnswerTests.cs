/*
 * Plays whole games against a server whose answer to one chosen page gets lost, and checks that
 * the player's state still agrees with the server's. Each test grows a game, opens the screen in
 * question, arms Wiretap.LoseFirst and only then presses. A duel or an attack ends in a message
 * that leads back to the title, so its script goes on with SignInAgain. Rewards show no message,
 * so their test presses a second time if the reward still seems to wait.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Tests.Arena;
using Tests.Guilds;
using Tests.GuildWar;
using Xunit;

namespace Tests.Net;

/// <summary>The server has done what the player wanted, but the game never hears of it. Nothing may be lost by that, and nobody may be stuck.</summary>
public sealed class LostAnswerTests
{
    /// <summary>The message leads to the title, where the player signs in again.</summary>
    private const string SignInAgain = """
        wait Popup_Message 30
        tap Popup_Message/ok
        wait "Press anywhere" 30
        tap "Press anywhere"
        wait loading
        gone loading
        wait guideMission 30
        """;

    private static readonly string NoAnswer = $"{Tov_NetErrorCode.CONNECTION_ERROR}";

    /// <summary>
    /// The player joins the arena with 500 points. After the lost start and a new sign-in, the
    /// points must still be 500 and the matches 10, so the duel has cost neither.
    /// </summary>
    [Fact]
    public async Task A_duel_that_never_began_for_the_player_is_not_lost()
    {
        const int Score = 500, Tickets = 10;
        Errors.Expect(NoAnswer);
        await using GameRun game = GameRun.Grown(days: 14, static call => call.JoinArena(Score));
        game.Play($"""
            {ArenaTests.Enter}
            tap find
            wait opponent
            """);
        // Armed only when the opponent is on the screen, so that the answer to the next tap is the
        // one that gets lost.
        Wiretap.LoseFirst(game.Stage, "user/pvp/start");
        game.Play($"""
            tap fight
            {SignInAgain}
            {ArenaTests.Enter}
            """);
        Assert.Equal((Score, Tickets), (Tov_UserInfo.Instance.pvpManager.pvpInfo.battlePoint, Tov_UserInfo.Instance.pvpManager.matchCount));
    }

    [Fact]
    public async Task An_attack_that_never_began_for_the_player_sinks_no_ship()
    {
        Errors.Expect(NoAnswer);
        await using GameRun game = WarRun.AtSea();
        game.Play(WarRun.ToSquad);
        Wiretap.LoseFirst(game.Stage, "user/guild_war/attack/start");
        game.Play($"""
            tap ok
            {SignInAgain}
            """);
        // Looks at the war record that ChangeWar hands over and not at what the screen shows. The
        // ship must still stand, although the server had accepted the start of the attack.
        game.ChangeWar(static (_, mine, _) => Assert.Equal(Tov_GuildWarUser.WarState.stand, mine.state));
    }

    /// <summary>Rewards whose failure shows nothing, so that the player presses again.</summary>
    public enum Reward
    {
        ArenaDay,
        BookEntry,
        Challenge,
        Encore,
        GuildCoins,
        Lanterns,
        LevelPass,
        StarBox,
        WeekCard,
    }

    /// <summary>
    /// A reward needs its line here and its own arm in three switches: the script that opens its
    /// screen, Press and Waits. The default arms of the script and of Waits belong to StarBox, so a
    /// value without arms would be taken for it there.
    /// </summary>
    [Theory]
    [InlineData(Reward.ArenaDay, "user/pvp/daily/reward")]
    [InlineData(Reward.BookEntry, "user/equip/book/reward")]
    [InlineData(Reward.Challenge, "user/mission/event/reward")]
    [InlineData(Reward.Encore, "user/continue/free/reward")]
    [InlineData(Reward.GuildCoins, "user/guild/daily/attend/reward")]
    [InlineData(Reward.Lanterns, "event/mission/collect/reward")]
    [InlineData(Reward.LevelPass, "user/pass/level/reward")]
    [InlineData(Reward.StarBox, "user/stage/reward")]
    [InlineData(Reward.WeekCard, "event/mission/attend/reward")]
    public async Task A_reward_that_the_server_has_paid_shows_as_collected_at_the_next_press(Reward reward, string page)
    {
        // The lost answer accounts for the first code. The other two are refusals, which a second
        // claim of a reward that is already paid may bring.
        Errors.Allow(NoAnswer, $"{Tov_NetErrorCode.ALREADY_REWARD}", $"{Tov_NetErrorCode.DO_NOT_REWARD}");
        // Prepares all the rewards, whichever one is tested, so that every case starts from the
        // same player.
        await using GameRun game = GameRun.Grown(days: 14, static call =>
        {
            call.JoinArena().Standing.fights.Add(Tov_PvpManager.FightsForReward, call);
            call.JoinGuild();
            (call.Get<Festival>().lanterns, call.Get<Festival>().stagesWon) = (10, 25);
            call.Get<Festival>().missionsTaken.Clear();
            call.Get<Attendance>().week.stamps = 0;
            call.Get<Passes>().growth.free = 0;
            call.Get<TourBonus>().bought = [1];

            // One piece of the collection still has its reward.
            EquipBook pieces = call.Get<EquipBook>();
            // Leaves out just the first piece that was met: of three, the last two count as paid
            // and one reward waits.
            pieces.paid = [.. pieces.met.Skip(1)];

            // One box for the campaign's stars is still closed.
            CampaignBook campaign = call.Get<CampaignBook>();
            // The whole-number division counts the boxes that are full, and one less is marked as
            // opened. If a box took 10 stars, 47 stars would fill 4 boxes, and 3 would be opened.
            // The player needs enough stars for at least one box.
            campaign.boxes = (campaign.AllStars / StarBox.Stars) - 1;
        });
        game.Play(reward switch
        {
            Reward.ArenaDay => ArenaTests.Enter,
            Reward.BookEntry => "tap equipment\ntap equipBook\nwait claim\nsleep 1\ntap waiting\nsleep 0.5",
            Reward.Challenge => "wait track/mark\ntap track\ngone busy",
            Reward.Encore => "wait events/mark\ntap events\ntap tourTab\ngone busy",
            Reward.GuildCoins => GuildRun.ToHub,
            Reward.Lanterns or Reward.WeekCard => "wait cookieMark\ntap calendar\ntap festivalTab\ngone busy",
            Reward.LevelPass => "wait events/mark\ntap events\ntap passesTab\ngone busy",
            _ => "tap world\nwait setOff\ngone toWorld\ntap setOff\nsleep 3",
        });
        // Without this check the test would also pass for a reward that was never there, since its
        // last step only asks that nothing waits.
        Assert.True(Waits());
        Wiretap.LoseFirst(game.Stage, page);
        Press();

        // Whoever goes elsewhere now has everything that the server has paid.
        game.AssertMatchesServer();

        // Some screens ask the server anew when an answer is missing, and need no second press.
        if (Waits())
        {
            // Only the first answer is lost, so this one gets through and tells the game that the
            // reward is gone.
            Press();
        }

        Assert.False(Waits());
        game.AssertMatchesServer();

        // Calls the screen's method directly, so the screen must already be open; otherwise Find
        // gives null and the call throws. For LevelPass and WeekCard, turning to the tab or page
        // is itself the press.
        void Press()
        {
            switch (reward)
            {
                case Reward.ArenaDay:
                    game.Stage.Find<Tov_PvpMenuUI>()!.OnBtnTicketUseReward();
                    break;
                case Reward.BookEntry:
                    game.Stage.Find<Tov_EquipCollectionUI>()!.GetReward();
                    break;
                case Reward.Challenge:
                    game.Stage.Find<Tov_Event_MissionPopup>()!.OnGetReward(level: 1);
                    break;
                case Reward.Encore:
                    game.Stage.Find<Tov_EventShop_Continue>()!.RequestReward();
                    break;
                case Reward.GuildCoins:
                    game.Stage.Find<Tov_GuildWorld>()!.OnBtnReward();
                    break;
                case Reward.Lanterns:
                    game.Stage.Find<Tov_Event_CookieEvent>()!.GetReward(level: 1);
                    break;
                case Reward.LevelPass:
                    game.Stage.Find<Tov_EventShopWindow>()!.ChangeTab(1);
                    break;
                case Reward.WeekCard:
                    game.Stage.Find<Tov_Event_GameEvent>()!.ChangePage((int)Tov_GamEventPage.PageType.WeekAttendent);
                    break;
                case Reward.StarBox:
                    game.Stage.Find<Tov_MapMenuUI>()!.OnStarReward();
                    break;
            }

            // Gives the request time to be answered or to fail. Without it, Waits and the
            // comparison with the server would look at the state before the answer.
            game.Stage.RunSeconds(3);
        }

        // Reads what the player would see, either from the game's own data or from the red marks
        // on the screen, and never asks the server. That is why it can still say yes after the
        // server has paid.
        bool Waits() => reward switch
        {
            Reward.ArenaDay => Tov_UserInfo.Instance.pvpManager.ticketEventStatus == Tov_PvpManager.RewardReady,
            Reward.BookEntry => Tov_UserInfo.Instance.equipCollection.WaitingRewards > 0,
            Reward.Challenge => Tov_UserInfo.Instance.eventMission.eventMissions[0].CanBeClaimed,
            Reward.Encore => EventRedMarks.EncoreWaits,
            Reward.GuildCoins => game.Stage.Find<Tov_GuildWorld>()!.isReward,
            Reward.LevelPass => EventRedMarks.LevelPassWaits,
            Reward.WeekCard => EventRedMarks.Waits(Tov_GamEventPage.PageType.WeekAttendent),
            Reward.Lanterns => NodeFinder.Find(game.Stage, "festivalTab/mark") != null,
            _ => game.Stage.Find<Tov_MapMenuUI>()!.redMark.ActiveSelf,
        };
    }
}
