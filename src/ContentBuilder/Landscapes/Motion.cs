using System.Text.Json;
using ContentBuilder.Building;

namespace ContentBuilder.Landscapes;

/// <summary>How the wind, the water or a fire moves some pieces: to and fro without end.</summary>
/// <param name="Pieces">Names of pieces, or of their folders.</param>
/// <param name="Time">Seconds to and fro.</param>
/// <param name="Turn">Degrees to either side.</param>
/// <param name="Rise">World units up and down.</param>
/// <param name="Stretch">Part of the height.</param>
internal sealed record Motion(string Name, string[] Pieces, double Time, double Turn = 0, double Rise = 0, double Stretch = 0);

/// <summary>The clips of all motions. Each comes in several paces, so that no two neighbours nod together.</summary>
internal static class MotionGraphs
{
    /// <summary>The object that a clip moves.</summary>
    public const string Moved = "piece";

    private static readonly double[] Paces = [1, 1.13, 0.91, 1.29];

    /// <summary>The graph that moves a piece, if any does.</summary>
    public static string? For(ThemeBook book, string piece, int place) =>
        book.Motions.FirstOrDefault(motion => motion.Pieces.Any(name => name == piece || piece.StartsWith(name + "/", StringComparison.Ordinal))) is { } found
            ? $"{SkyStep.Package}/{found.Name}-{place % Paces.Length}"
            : null;

    public static void Add(ThemeBook book, Output output)
    {
        foreach (Motion motion in book.Motions)
        {
            foreach ((int i, double pace) in Paces.Index())
            {
                output.Add(SkyStep.Package, $"animation/{motion.Name}-{i}", Graph(motion, motion.Time * pace, i % 2 == 0 ? 1 : -1));
            }
        }
    }

    private static string Graph(Motion motion, double time, int side)
    {
        var tracks = new Dictionary<string, double[][]>();
        void Track(string what, double middle, double swing)
        {
            if (swing != 0)
            {
                tracks[$"{Moved}:{what}"] = [[0, middle - (swing * side)], [time / 2, middle + (swing * side)], [time, middle - (swing * side)]];
            }
        }

        Track("turn", 0, motion.Turn);
        Track("y", 0, motion.Rise);
        Track("scaleY", 1, motion.Stretch);
        return JsonSerializer.Serialize(new { clips = new Dictionary<string, object> { ["move"] = new { length = time, loop = true, tracks } } });
    }
}
