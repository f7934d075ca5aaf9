/*
 * Checks the residents that Town.UpToDate returns: enough of them match a given power, their names
 * avoid the player's, and those without a house leave unless the player knows them. xUnit creates
 * the class anew for each test, so every test has its own server and clock. The tests move
 * server.Now forward and then read the town inside server.Touch, so the order of these two steps
 * matters.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>The people of the town, who are there whenever a player comes back.</summary>
public sealed class ResidentTests : IDisposable
{
    private readonly TestServer server = new(withContent: true);

    public void Dispose() => server.Dispose();

    [Fact]
    public void However_long_nobody_was_there_a_player_of_any_strength_finds_equals()
    {
        int player = server.JoinGrown(7);
        foreach (int away in new[] { 0, 1, 7, 30, 85, 400 })
        {
            // The gaps add up, so the town is looked at 0, 1, 8, 38, 123 and 523 days after the
            // start.
            server.Now += TimeSpan.FromDays(away);
            foreach (int day in new[] { 4, 7, 14, 30, 45, 60 })
            {
                int equals = server.Touch(player, call =>
                {
                    int power = call.Table<ProgressCurve>().At(day).power;
                    // For a power of 1000, residents from 900 to 1100 count as equals.
                    return Town.UpToDate(call).residents.Count(resident => Math.Abs(resident.UsualPower(call) - power) <= power / 10);
                });
                Assert.True(equals >= 5, $"After {away} days there are {equals} equals for somebody who has played for {day}.");
            }
        }
    }

    [Fact]
    public void No_resident_has_the_name_of_a_player()
    {
        // Without that rule, both servers would give their residents the same names.
        string name = Names(server, "Cinder")[0];
        using var another = new TestServer(withContent: true);
        Assert.DoesNotContain(name, Names(another, name));

        static string[] Names(TestServer server, string player) =>
            server.Touch(server.Join("7", player), static call => Town.UpToDate(call).residents.Select(static resident => resident.name).ToArray());
    }

    [Fact]
    public void Residents_of_an_earlier_version_move_away_within_weeks_but_not_those_who_know_the_player()
    {
        int player = server.JoinGrown(7, static call =>
        {
            call.JoinGuild();
            call.GiveFriends(3);
            foreach (Resident resident in Town.UpToDate(call).residents)
            {
                // In that version nobody had a house, and all were young and equally diligent.
                (resident.house, resident.diligence) = (0, 0);
                // The remainder keeps the minus sign: key 47 gives -17, a birth 17 days ago.
                // Positive keys thus spread over 0 to 29 days.
                resident.born = call.Today.AddDays(-resident.key % 30);
            }
        });
        // Taken before the clock moves, so that later departures can't shrink the set. The filter
        // drops guild members and friends who aren't residents.
        HashSet<int> known = server.Touch(player, static call =>
            GuildHall.OwnGuild(call)!.members.Select(static member => member.key).Concat(call.Get<Friends>().list.Select(static friend => friend.key))
                .Where(Town.IsResident).ToHashSet());
        int before = Strangers();
        server.Now += TimeSpan.FromDays(1);
        Assert.Equal(10, before - Strangers());
        server.Now += TimeSpan.FromDays(25);
        Assert.Equal(0, Strangers());
        // Assert.Subset takes the larger set first: everybody in known must still live in the
        // town.
        Assert.Subset(server.Touch(player, static call => Town.UpToDate(call).residents.Select(static resident => resident.key).ToHashSet()), known);

        // The residents without a house whom the player doesn't know.
        int Strangers() => server.Touch(player, call =>
            Town.UpToDate(call).residents.Count(resident => resident.house == 0 && !known.Contains(resident.key)));
    }
}
