using System.Numerics;
using Matrix3x2 = System.Numerics.Matrix3x2;

namespace Stagecraft;

/// <summary>Draws the part of a picture that its fill shows.</summary>
internal static class FilledPicture
{
    /// <summary>The number of triangles in a full turn.</summary>
    private const int RoundSteps = 32;

    public static void Paint(SpriteBrush sprites, Picture picture, Box area, in Matrix3x2 matrix, Colour colour)
    {
        float part = Math.Clamp(picture.Fill, 0, 1);
        if (part <= 0)
        {
            return;
        }

        if (picture.FillWay == FillWay.Round)
        {
            PaintRound(sprites, picture, area, matrix, colour, part);
            return;
        }

        Vector2 size = area.Size;
        Box shown = picture.FillWay switch
        {
            FillWay.Left => new Box(area.Min + new Vector2(size.X * (1 - part), 0), size with { X = size.X * part }),
            FillWay.Up => new Box(area.Min, size with { Y = size.Y * part }),
            FillWay.Down => new Box(area.Min + new Vector2(0, size.Y * (1 - part)), size with { Y = size.Y * part }),
            _ => new Box(area.Min, size with { X = size.X * part }),
        };
        if (picture.Sprite == null)
        {
            sprites.Fill(shown, matrix, colour);
        }
        else
        {
            sprites.DrawPart(picture.Sprite, area, shown, matrix, colour, picture.IsGrey);
        }
    }

    /// <summary>Paints a fan of triangles from the middle, cut at the rectangle. It has no grey look.</summary>
    private static void PaintRound(SpriteBrush sprites, Picture picture, Box area, in Matrix3x2 matrix, Colour colour, float part)
    {
        Span<Vector2> points = stackalloc Vector2[3];
        Span<Vector2> texturePoints = stackalloc Vector2[3];
        int steps = Math.Max(1, (int)MathF.Ceiling(RoundSteps * part));
        for (int i = 0; i < steps; i++)
        {
            points[0] = area.Centre;
            points[1] = Rim(area, part * i / steps);
            points[2] = Rim(area, part * (i + 1) / steps);
            for (int corner = 0; corner < 3; corner++)
            {
                texturePoints[corner] = (points[corner] - area.Min) / area.Size;
            }

            sprites.Triangle(picture.Sprite, points, texturePoints, matrix, colour);
        }
    }

    /// <summary>The point on the edge of the rectangle in a direction, which is a part of a full turn, clockwise from the top.</summary>
    private static Vector2 Rim(Box area, float turn)
    {
        const float NotZero = 1e-5f;
        (float sin, float cos) = MathF.SinCos(turn * MathF.Tau);
        var way = new Vector2(sin, cos);
        Vector2 half = area.Size / 2;
        float reach = Math.Min(half.X / Math.Max(Math.Abs(way.X), NotZero), half.Y / Math.Max(Math.Abs(way.Y), NotZero));
        return area.Centre + (way * reach);
    }
}
