using System.Text.Json;
using ContentBuilder.Building;

namespace ContentBuilder.Landscapes;

/// <summary>How the wind, the water or a fire moves some pieces: to and fro without end.</summary>
/// <param name="Pieces">The names of the pieces that move so, or of their folders.</param>
/// <param name="Time">The seconds that it takes to and fro.</param>
/// <param name="Turn">How far they lean to either side, in degrees.</param>
/// <param name="Rise">How far they go up and down, in world units.</param>
/// <param name="Stretch">By which part of their height they grow and shrink.</param>
internal sealed record Motion(string Name, string[] Pieces, double Time, double Turn = 0, double Rise = 0, double Stretch = 0);

/// <summary>Makes the clips of all motions. Each comes in several paces, so that neighbours don't move in step.</summary>
internal static class MotionGraphs
{
    /// <summary>The object that a clip moves.</summary>
    public const string Moved = "piece";

    /// <summary>Factors on the time of a motion.</summary>
    private static readonly double[] Paces = [1, 1.13, 0.91, 1.29];

    /// <summary>The graph that moves a piece, if any does.</summary>
    /// <param name="place">The thing's number among its neighbours, which decides about its pace.</param>
    public static string? For(ThemeBook book, string piece, int place)
    {
        bool Moves(string name) => name == piece || piece.StartsWith(name + "/", StringComparison.Ordinal);
        Motion? found = Array.Find(book.Motions, motion => Array.Exists(motion.Pieces, Moves));
        return found == null ? null : $"{SkyStep.Package}/{found.Name}-{place % Paces.Length}";
    }

    public static void Add(ThemeBook book, Output output)
    {
        foreach (Motion motion in book.Motions)
        {
            foreach ((int i, double pace) in Paces.Index())
            {
                // Every second one begins to the other side.
                int side = i % 2 == 0 ? 1 : -1;
                output.Add(SkyStep.Package, $"animation/{motion.Name}-{i}", Graph(motion, motion.Time * pace, side));
            }
        }
    }

    private static string Graph(Motion motion, double time, int side)
    {
        var tracks = new Dictionary<string, double[][]>();

        // Moves a value from one end of its swing to the other and back.
        void Track(string what, double middle, double swing)
        {
            if (swing != 0)
            {
                double start = middle - (swing * side);
                double turningPoint = middle + (swing * side);
                tracks[$"{Moved}:{what}"] = [[0, start], [time / 2, turningPoint], [time, start]];
            }
        }

        Track("turn", middle: 0, motion.Turn);
        Track("y", middle: 0, motion.Rise);
        Track("scaleY", middle: 1, motion.Stretch);
        return JsonSerializer.Serialize(new { clips = new Dictionary<string, object> { ["move"] = new { length = time, loop = true, tracks } } });
    }
}
