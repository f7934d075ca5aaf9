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
        Tune[] tunes = [.. TuneNames().Select(name => Open(name, stage))];
        Console.WriteLine("tune    seconds  most like      title");
        bool areDifferent = true;
        foreach (Tune tune in tunes)
        {
            Tune closest = tunes.Where(other => other != tune).MaxBy(other => tune.Notes.To(other.Notes))!;
            double likeness = tune.Notes.To(closest.Notes);
            areDifferent &= likeness <= MostAlike;
            Console.WriteLine(FormattableString.Invariant(
                $"{tune.Name,-8}{tune.Clip.Length,7:0}  {closest.Name,-8}{likeness,5:0.00}  {tune.Clip.Tune!.Score.Title}"));
        }

        return areDifferent;
    }

    /// <summary>The names of the game's tunes, which are "bg01", "bg02" and so on. Only the package's file lists what is in it.</summary>
    private static IEnumerable<string> TuneNames()
    {
        const string Folder = "sound/";
        PackageFile file = PackageFile.Load(Path.Combine(BenchStage.ContentFolder, "sound"));
        IEnumerable<string> tunes = file.EntryNames.Where(static entry => Regex.IsMatch(entry, $@"^{Folder}bg\d\d$"));
        return tunes.Select(static entry => entry[Folder.Length..]).Order(StringComparer.Ordinal);
    }

    private static Tune Open(string name, Stage stage)
    {
        SoundClip clip = stage.Packages.Open("sound")!.Get<SoundClip>(name)!;
        return new Tune(name, clip, new Likeness(clip.Tune!));
    }

    private sealed record Tune(string Name, SoundClip Clip, Likeness Notes);
}
