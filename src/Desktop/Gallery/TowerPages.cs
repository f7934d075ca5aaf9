/*
 * Builds the gallery's pictures of the towers, each from a script of steps and an optional action
 * that prepares the account. The scripts grow from shared beginnings: Choose leads to the choice
 * of towers, Enter and EnterDusk go on into one tower, and Fight goes on from Enter into a battle.
 * A changed step therefore reaches all pages built on it. Each beginning ends with a line break,
 * so that a page can append its own steps directly.
 */
using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The towers, from their choice to a fight's end.</summary>
internal sealed class TowerPages : PageFamily
{
    // "gone toWorld" waits until the curtain between two menus has opened.
    private const string Choose = "tap world\nwait tower\ngone toWorld\ntap tower\nwait tower0\n";
    private const string Enter = Choose + "tap tower0\nwait climb\ngone toWorld\n";
    /// <summary>
    /// Pages that start with this prepare tower 4, the same one that is tapped here.
    /// </summary>
    private const string EnterDusk = Choose + "tap tower4\nwait climb\ngone toWorld\n";
    private const string Fight = Enter + "tap climb\nwait slot0 20\ngone loading\nsleep 1\ntap auto\ntap speed\n";

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("tower-welcome", Choose, GamePage.BeNewToModes),
        Page("tower-choice", Choose, static call => call.JoinTower(floors: 12)),
        Page("tower-ground", Enter, null),
        Page("tower-main", Enter, WithoutPlays),
        Page("tower-top", Enter, static call => call.JoinTower(floors: 50)),
        Page("tower-dusk", EnterDusk, static call => call.JoinTower(tower: 4, floors: 48)),
        Page("tower-formation", EnterDusk + "tap toFormation", static call => call.JoinTower(tower: 4)),
        Page("tower-floor", Enter + "tap floor2", static call => call.JoinTower(floors: 9)),
        Page("tower-ranking", Enter + "tap toRanking\nwait row", static call => call.JoinTower(floors: 46)),
        Page("tower-gems", Enter + "tap climb\nwait ok", WithoutPlays),
        Page("tower-fight", Fight + "sleep 4", static call => call.JoinTower(floors: 9)),
        Page("tower-won", Fight + "wait won/exit 90", static call => call.JoinTower(floors: 4, heroLevel: 100)),
        Page("tower-lost", Fight + "wait lost/exit 90", static call => call.JoinTower(floors: 39, heroLevel: 5)),
    ];

    private static GamePage Page(string name, string steps, Action<Call>? prepare) => new(name) { Steps = steps, Prepare = prepare };

    /// <summary>A player who has used up the day's plays, and would have to pay for another.</summary>
    private static void WithoutPlays(Call call)
    {
        call.JoinTower(floors: 8);
        // Adds as many plays as are left, so none remain whatever the day's limit is: with 3 left,
        // it adds 3. Tower 0 is the one that Enter taps.
        TowerBook book = call.Get<TowerBook>();
        book.plays.Add(book.PlaysLeft(tower: 0, call), call);
    }
}
