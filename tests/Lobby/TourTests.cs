using Stagecraft;
using Xunit;

namespace Tests.Lobby;

public sealed class TourTests
{
    [Fact]
    public void The_lobbys_tour_can_be_played()
    {
        using var lobby = new LobbyStage();
        lobby.UI.SetUserInfo();
        string script = File.ReadAllText(Path.Combine((string)AppContext.GetData("ContentFolder")!, "../../tests/tours/lobby.tour"));
        var tour = new Tour(TourStep.Read(script), new Host(lobby.Stage));
        lobby.Stage.RunUntil(() =>
        {
            tour.Advance();
            return tour.IsOver;
        });
        Assert.Null(tour.Failure);
        Assert.True(tour.IsOver);
    }

    private sealed class Host(Stage stage) : ITourHost
    {
        public Stage Stage => stage;

        public void Restart() => throw new NotSupportedException();

        public void SavePicture(string file)
        {
        }

        public void Resize(int width, int height) => stage.Screen.Resize(width, height);
    }
}
