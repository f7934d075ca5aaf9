using Bench.Campaign;
using Hollin.TovRPG;

namespace Bench.Sound;

/// <summary>The scenes in which the sound is measured, as tours that the program plays.</summary>
internal static class SoundScenes
{
    private const int Lands = Tov_Data.Chapters;

    /// <summary>The land in which the player, who comes from the last one, runs out of tickets. Then five hours pass, which bring new ones.</summary>
    private const int MoreTickets = 8;

    /// <summary>The program's options for an account that has reached all lands.</summary>
    public static readonly string[] Grown = ["--days", "60", "--language", "en"];

    /// <summary>The scenes in which the program can begin, each from its first picture on. The title's is drawn a frame after its objects are there.</summary>
    public static readonly (string[] Options, string Tour)[] Beginnings =
    [
        (["--language", "en"], "wait \"Mini-game\" 60\nsleep 0.02\nmeasure -\nsleep 5\nmeasure title"),
        (["--days", "1", "--language", "en"], "wait MenuUI 60\ngone loading 60\nmeasure -\nsleep 5\nmeasure town"),
    ];

    /// <summary>The tours, each with the program's options. A tour records a part of its own from each measure to the next.</summary>
    public static IEnumerable<(string Name, string[] Options, string Tour)> All()
    {
        yield return ("title", ["--language", "en"], """
            wait "Mini-game" 20
            measure -
            sleep 12
            measure title
            """);
        yield return ("town", ["--days", "1", "--language", "en"], """
            wait MenuUI 30
            gone loading 30
            measure -
            sleep 10
            measure town
            tap shop
            sleep 1
            tap toDraws
            gone busy
            measure -
            sleep 6
            measure shop
            tap elevenHeroes/buy
            tap ok
            wait drawnHero 30
            measure -
            sleep 12
            measure draw-of-eleven
            """);
        yield return ("arena", ["--days", "14", "--guild", "--language", "en"], """
            wait guideMission 30
            gone loading
            tap world
            wait arena
            gone toWorld
            tap arena
            wait find
            gone toWorld
            tap find
            wait opponent
            tap fight
            wait duel 30
            gone loading
            measure -
            sleep 20
            measure arena
            """);
        yield return ("tower", ["--days", "14", "--language", "en"], """
            wait guideMission 30
            gone loading
            tap world
            wait tower
            gone toWorld
            tap tower
            wait tower1/openLock
            tap tower0
            wait climb
            gone toWorld
            tap toFormation
            wait "The first hero leads"
            tap confirm
            gone busy
            tap climb
            wait enemy0 30
            gone loading
            measure -
            sleep 20
            measure tower
            """);
        yield return ("raid", ["--days", "14", "--guild", "--language", "en"], """
            wait guideMission 30
            gone loading
            tap world
            wait guild
            gone toWorld
            tap guild
            wait raidDoor
            gone busy
            sleep 1
            tap raidDoor
            wait startRaid
            gone toWorld
            gone busy
            tap startRaid
            wait scorePanel 30
            gone loading
            measure -
            tap auto
            sleep 30
            measure raid
            """);
        yield return ("war", ["--days", "7", "--war", "--language", "en"], """
            wait guideMission 30
            gone loading
            tap world
            gone toWorld
            tap guild
            gone busy
            clock +5h
            wait "At war"
            tap warDoor
            wait "The war has begun" 30
            measure -
            tap ok
            sleep 10
            measure sea
            tap myShip
            tap attack
            tap takenCell
            sleep 0.5
            tap fight
            tap ok
            wait pause 30
            gone loading
            measure -
            sleep 20
            measure war
            """);
        yield return ("lands", Grown, FightInAllLands(seconds: 15));
        for (int land = 1; land <= Lands; land++)
        {
            // With half as many levels again as players have by then, the squad surely reaches the boss.
            int lastStage = land * Tov_Data.StagesInChapter;
            int level = (int)Progress.At(lastStage).Level * 3 / 2;
            yield return ($"boss {land}", ["--battle", $"stage={lastStage}", $"level={level}", "grade=4", "--language", "en"], $"""
                wait alarm 120
                sleep 3
                measure -
                sleep 10
                measure boss-{land}
                """);
        }

        yield return ("crowd", ["--battle", "stage=120", "level=135", "grade=4", "crowd=30", "--language", "en"], """
            wait readyGo 30
            measure -
            sleep 60
            measure crowd
            """);
    }

    /// <summary>A grown player fights for a moment in each land, beginning with the last, and comes home.</summary>
    public static string FightInAllLands(int seconds)
    {
        // The number of a land's first stage shows that its map is there, and not still that of the land before.
        IEnumerable<string> lands = Enumerable.Range(1, Lands).Reverse().Select(land => $"""
            wait "{((land - 1) * Tov_Data.StagesInChapter) + 1}" 20
            sleep 1
            tap stage0
            wait start
            tap start
            wait pause 40
            gone loading 30
            measure -
            sleep {seconds}
            measure land-{land}
            tap pause
            tap "Leave"
            wait "You have paid"
            tap ok
            wait stage0 40
            gone loading 30
            {(land == MoreTickets ? "clock +5h" : "")}
            {(land > 1 ? "tap previous" : "tap home")}
            """);
        return $"""
            wait MenuUI 30
            gone loading 30
            tap world
            wait setOff
            tap setOff
            {string.Join('\n', lands)}
            measure -
            sleep 5
            measure home
            """;
    }
}
