using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>A page of the real game: it begins in a grown account's lobby, with a server of its own, and goes to its screen by the steps of a tour.</summary>
internal abstract class GamePage : GalleryPage
{
    /// <summary>For how many days the account has played.</summary>
    protected virtual int Days => 7;

    /// <summary>The lines of a tour that lead from the lobby to the screen.</summary>
    protected virtual string Steps => "";

    public GrownAccount Account => new(Days, Prepare);

    /// <summary>Plays the steps, one item for each frame, and then shows the page.</summary>
    public IEnumerable<object?> Reach(ITourHost host, Action<string> failed)
    {
        var tour = new Tour(TourStep.Read($"{GameStart.LobbySteps}\n{Steps}"), host);
        for (tour.Advance(); !tour.IsOver; tour.Advance())
        {
            yield return null;
        }

        if (tour.Failure is { } failure)
        {
            failed(failure);
        }
        else
        {
            Show(host.Stage);
        }
    }

    /// <summary>Runs when the steps are done. A page can open by a call what no press reaches.</summary>
    public override void Show(Stage stage)
    {
    }

    /// <summary>Changes the account before the game loads it; see <see cref="AccountGifts"/>.</summary>
    protected virtual void Prepare(Call call)
    {
    }
}

internal sealed class GrownLobbyPage : GamePage
{
    public override string Name => "lobby-grown";

    protected override int Days => 30;
}
