using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Xml.Linq;
using ContentBuilder.Building;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using SkiaSharp;

namespace ContentBuilder.ChapterMaps;

/// <summary>What lies on the picture of a land: the trail that open stages have, the stages, and how the airship sails.</summary>
internal sealed class PageTemplate(string package, int chapter, ChapterWay way, ChapterRow land)
{
    private const int Stages = Tov_Data.StagesInChapter;

    /// <summary>The trail stops so far before the stages on both sides.</summary>
    private const float Gap = 40;

    /// <summary>The trail's dots: from one to the next, and the radius of a dot with and without its edge.</summary>
    private const float DotDistance = 21, EdgeRadius = 6.4f, DotRadius = 4.2f;

    /// <summary>
    /// The seconds of a flight: to the next stage, from the last stage to the page's edge, and from the edge to the first stage. The map waits a little longer
    /// than the first two.
    /// </summary>
    private const double ToNextStage = 1.4, ToEdge = 2, FromEdge = 1.2;

    private static readonly SKColor Edge = SKColor.Parse("#6B4A3A");
    private static readonly SKColor Dot = SKColor.Parse("#FFF7E4");

    /// <summary>The pictures of the trail: a row of dots to each stage from the one before.</summary>
    public IEnumerable<SpriteSource> Trails() => Enumerable.Range(0, Stages).Select(stage =>
    {
        SKPoint[] points = Trail(stage);
        SKRect box = Around(points);
        const float Pixels = SpriteSource.PixelsPerUnit;
        (int width, int height) = ((int)MathF.Ceiling(box.Width * Pixels), (int)MathF.Ceiling(box.Height * Pixels));
        var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(Pixels, -Pixels);
        canvas.Translate(-box.Left, -box.Bottom);
        foreach (SKPoint point in Spread(points, DotDistance))
        {
            using SKPaint edge = Brush.Paint(Edge);
            using SKPaint dot = Brush.Paint(Dot);
            canvas.DrawCircle(point, EdgeRadius, edge);
            canvas.DrawCircle(point, DotRadius, dot);
        }

        return new SpriteSource($"trail-{stage}", bitmap, new Vector2(0.5f));
    });

    /// <summary>The template of the page.</summary>
    public string Write()
    {
        var root = new XElement("object",
            new XAttribute("size", $"{ChapterWay.Size.X} {ChapterWay.Size.Y}"),
            new XElement("Picture", new XAttribute("sprite", $"{package}/land"), new XAttribute("takesPointer", "no")),
            new XElement("ChapterLand",
                new XAttribute("stages", References("stage")),
                new XAttribute("line", References("trail")),
                new XAttribute("ship", $"{package}/ship"),
                new XAttribute("tune", $"sound/{land.music}"),
                land.drums.Length > 0 ? new XAttribute("drums", $"sound/{land.drums}") : null));
        for (int i = 0; i < Stages; i++)
        {
            SKRect box = Around(Trail(i));
            root.Add(new XElement("object",
                new XAttribute("id", $"trail{i}"),
                new XAttribute("at", Text(new SKPoint(box.MidX, box.MidY))),
                new XAttribute("size", Text(new SKPoint(box.Width, box.Height))),
                new XElement("Picture", new XAttribute("sprite", $"{package}/trail-{i}"), new XAttribute("takesPointer", "no"))));
        }

        // Farther ones first.
        foreach ((int i, SKPoint at) in way.Stages.Index().OrderByDescending(static pair => pair.Item.Y))
        {
            root.Add(new XElement("use",
                new XAttribute("template", "menuui/map-stage"),
                new XAttribute("id", $"stage{i}"),
                new XAttribute("at", Text(at)),
                new XAttribute("number", ((chapter - 1) * Stages) + i + 1)));
        }

        return root.ToString();
    }

