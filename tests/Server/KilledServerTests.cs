using System.Globalization;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Server;

/// <summary>Ends the server's process in the middle of its work. TOV_KILLS says how often; a hundred times takes about two minutes.</summary>
public sealed class KilledServerTests : IDisposable
{
    private const int KillsInOrdinaryRuns = 3;

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly Random random = new(1);

    private static int Kills =>
        Environment.GetEnvironmentVariable("TOV_KILLS") is { } wanted ? int.Parse(wanted, CultureInfo.InvariantCulture) : KillsInOrdinaryRuns;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task What_was_answered_is_never_lost_and_a_backup_is_played_as_it_was()
    {
        string save = Path.Combine(folder, "server.db"), backup = $"{save}.mine";
        int player, answered, backedUp = 0;
        using (var server = new ServerProcess(folder))
        {
            player = (await server.Ask(new Tov_UserConnect { data = { zp_key = "7", nickname = "Cinder" } }))!.user_key;
            answered = await Counter(server, player);
        }

        for (int run = 0; run < Kills; run++)
        {
            // In every third run the player makes a backup, and two runs later puts it back after the crash and plays on from there.
            bool makesBackup = run % 3 == 0, playsBackup = run % 3 == 2;
            if (playsBackup)
            {
                File.Copy(backup, save, overwrite: true);
            }

            using var server = new ServerProcess(folder);
            int stored = await Counter(server, player);

            // The last request got no answer, because the server died. It may have been stored or not.
            int[] right = playsBackup ? [backedUp] : [answered, answered + 1];
            Assert.Contains(stored, right);
            if (makesBackup)
            {
                // Players are told to close the game first, but a copy that is made between two requests must be sound too.
                File.Copy(save, backup, overwrite: true);
                backedUp = stored;
            }

            answered = await CountUntilKilled(server, player, stored);
        }
    }

    /// <summary>The tutorial word serves as a counter, since a client may set it to any number.</summary>
    private static async Task<int> Counter(ServerProcess server, int player) => (await server.Ask(new Tov_UserGame(), player))!.User!.tutorial;

    /// <summary>Lets the player count on until the server dies, and returns the last number that it answered.</summary>
    private async Task<int> CountUntilKilled(ServerProcess server, int player, int counter)
    {
        // After some answers the process is killed from another thread, up to four milliseconds later. So it dies at any point of its work.
        int killedAfter = counter + random.Next(1, 60);
        while (await server.Ask(new Tov_NetTutorialSetting { data = { tutorial = counter + 1 } }, player) != null)
        {
            counter++;
            if (counter == killedAfter)
            {
                Task pause = Task.Delay(random.Next(5), TestContext.Current.CancellationToken);
                _ = pause.ContinueWith(_ => server.Kill(), TaskScheduler.Default);
            }
        }

        Assert.True(counter >= killedAfter, $"after {counter} nothing was answered any more");
        return counter;
    }
}
