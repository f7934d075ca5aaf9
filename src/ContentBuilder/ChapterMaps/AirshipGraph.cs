using System.Text.Json;
using Hollin.TovRPG;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>
/// The animation graph of the airship on a page of the map, whose hull it moves. In the states "at0" to "at7" it waits at a stage, "sail0" to "sail7" bring it
/// to the next one, and "arrive" brings it from the chapter before. After "sail0" to "sail7" the graph leaves it where it is, and the map puts it to its next
/// place itself.
/// </summary>
internal sealed class AirshipGraph(ChapterWay way)
{
    private const int StageCount = Tov_Data.StagesInChapter;

    /// <summary>
    /// The seconds of a flight: to the next stage, from the last stage to the page's edge, and from the edge to the first stage. For the first two,
    /// <see cref="Tov_MapMenuUI"/> waits a little longer than the flight takes.
    /// </summary>
    private const double ToNextStage = 1.4, ToEdge = 2, FromEdge = 1.2;

    public string Write()
    {
        var clips = new Dictionary<string, object>();
        var moves = new List<object>();

        // The places come before all flights, since a graph begins with its first clip.
        for (int i = 0; i < StageCount; i++)
        {
            clips[$"at{i}"] = Hover(Beside(way.Stages[i]));
        }

        for (int i = 0; i < StageCount; i++)
        {
            clips[$"sail{i}"] = Sail(way.To(i + 1), i == StageCount - 1 ? ToEdge : ToNextStage);
            moves.Add(new { to = $"sail{i}", from = $"at{i}", when = $"next & stage={i}" });
            moves.AddRange(Enumerable.Range(0, StageCount)
                .Where(other => other != i)
                .Select(other => new { to = $"at{other}", from = $"at{i}", when = $"stage={other}" }));
        }

        clips["arrive"] = Sail(way.To(0), FromEdge);
        moves.Add(new { to = "at0", from = "arrive", atEnd = true });
        return JsonSerializer.Serialize(new { clips, moves });
    }

    /// <summary>A clip in which the airship waits at a place, and floats up and down.</summary>
    private static object Hover(SKPoint at)
    {
        const double Seconds = 2.4;
        const float Height = 7;
        var tracks = new Dictionary<string, object>
        {
            ["hull:x"] = new object[] { new object[] { 0, at.X } },
            ["hull:y"] = new object[]
            {
                new object[] { 0, at.Y },
                new object[] { Seconds / 2, at.Y + Height },
                new object[] { Seconds, at.Y },
            },
        };
        return new { length = Seconds, loop = true, tracks };
    }

    /// <summary>A clip in which the airship follows a way. Every fourth point of it, with the first and the last, is enough for a smooth flight.</summary>
    private static object Sail(SKPoint[] points, double seconds)
    {
        var x = new List<object[]>();
        var y = new List<object[]>();
        for (int i = 0; i < points.Length; i += 4)
        {
            double time = Math.Round(seconds * i / (points.Length - 1), 3);
            SKPoint at = Beside(points[i]);
            x.Add([time, MathF.Round(at.X, 1), "line"]);
            y.Add([time, MathF.Round(at.Y, 1), "line"]);
        }

        return new { length = seconds, tracks = new Dictionary<string, object> { ["hull:x"] = x, ["hull:y"] = y } };
    }

    /// <summary>
    /// The airship hovers beside a stage or the way: above it, but lower in the upper right corner, where the card of the guide mission lies.
    /// </summary>
    private static SKPoint Beside(SKPoint at)
    {
        // This is 1 in that corner and 0 far from it. Between them the airship's place changes little by little.
        float inCorner = Math.Clamp((at.X - 200) / 120, 0, 1) * Math.Clamp((at.Y + 60) / 100, 0, 1);

        // Far from the corner the airship is 52 units to the right and 56 above, and in the corner 74 to the right and 14 above.
        return at + new SKPoint(52 + (22 * inCorner), 56 - (42 * inCorner));
    }
}