    /// <summary>
    /// The animation graph of the airship. In the states "at0" to "at7" it waits at a stage, "sail0" to "sail7" bring it to the next one, and "arrive"
    /// brings it from the chapter before. No move leads on from "sail0" to "sail7": when the next stage is chosen, the map puts the airship there itself.
    /// </summary>
    public string Ship()
    {
        // While it waits, the airship floats up and down.
        const double FloatSeconds = 2.4;
        const float FloatHeight = 7;
        var clips = new Dictionary<string, object>();
        var moves = new List<object>();

        // The places come before all flights, since a graph begins with its first clip.
        for (int i = 0; i < Stages; i++)
        {
            SKPoint at = Beside(way.Stages[i]);
            clips[$"at{i}"] = new
            {
                length = FloatSeconds,
                loop = true,
                tracks = new Dictionary<string, object>
                {
                    ["hull:x"] = new object[] { new object[] { 0, at.X } },
                    ["hull:y"] = new object[]
                    {
                        new object[] { 0, at.Y },
                        new object[] { FloatSeconds / 2, at.Y + FloatHeight },
                        new object[] { FloatSeconds, at.Y },
                    },
                },
            };
        }

        for (int i = 0; i < Stages; i++)
        {
            clips[$"sail{i}"] = Sail(way.To(i + 1), i == Stages - 1 ? ToEdge : ToNextStage);
            moves.Add(new { to = $"sail{i}", from = $"at{i}", when = $"next & stage={i}" });
            moves.AddRange(Enumerable.Range(0, Stages)
                .Where(other => other != i)
                .Select(other => new { to = $"at{other}", from = $"at{i}", when = $"stage={other}" }));
        }

        clips["arrive"] = Sail(way.To(0), FromEdge);
        moves.Add(new { to = "at0", from = "arrive", atEnd = true });
        return JsonSerializer.Serialize(new { clips, moves });
    }

    /// <summary>A clip in which the airship follows a way. Every fourth point of it is enough for a smooth flight.</summary>
    private static object Sail(SKPoint[] points, double seconds)
    {
        object[] Keys(Func<SKPoint, float> part) => [.. points.Index()
            .Where(static pair => pair.Index % 4 == 0)
            .Select(pair => Key(pair.Index, part(Beside(pair.Item))))];
        object[] Key(int index, float value) => [Math.Round(seconds * index / (points.Length - 1), 3), MathF.Round(value, 1), "line"];
        var tracks = new Dictionary<string, object>
        {
            ["hull:x"] = Keys(static point => point.X),
            ["hull:y"] = Keys(static point => point.Y),
        };
        return new { length = seconds, tracks };
    }

    /// <summary>
    /// The airship hovers beside a stage or the way: above it, but lower in the upper right corner, where the card of the guide mission lies.
    /// </summary>
    private static SKPoint Beside(SKPoint at)
    {
        // This is 1 in that corner and 0 far from it.
        float low = Math.Clamp((at.X - 200) / 120, 0, 1) * Math.Clamp((at.Y + 60) / 100, 0, 1);
        return at + new SKPoint(52 + (22 * low), 56 - (42 * low));
    }

    private static string References(string name) => string.Join('|', Enumerable.Range(0, Stages).Select(i => $"#{name}{i}"));

    private static string Text(SKPoint point) => string.Create(CultureInfo.InvariantCulture, $"{point.X:0.#} {point.Y:0.#}");

    /// <summary>The part of the way to a stage on which the trail shows: on the page, and not at a stage.</summary>
    private SKPoint[] Trail(int stage)
    {
        SKPoint[] all = way.To(stage);
        SKPoint[] free = [.. all
            .Where(point => !way.Stages.Any(other => SKPoint.Distance(other, point) < Gap))
            .Where(static point => Math.Abs(point.X) < (ChapterWay.Size.X / 2) + 4)];
        return free.Length > 0 ? free : [all[all.Length / 2]];
    }

    /// <summary>The area of a trail with the whole of its dots.</summary>
    private static SKRect Around(SKPoint[] points)
    {
        const float Room = 8;
        var box = new SKRect(points.Min(static p => p.X), points.Min(static p => p.Y), points.Max(static p => p.X), points.Max(static p => p.Y));
        box.Inflate(Room, Room);
        return box;
    }

    /// <summary>Points at even distances along a way, from its first point to its last.</summary>
    private static IEnumerable<SKPoint> Spread(SKPoint[] points, float distance)
    {
        float length = points.Zip(points.Skip(1), SKPoint.Distance).Sum();
        float step = length / Math.Max(1, MathF.Round(length / distance));
        float next = 0;
        float walked = 0;
        for (int i = 1; i < points.Length; i++)
        {
            float part = SKPoint.Distance(points[i - 1], points[i]);
            for (; next <= walked + part + 0.01f; next += step)
            {
                float share = part > 0 ? (next - walked) / part : 0;
                (SKPoint from, SKPoint to) = (points[i - 1], points[i]);
                yield return new SKPoint(from.X + ((to.X - from.X) * share), from.Y + ((to.Y - from.Y) * share));
            }

            walked += part;
        }
    }
}
