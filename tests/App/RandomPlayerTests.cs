using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.App;

public sealed class RandomPlayerTests(ITestOutputHelper output)
{
    /// <summary>More with RANDOM_PLAYERS=20 and RANDOM_MINUTES=30, which print what was reached and what wasn't.</summary>
    private static readonly int Players = Setting("RANDOM_PLAYERS", 2);
    private static readonly int Minutes = Setting("RANDOM_MINUTES", 4);

    [Fact]
    public async Task Nothing_that_one_can_press_leads_to_a_fault_or_a_trap()
    {
        var players = new RandomPlayer[Players];
        await Parallel.ForAsync(0, Players, Playing.FewAtOnce, async (i, _) => players[i] = await Play(i + 1));
        HashSet<string> reached = [.. players.SelectMany(static player => player.Reached)];
        output.WriteLine($"Reached: {string.Join(", ", reached.Order())}");
        output.WriteLine($"Never reached: {string.Join(", ", RandomPlayer.All.Except(reached).Order())}");
        output.WriteLine($"Compared with the server {players.Sum(static player => player.Comparisons)} times.");

        string[] faults = [.. players.SelectMany(static player => player.Faults)];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
        Assert.True(players.Sum(static player => player.Comparisons) > 0, "Nobody was compared with the server.");
    }

    private static async Task<RandomPlayer> Play(int seed)
    {
        // Every second player has come so far that nothing is closed any more.
        await using GameRun game = seed % 2 == 0 ? GameRun.Grown(days: 30, Equip, seed) : await GameRun.Join();
        var player = new RandomPlayer(game, seed);
        player.Play(Minutes);
        return player;
    }

    /// <summary>Nobody fills a squad by chance, so the modes get theirs.</summary>
    private static void Equip(Call call)
    {
        call.JoinArena(score: 600, fame: 30);
        call.CopyCampaignSquad(SquadBook.WeekDungeon);
    }

    private static int Setting(string name, int otherwise) => int.TryParse(Environment.GetEnvironmentVariable(name), out int value) ? value : otherwise;
}
