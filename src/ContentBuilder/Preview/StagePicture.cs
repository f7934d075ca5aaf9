using System.Numerics;
using ContentBuilder.Drawing;
using SkiaSharp;
using Stagecraft;

namespace ContentBuilder.Preview;

/// <summary>Draws the sprites of a stage as the game does, without a graphics card.</summary>
internal static class StagePicture
{
    private static readonly Dictionary<(SpriteImage Pixels, bool IsGrey), SKImage> Images = [];

    /// <param name="view">The part of the world that is drawn. It fills the width of the area, and so should have the same shape.</param>
    /// <param name="area">The part of the canvas on which it is drawn.</param>
    public static void Draw(SKCanvas canvas, Stage stage, Box view, SKRect area)
    {
        float scale = area.Width / view.Size.X;
        canvas.Save();
        canvas.ClipRect(area);
        canvas.Translate(area.Left, area.Top);

        // In the world y points up, and on a canvas it points down.
        canvas.Scale(scale, -scale);
        canvas.Translate(-view.Min.X, -view.Max.Y);
        IEnumerable<SpriteView> views = stage.Roots.SelectMany(static node => node.GetAllBelow<SpriteView>());
        foreach (SpriteView sprite in views.Where(static v => v.IsEnabled).OrderBy(static v => v.Layer).ThenBy(static v => v.Order))
        {
            Draw(canvas, sprite);
        }

        canvas.Restore();
    }

    private static void Draw(SKCanvas canvas, SpriteView view)
    {
        if (view.Sprite is not { Image: { } pixels } sprite || view.Colour.A <= 0)
        {
            return;
        }

        Vector2 size = view.ActualSize;
        Vector2 corner = -sprite.Pivot * size;
        Matrix3x2 world = view.Node.World;
        canvas.Save();
        canvas.Concat(new SKMatrix(world.M11, world.M21, world.M31, world.M12, world.M22, world.M32, 0, 0, 1));

        // An image is drawn downwards from its upper left corner, so here y points down again.
        canvas.Translate(corner.X, corner.Y + size.Y);
        canvas.Scale(1, -1);
        canvas.Scale(view.FlipX ? -1 : 1, view.FlipY ? -1 : 1, size.X / 2, size.Y / 2);
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha(ToByte(view.Colour.A)) };
        if (view.Colour.WithAlpha(1) != Colour.White)
        {
            paint.ColorFilter = SKColorFilter.CreateBlendMode(Tint(view.Colour), SKBlendMode.Modulate);
        }

        canvas.DrawImage(Image(pixels, view.IsGrey), SKRect.Create(size.X, size.Y), Pictures.Smooth, paint);
        canvas.Restore();
    }

    private static SKColor Tint(Colour colour) => new(ToByte(colour.R), ToByte(colour.G), ToByte(colour.B));

    private static byte ToByte(float part) => (byte)(255 * Math.Clamp(part, 0, 1));

    private static SKImage Image(SpriteImage pixels, bool isGrey)
    {
        if (!Images.TryGetValue((pixels, isGrey), out SKImage? image))
        {
            byte[] bytes = pixels.ReadInside();
            if (isGrey)
            {
                SpriteImage.MakeGrey(bytes);
            }

            var info = new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            Images[(pixels, isGrey)] = image = SKImage.FromPixelCopy(info, bytes);
        }

        return image;
    }
}
