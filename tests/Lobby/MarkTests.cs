/*
 * Plays one long game in the town and checks after each act that the red marks agree with the
 * server. Waiting works out from the server's books what is there to be collected or seen, and
 * Marked reads the same seven values from the client's nodes. Both return a Waits record, whose
 * equality compares all values at once. The acts share one game, so each starts from what the one
 * before has left.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Lobby;

/// <summary>The red marks on the town's buttons, compared with what waits on the server.</summary>
public sealed class MarkTests
{
    /// <summary>What the player does, always from the town and back. Whoever leaves a menu at once is quicker than the answer to its last request.</summary>
    private static readonly string[] Acts =
    [
        "tap done/go",
        """
        tap missions
        tap claim/ready
        tap closeMissions
        """,
        """
        tap newbie
        tap steps/claim
        key back
        """,
        """
        tap friends
        tap sendAll
        gone busy
        tap closeFriends
        """,
        """
        tap mailbox
        tap goodsTab
        tap takeAll
        gone busy
        tap closeMail
        """,
        """
        tap airship
        tap ember/raise
        tap ok
        wait stronger
        tap ok
        key back
        """,
        """
        tap equipment
        tap craftTab
        tap material0
        tap craft
        wait "Fresh from the workshop!"
        tap ok
        tap home
        """,
        """
        tap events
        tap levelPassTab
        gone busy
        tap closeEventShop
        """,
        "clock +1d",
    ];

    [Fact]
    public async Task The_towns_marks_tell_what_waits_whatever_the_player_does()
    {
        // There has to be something behind the marks from the start. The letter holds 50 more
        // airship points, which the player gets only when the mail act collects them, before the
        // act that visits the airship.
        await using GameRun game = GameRun.Grown(12, static call =>
        {
            call.GiveFriends(3);
            call.Count(MissionEvent.ExpeditionHome, 50);
            call.Give(AirshipRules.Points, 8);
            call.GiveLetter(AirshipRules.Points, 50);
        });
        // Gives the client time to get its answers and update the marks. Comparing at once could
        // find a mark from before the act.
        const string Settle = "sleep 4";
        game.Play(Settle);
        Assert.Equal(Waiting(game), Marked());
        foreach (string act in Acts)
        {
            game.Play($"{act}\n{Settle}");
            // Not Assert.Equal, because the message has to name the act after which the two sides
            // differ.
            Assert.True(Waiting(game) == Marked(), $"After \"{act}\" {Waiting(game)} waits, and the marks tell {Marked()}.");
        }
    }

    private static Waits Marked()
    {
        Tov_MainUI main = Tov_MainUI.Instance;
        return new(
            Number(main.redMark_maile),
            Number(main.redMark_Hero),
            Number(main.redMark_Equip),
            main.redMark_mission.ActiveSelf,
            main.redMark_friend.ActiveSelf,
            main.redMark_ship.ActiveSelf,
            Tov_LobbyUI.InstanceOrNone!.redMark_pass.ActiveSelf);

        // A hidden mark counts as 0, whatever text it still holds. A visible one must show a whole
        // number, or the parsing throws and the test fails.
        static int Number(Node mark) => mark.ActiveSelf ? int.Parse(NodeFinder.TextOf(mark)) : 0;
    }

    private static Waits Waiting(GameRun game) => game.Read(static call =>
    {
        HeroBook heroes = call.Get<HeroBook>();
        EquipBook pieces = call.Get<EquipBook>();
        MissionBook missions = MissionBook.UpToDate(call);
        Passes passes = call.Get<Passes>().CountVisit(call);
        int[] lanterns = call.Get<Airship>().lanterns;
        int points = call.Get<Bag>()[AirshipRules.Points];
        // Heroes and equipment add two things: what is new, and what was met but not yet paid for.
        // With two new heroes, three met and one of those paid, the mark must say 2 + 2 = 4. The
        // airship needs just one lantern whose next level costs no more than the points in the
        // bag, and the friends just one who got no heart today.
        return new Waits(
            Mailbox.UpToDate(call).letters.Count(static letter => !letter.isTaken),
            heroes.list.Count(static hero => hero.isNew) + heroes.met.Except(heroes.paid).Count(),
            pieces.list.Count(static piece => piece.is_new > 0) + pieces.met.Except(pieces.paid).Count(),
            new[] { MissionBook.DailyList, MissionBook.WeeklyList, MissionBook.ContinuingList }
                .Any(list => missions.Rows(list, call).Any(row => IsDone(list, row, call))),
            call.Get<Friends>().list.Exists(friend => friend.hearted != call.Today),
            lanterns.Index().Any(lantern => call.Data.GetFlyShipSkillData(lantern.Index, lantern.Item + 1)!.point <= points),
            passes.attendance.free < passes.visits || passes.growth.free < Passes.LevelsReached(call).Length);
    });

    private static bool IsDone(int list, Tov_NetMissionList.UserMissionData row, Call call)
    {
        // The tables number the lists from 0. Only continuing missions have a row for each level.
        int sheet = list - 1;
        MissionData.Param? mission = list == MissionBook.ContinuingList
            ? call.Data.GetMissionDataId(sheet, row.idx, row.level)
            : call.Data.GetMissionDataId(sheet, row.idx);
        // A mission waits when its count is reached and its reward is still 0. Reaching it exactly
        // is enough, such as 5 of 5. If the tables have no such mission, the comparison with null
        // is false, so the row doesn't count as done.
        return row.reward == 0 && row.count >= mission?.count;
    }

    /// <summary>The numbers on the marks of letters, heroes and equipment, and whether there is something behind the others.</summary>
    private sealed record Waits(int Letters, int Heroes, int Equipment, bool Missions, bool Friends, bool Airship, bool Events);
}
