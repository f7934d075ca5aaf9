/*
 * Starts a server, restarts the game in English and plays the steps of lobby.tour from beginning
 * to end.
 */
using Xunit;

namespace Tests.Lobby;

public sealed class TourTests
{
    [Fact]
    public async Task A_new_player_looks_round_the_lobby_and_the_world()
    {
        await using var run = new GameRun(downloads: true);
        run.StartServer();
        run.Restart("en");
        run.Play(File.ReadAllText(Path.Combine(Playing.Content, "../../tests/tours/lobby.tour")));
    }
}
