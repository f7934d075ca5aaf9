using System.Globalization;
using System.Text.RegularExpressions;
using Stagecraft;

namespace Bench.Sound;

/// <summary>Compares the notes of all tunes.</summary>
internal static class TuneBench
{
    /// <summary>The bound for the likeness of two tunes.</summary>
    private const double MostAlike = 0.5;

    /// <summary>Prints for each tune the one that is most like it. Returns false if two are too much alike.</summary>
    public static bool Run()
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
}
