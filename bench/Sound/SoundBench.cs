using System.Globalization;
using System.Text.RegularExpressions;
using Bench.Campaign;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Sound;

/// <summary>
/// Listens to the game ("bench -- sound"): how long and how loud its tunes are and which two are most alike, then what a player hears in each scene.
/// "sound town" listens only to scenes whose names begin like that, and "sound tunes" only compares the tunes.
/// </summary>
internal static class SoundBench
{
    /// <summary>The bounds: the highest true peak in dB, and the longest silence at the beginning of a scene in seconds.</summary>
    private const double HighestPeak = -1, LongestSilence = 0.5;

    /// <summary>The bound for the likeness of two tunes.</summary>
    private const double MostAlike = 0.5;

    private const int Lands = 15;

    /// <summary>The land in which the player's tickets run out. Then five hours pass, which bring new ones.</summary>
    private const int MoreTickets = 8;

    /// <summary>Fills a squad with a hero of each element and one more. Each filter selects its best hero by itself.</summary>
    private const string Squad = """
        tap fire
        tap slot0
        tap light
        tap slot1
        tap water
        tap slot2
        tap dark
        tap slot3
        tap hero
        tap slot4
        """;

    /// <summary>The program's options for an account that has reached all lands.</summary>
    private static readonly string[] Grown = ["--days", "60", "--language", "en"];

    public static bool Run(string[] words)
    {
        bool holds = !IsWanted("tunes") || CompareTunes();
        Console.WriteLine($"\n{"scene",-24}{"LUFS",8}{"peak dB",9}{"silent at first s",19}{"longest gap s",15}");
        foreach ((_, string[] options, string tour) in Scenes().Where(scene => IsWanted(scene.Name)))
        {
            using Recording recording = Recording.Play(ProgramMeasurements.Program, options, tour);
            foreach ((string part, Stagecraft.Synth.Wave heard) in recording.Parts())
            {
                var hearing = Hearing.Of(heard);
                bool good = hearing.Peak <= HighestPeak && hearing.Late <= LongestSilence;
                holds &= good;
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                    $"{part,-24}{hearing.Loudness,8:0.0}{hearing.Peak,9:0.0}{hearing.Late,19:0.00}{hearing.Gap,15:0.00}{(good ? "" : "  OVER")}"));
            }
        }

        return holds;

        bool IsWanted(string name) => words.Length == 0 || Array.Exists(words, word => name.StartsWith(word, StringComparison.Ordinal));
    }

    /// <summary>The megabytes of memory that the program uses when the player is home after battles in all lands.</summary>
    public static double MemoryAfterLands()
    {
        using Recording recording = Recording.Play(ProgramMeasurements.Program, Grown, FightInAllLands(seconds: 6));
        return double.Parse(Regex.Match(recording.Output, @"measured home: .* (\d+) MB now").Groups[1].Value, CultureInfo.InvariantCulture);
    }

    /// <summary>A grown player fights for a moment in each land, beginning with the last, and comes home.</summary>
    private static string FightInAllLands(int seconds)
    {
        IEnumerable<string> lands = Enumerable.Range(1, Lands).Reverse().Select(land => $"""
            wait stage0 20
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

    /// <summary>Prints for each tune the one that is most like it. Returns false if two are too much alike.</summary>
    private static bool CompareTunes()
    {
        using Stage stage = BenchStage.Open();
        Package sounds = stage.Packages.Open("sound")!;
        Dictionary<string, SoundClip> tunes = PackageFile.Load(Path.Combine(BenchStage.ContentFolder, "sound")).EntryNames
            .Where(static entry => Regex.IsMatch(entry, @"^sound/bg\d\d$"))
            .Select(static entry => entry["sound/".Length..]).Order(StringComparer.Ordinal)
            .ToDictionary(static name => name, name => sounds.Get<SoundClip>(name)!);
        Dictionary<string, Likeness> notes = tunes.ToDictionary(static tune => tune.Key, static tune => new Likeness(tune.Value.Tune!));
        Console.WriteLine($"{"tune",-8}{"s",6}  {"most like",-16}");
        double most = 0;
        foreach ((string name, SoundClip tune) in tunes)
        {
            (string other, double likeness) = notes.Where(pair => pair.Key != name)
                .Select(pair => (pair.Key, Likeness: notes[name].To(pair.Value)))
                .MaxBy(static pair => pair.Likeness);
            most = Math.Max(most, likeness);
            Console.WriteLine(string.Create(
                CultureInfo.InvariantCulture, $"{name,-8}{tune.Length,6:0}  {other} {likeness,-8:0.00}  {tune.Tune!.Score.Title}"));
        }

        return most <= MostAlike;
    }

    /// <summary>The tours, each with the program's options. A tour records a part of its own from each measure to the next.</summary>
    private static IEnumerable<(string Name, string[] Options, string Tour)> Scenes()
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
        yield return ("arena", ["--days", "14", "--guild", "--language", "en"], $"""
            wait guideMission 30
            gone loading
            tap world
            wait arena
            gone toWorld
            tap arena
            wait find
            gone toWorld
            {Squad}
            tap find
            wait opponent
            tap fight
            wait duel 30
            gone loading
            measure -
            sleep 20
            measure arena
            """);
        yield return ("tower", ["--days", "14", "--language", "en"], $"""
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
            {Squad}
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
            tap enemyCell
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
}
