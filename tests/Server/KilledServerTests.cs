using System.Globalization;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Server;

/// <summary>Ends the server's process in the middle of its work. TOV_KILLS says how often; a hundred times takes about two minutes.</summary>
public sealed class KilledServerTests : IDisposable
{
    private const int KillsInOrdinaryRuns = 3;

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    private static int Kills =>
        Environment.GetEnvironmentVariable("TOV_KILLS") is { } wanted ? int.Parse(wanted, CultureInfo.InvariantCulture) : KillsInOrdinaryRuns;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task What_was_answered_is_never_lost_and_a_backup_is_played_as_it_was()
    {
        // The tutorial word serves as a counter, since a client may set it to any number.
        var random = new Random(1);
        int player = 0;
        int answered = 0, backedUp = 0;
        string save = Path.Combine(folder, "server.db"), backup = $"{save}.mine";
        for (int kill = 0; kill < Kills; kill++)
        {
            // Now and then the player puts a backup back after the crash, and plays on from there.
            bool isBackup = kill % 3 == 2;
            if (isBackup)
            {
                File.Copy(backup, save, overwrite: true);
            }

            using var server = new ServerProcess(folder);
            if (player == 0)
            {
                player = (await server.Ask(new Tov_UserConnect { data = { zp_key = "7", nickname = "Cinder" } }))!.user_key;
            }

            Tov_UserGame.ResultInfo state = (await server.Ask(new Tov_UserGame(), player))!;

            // The last request got no answer, because the server died. It may have been stored or not. A backup is played as it was.
            int stored = state.User!.tutorial;
            bool isRight = isBackup ? stored == backedUp : stored == answered || stored == answered + 1;
            Assert.True(kill == 0 || isRight, $"{answered} was answered, {backedUp} was backed up, {stored} is stored");
            answered = stored;
            if (kill % 3 == 0)
            {
                File.Copy(save, backup, overwrite: true);
                backedUp = stored;
            }

            // After some answers the process is killed from another thread, up to four milliseconds later. So it dies at any point of its work.
            int killedAfter = answered + random.Next(1, 60);
            while (await server.Ask(new Tov_NetTutorialSetting { data = { tutorial = answered + 1 } }, player) != null)
            {
                answered++;
                if (answered == killedAfter)
                {
                    Task pause = Task.Delay(random.Next(5), TestContext.Current.CancellationToken);
                    _ = pause.ContinueWith(_ => server.Kill(), TaskScheduler.Default);
                }
            }

            Assert.True(answered >= killedAfter, $"after {answered} nothing was answered any more");
        }
    }
}
