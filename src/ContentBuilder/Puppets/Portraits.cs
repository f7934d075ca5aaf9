using System.Numerics;
using ContentBuilder.Building;
using ContentBuilder.Puppets.Kit;
using SkiaSharp;

namespace ContentBuilder.Puppets;

/// <summary>Draws portraits: head and shoulders on the colour of the element. The head fills the picture, and a hat may be cut off.</summary>
internal sealed class Portraits(PuppetKit kit)
{
    private const string Stance = "portrait";

    /// <summary>The share of the height that head and shoulders fill in a portrait without a ground. The rest is room for hats.</summary>
    private const float BelowHats = 0.66f;

    /// <summary>How far down the picture the neck is, and the part of its width that a head fills.</summary>
    private const float NeckPlace = 0.77f, HeadPart = 0.86f;

    /// <summary>The width from which on a head fills its part of the portrait, in the pieces' units. A smaller head is smaller in the portrait too.</summary>
    private const float SmallestFullHead = 188;

    /// <summary>The joints that a portrait shows: all from the hip up, without what the hands hold.</summary>
    private static readonly string[] AboveTheHip = ["halo", "back", "arm-back", "body", "wear", "tail", "head", "face", "hair", "hat", "arm-front"];

    private readonly PuppetPictures pictures = new(kit);

    /// <summary>Makes a portrait.</summary>
    /// <param name="name">The sprite's name.</param>
    /// <param name="size">The size in window units. If it is narrower than it is high, the sides are cut off.</param>
    /// <param name="round">Whether it is cut to a circle.</param>
    /// <param name="pixelsPerUnit">Pixels in a window unit, of which large pictures may have fewer.</param>
    /// <param name="cutOut">Whether it has no ground, but room for hats.</param>
    public SpriteSource Draw(
        string name, Look look, Vector2 size, bool round = false, float pixelsPerUnit = SpriteSource.PixelsPerUnit, bool cutOut = false)
    {
        Vector2 pixels = size * pixelsPerUnit;
        var bitmap = new SKBitmap((int)pixels.X, (int)pixels.Y, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        if (round)
        {
            using var builder = new SKPathBuilder();
            builder.AddCircle(pixels.X / 2, pixels.Y / 2, (pixels.X / 2) - 0.5f);
            using SKPath circle = builder.Detach();
            canvas.ClipPath(circle, antialias: true);
        }

        if (!cutOut)
        {
            canvas.DrawColor(look.Colours["ground"]);
        }

        float side = cutOut ? pixels.Y * BelowHats : pixels.Y;
        canvas.Translate((pixels.X - side) / 2, pixels.Y - side);
        Draw(canvas, look with { Stance = Stance, Scale = 1 }, side);
        return new SpriteSource(name, bitmap) { Size = size };
    }

    /// <param name="side">The side of the square that head and shoulders fill, in pixels.</param>
    private void Draw(SKCanvas canvas, Look look, float side)
    {
        IEnumerable<string> headAndHair = look.Pieces["head"].Concat(look.Pieces.GetValueOrDefault("hair") ?? []);
        SKRect box = headAndHair.Select(piece => kit.Pieces[piece].Box).Aggregate(SKRect.Union);
        SKMatrix neck = Place(look, kit.Rig.Head);

        // Whoever is drawn smaller stands lower, so that the shoulders still reach the picture's foot.
        const float LowerWhenSmaller = 0.35f;
        float lower = LowerWhenSmaller * Math.Max(0, 1 - look.PortraitZoom);

        // The canvas applies the last of these first: it brings the neck to the origin, then gives the head its size, and then its place in the picture.
        canvas.Translate(side * 0.5f, side * (NeckPlace + lower));
        canvas.Scale(side * HeadPart / Math.Max(box.Width, SmallestFullHead) * look.PortraitZoom);
        canvas.Translate(-neck.TransX - box.MidX, -neck.TransY);
        IEnumerable<Joint> seen = kit.Rig.BackToFront.SelectMany(static group => group)
            .Where(joint => AboveTheHip.Contains(joint.Name) && look.Pieces.ContainsKey(joint.Kind!));
        foreach (Joint joint in seen)
        {
            canvas.Save();
            canvas.Concat(Place(look, joint));
            pictures.Draw(canvas, look, [joint], lightSide: 1);
            canvas.Restore();
        }
    }

    /// <summary>Where a joint is, how it is turned and how large it is, seen from the puppet's root.</summary>
    private SKMatrix Place(Look look, Joint joint)
    {
        Seat seat = kit.Rig.SeatOf(joint, look.Build);
        SKMatrix own = SKMatrix.CreateScale(seat.Size, seat.Size)
            .PostConcat(SKMatrix.CreateRotationDegrees(seat.Angle + kit.Rig.StanceOffset(look.Stance, joint.Name)))
            .PostConcat(SKMatrix.CreateTranslation(seat.X, seat.Y));
        return joint.Parent == null ? own : own.PostConcat(Place(look, joint.Parent));
    }
}
