using System.Globalization;
using System.Text.RegularExpressions;
using ContentBuilder.Sounds.Synth;

namespace Bench.Sound;

/// <summary>
/// Listens to the game ("bench -- sound"): how long its tunes are and which ones are most alike, then how loud each scene is and how soon it sounds.
/// "sound town" listens only to scenes whose names begin like that, and "sound tunes" only compares the tunes.
/// </summary>
internal static class SoundBench
{
    /// <summary>The bounds: the highest true peak in dB, and the longest silence at the beginning of a scene in seconds.</summary>
    private const double HighestPeak = -1, LongestSilence = 0.5;

    public static bool Run(string[] words)
    {
        (string Name, string[] Options, string Tour)[] scenes = [.. SoundScenes.All().Where(scene => IsWanted(scene.Name))];
        if (scenes.Length == 0 && !IsWanted("tunes"))
        {
            Console.WriteLine($"No scene's name begins with {string.Join(" or ", words)}.");
            return false;
        }

        bool holds = !IsWanted("tunes") || TuneBench.Run();
        if (scenes.Length == 0)
        {
            return holds;
        }

        Console.WriteLine($"\n{"scene",-24}{"LUFS",8}{"peak dB",9}{"silent at first s",19}{"longest gap s",15}");
        foreach ((_, string[] options, string tour) in scenes)
        {
            using Recording recording = Recording.Play(ProgramMeasurements.Program, options, tour);
            foreach ((string part, Wave heard) in recording.Parts())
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
        using Recording recording = Recording.Play(ProgramMeasurements.Program, SoundScenes.Grown, SoundScenes.FightInAllLands(seconds: 6));
        return double.Parse(Regex.Match(recording.Output, @"measured home: .* (\d+) MB now").Groups[1].Value, CultureInfo.InvariantCulture);
    }

    /// <summary>The seconds from a scene's first picture to its tune while all cores are busy with something else: the longest of all tries.</summary>
    public static double WaitForTune()
    {
        const int Tries = 3;
        using var end = new CancellationTokenSource();
        Thread[] others = [.. Enumerable.Range(0, Environment.ProcessorCount).Select(_ => new Thread(() => KeepBusy(end.Token)))];
        Array.ForEach(others, static thread => thread.Start());
        try
        {
            return Enumerable.Range(0, Tries).SelectMany(static _ => SoundScenes.Beginnings).Max(static scene =>
            {
                using Recording recording = Recording.Play(ProgramMeasurements.Program, scene.Options, scene.Tour, hasEffects: false);
                return Hearing.Of(recording.Parts().Single().Heard).Late;
            });
        }
        finally
        {
            end.Cancel();
            Array.ForEach(others, static thread => thread.Join());
        }
    }

    private static void KeepBusy(CancellationToken end)
    {
        while (!end.IsCancellationRequested)
        {
            Thread.SpinWait(iterations: 1000);
        }
    }
}
