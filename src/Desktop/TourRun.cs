/*
 * Plays a tour's script against the game window, one step for each call of Advance. The
 * constructor reads the script and subscribes to the tour's events; if reading fails, tour stays
 * null, so CanBegin must be checked before the first Advance. Advance returns false once the tour
 * is over, and from then on HasPassed tells how it ended.
 */
using System.Diagnostics;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.Desktop;

/// <summary>Plays a tour's script in the window, and prints what it measures and where it fails.</summary>
internal sealed class TourRun : IScriptRun
{
    private readonly string file;
    private readonly StageWindow window;
    private readonly Tour? tour;

    /// <summary>The most draw calls that a frame has had since the last measurement.</summary>
    private int mostBatches;

    public TourRun(string file, StageWindow window, ITourHost host)
    {
        this.file = file;
        this.window = window;
        try
        {
            tour = new Tour(TourStep.Read(File.ReadAllText(file)), host);
            tour.Located += TellPlace;
            tour.Measured += TellMeasurement;
        }
        catch (Exception fault) when (fault is FormatException or IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"{file}: {fault.Message}");
        }
    }

    /// <summary>Whether the script could be read.</summary>
    public bool CanBegin => tour != null;

    /// <summary>
    /// Also false while the tour still runs, and when there is no tour, since the pattern doesn't
    /// match null.
    /// </summary>
    public bool HasPassed => tour is { IsOver: true, Failure: null };

    public bool Advance()
    {
        // Taken before the tour moves on, so that a measurement reported during that step counts
        // it.
        mostBatches = Math.Max(mostBatches, window.Painter.Batches);
        tour!.Advance();
        if (!tour.IsOver)
        {
            return true;
        }

        if (tour.Failure is { } failure)
        {
            // Drops the script's folder and swaps its extension: "tours/menu.txt" gives
            // "menu.failed.png".
            string picture = Path.ChangeExtension(Path.GetFileName(file), ".failed.png");
            window.SavePicture(picture);
            Console.Error.WriteLine($"{file}: {failure} See {picture}.");
        }
        else
        {
            Console.WriteLine($"{file}: played to its end.");
        }

        return false;
    }

    private void TellPlace(string target, Vector2 point)
    {
        (int x, int y) = window.ToPixels(point);
        Console.WriteLine($"located {target}: {x} {y}");
    }

    private void TellMeasurement(string name, double longest, double waited)
    {
        using var process = Process.GetCurrentProcess();
        string time = FormattableString.Invariant($"longest frame {longest:0.0} ms, {waited:0.000} s in all");
        // Dividing by 1e6 gives millions of bytes, rounded to whole ones: 2,600,000 prints as 3.
        string drawing = FormattableString.Invariant($"{mostBatches} batches at most, {window.Painter.TextureBytes / 1e6:0} MB of textures");
        string memory = FormattableString.Invariant($"{process.PeakWorkingSet64 / 1e6:0} MB resident at most so far, {process.WorkingSet64 / 1e6:0} MB now");
        Console.WriteLine($"measured {name}: {time}, {drawing}, {memory}");
        // The next measurement starts its own maximum.
        mostBatches = 0;
    }
}
