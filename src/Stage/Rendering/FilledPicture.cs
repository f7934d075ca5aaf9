using System.Numerics;

namespace Stagecraft;

/// <summary>Draws the part of a picture that its fill shows.</summary>
internal static class FilledPicture
{
    /// <param name="area">The place of the whole picture.</param>
    public static void Paint(SpriteBrush sprites, Picture picture, Box area, in Matrix3x2 matrix, Colour colour)
    {
        float part = Math.Clamp(picture.Fill, 0, 1);
        if (part <= 0)
        {
            return;
        }

        Vector2 size = area.Size;
        Box shown = picture.FillWay switch
        {
            FillWay.Left => new Box(area.Min + new Vector2(size.X * (1 - part), 0), size with { X = size.X * part }),
            FillWay.Up => new Box(area.Min, size with { Y = size.Y * part }),
            _ => new Box(area.Min, size with { X = size.X * part }), // to the right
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
}
