/*
 * Lets a seeded random player loose on the game and fails if it records a fault, reaches a dormant
 * screen, or acts differently when the same seed is played twice; each run opens its own game from
 * the seed's start and closes it before the player's records are read.
 */
using Xunit;

namespace Tests.App;

/// <summary>A short run; "bench -- random" is the long one.</summary>
public sealed class RandomPlayerTests
{
    /// <summary>The seed also chooses the account; see <see cref="RandomStart"/>.</summary>
    [Theory]
    [InlineData(1, Label = "a new player")]
    [InlineData(4, Label = "a week in, with a guild at war")]
    public async Task Nothing_that_one_can_press_leads_to_a_fault_or_a_trap(int seed)
    {
        RandomPlayer player = await Play(seed, minutes: 6);
        Assert.True(player.Findings.Faults.Count == 0, string.Join('\n', player.Findings.Faults));
        // Without a single comparison, an empty list of faults would say nothing about whether
        // client and server agree.
        Assert.True(player.Comparisons > 0, "The client was never compared with the server.");
        Assert.DoesNotContain(player.Reached, DormantScreens.Has);
    }

    [Fact]
    public async Task A_seed_plays_the_same_game_again()
    {
        RandomPlayer first = await Play(seed: 3, minutes: 1), second = await Play(seed: 3, minutes: 1);
        Assert.Equal(first.Findings.Acts, second.Findings.Acts);
    }

    private static async Task<RandomPlayer> Play(int seed, int minutes)
    {
        var start = RandomStart.Of(seed);
        await using GameRun game = start.Begin(seed);
        var player = new RandomPlayer(game, seed, start.Liking);
        player.Play(minutes);
        return player;
    }
}
