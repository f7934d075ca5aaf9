using System.Text.RegularExpressions;
using ContentBuilder.Sounds;

namespace Bench.Sound;

/// <summary>Compares the notes of all tunes. A tune's version for the night, and what a fight adds to it, are like it on purpose and don't count.</summary>
internal static class TuneBench
{
    /// <summary>The bound for the likeness of two tunes.</summary>
    private const double MostAlike = 0.5;

    /// <summary>Prints for each tune the one that is most like it. Returns false if two are too much alike.</summary>
    public static bool Run()
    {
        Tune[] tunes = [.. SoundSource.ReadTunes(ProgramMeasurements.Root)
            .Where(static sound => Regex.IsMatch(sound.Name, @"^bg\d\d$"))
            .Select(static sound => new Tune(sound.Name, sound.Tune!, new Likeness(sound.Tune!)))];
        Console.WriteLine("tune    seconds  most like      title");
        bool areDifferent = true;
        foreach (Tune tune in tunes)
        {
            Tune closest = tunes.Where(other => other != tune).MaxBy(other => tune.Notes.To(other.Notes))!;
            double likeness = tune.Notes.To(closest.Notes);
            areDifferent &= likeness <= MostAlike;
            string verdict = likeness <= MostAlike ? "" : " (too much alike)";
            Console.WriteLine(FormattableString.Invariant(
                $"{tune.Name,-8}{tune.Notes.Seconds,7:0}  {closest.Name,-8}{likeness,5:0.00}  {tune.Source.Score.Title}{verdict}"));
        }

        return areDifferent;
    }

    private sealed record Tune(string Name, TuneSource Source, Likeness Notes);
}
