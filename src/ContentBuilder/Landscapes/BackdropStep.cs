using System.Numerics;
using ContentBuilder.Building;
using ContentBuilder.Drawing;
using ContentBuilder.Paper;
using CsvHelper;
using SkiaSharp;
using Sprite = Stagecraft.Sprite;

namespace ContentBuilder.Landscapes;

/// <summary>A line of content/art/stages/backdrops.csv: a still picture of a part of a landscape, by day.</summary>
/// <param name="Package">Where the sprite goes.</param>
/// <param name="Name">What it is called there.</param>
/// <param name="Theme">The landscape.</param>
/// <param name="Stage">The stage, from 1, whose arrangement of the landscape's things is shown.</param>
/// <param name="X">The middle of the picture, in world units from the middle of a battle's first view.</param>
/// <param name="Y">The same, upwards.</param>
/// <param name="Width">In units of the design.</param>
/// <param name="Height">In units of the design.</param>
/// <param name="Zoom">1 shows things as large as a battle does.</param>
[CsvRecord]
internal sealed partial record Backdrop(string Package, string Name, string Theme, int Stage, float X, float Y, int Width, int Height, float Zoom);

/// <summary>Paints landscapes for screens, which would otherwise have to load a whole theme for one small view.</summary>
public sealed class BackdropStep : IStep
{
    private const string List = $"{StageArt.Folder}/backdrops.csv";

    /// <summary>Pixels in a unit of the design. Scenery lies behind what matters, so it needs fewer than other sprites.</summary>
    private const float Pixels = 1.25f;

    public string Name => "backdrops";

    public IEnumerable<string> Inputs => [StageArt.Pieces, StageArt.Themes, List];

    public void Make(string root, Output output)
    {
        var pieces = new PieceFolder(Path.Combine(root, StageArt.Pieces));
        ThemeBook book = ThemeBook.Read(Path.Combine(root, StageArt.Themes));
        using CsvReader reader = CsvReader.FromFile(Path.Combine(root, List));
        Parallel.ForEach(reader.GetRecords<Backdrop>().ToArray(), (line, _, i) =>
        {
            if (book.Themes.TryGetValue(line.Theme, out Theme? theme))
            {
                SKBitmap picture = Paint(line, theme, new Layout(book, pieces), new ThemeSprites(book, theme, pieces));
                output.Add(line.Package, new SpriteSource(line.Name, picture) { Size = new Vector2(line.Width, line.Height) });
            }
            else
            {
                // The first line has the names of the columns.
                output.Problem($"{List}({i + 2}): there is no theme '{line.Theme}'");
            }
        });
    }

    private static SKBitmap Paint(Backdrop line, Theme theme, Layout layout, ThemeSprites sprites)
    {
        var bitmap = new SKBitmap((int)(line.Width * Pixels), (int)(line.Height * Pixels), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(theme.Sky[0]);

        // From here on the canvas counts in world units, with y going down.
        canvas.Translate(bitmap.Width / 2f, bitmap.Height / 2f);
        canvas.Scale(Pixels * Sprite.UnitsPerWorldUnit * line.Zoom);
        canvas.Translate(-line.X, line.Y);

        var made = new Dictionary<SpriteKey, SpriteSource>();
        Placed[] light = PaintSky(canvas, line, theme);
        IEnumerable<Placed> things = layout.Layers(theme, line.Stage).SelectMany(static layer => layer.Things);
        foreach (Placed thing in light.Concat(things))
        {
            if (!made.TryGetValue(thing.Sprite, out SpriteSource? sprite))
            {
                // The second sprite would be that of lit windows, which isn't needed by day.
                made[thing.Sprite] = sprite = sprites.Make(thing.Sprite).First();
            }

            Vector2 size = sprite.Size / Sprite.UnitsPerWorldUnit;
            using SKImage image = SKImage.FromBitmap(sprite.Picture);
            canvas.Save();
            canvas.Translate((float)thing.X, (float)-thing.Y);
            canvas.Scale((float)(thing.Flipped ? -thing.Scale : thing.Scale), (float)thing.Scale);
            canvas.DrawImage(image, SKRect.Create(-sprite.Pivot.X * size.X, (sprite.Pivot.Y - 1) * size.Y, size.X, size.Y), Pictures.Smooth);
            canvas.Restore();
        }

        return bitmap;
    }

    /// <summary>
    /// Paints the sky as rings around a place in view, even for themes whose sky has waves in the game. Returns the sun or the moon that hangs there, if any.
    /// </summary>
    private static Placed[] PaintSky(SKCanvas canvas, Backdrop line, Theme theme)
    {
        // In world units: to the right of the picture's middle, and above the floor.
        const float BesideMiddle = 1.2f, UsualHeight = 7;
        var light = new SKPoint(line.X + BesideMiddle, (float)((theme.Light?.Y ?? UsualHeight) + Layout.Floor));
        for (int i = 1; i < theme.Sky.Length; i++)
        {
            using var paint = new SKPaint { Color = theme.Sky[i], IsAntialias = true };
            canvas.DrawCircle(light.X, -light.Y, (float)SkyTemplate.Radius(theme.Sky.Length - 1 - i), paint);
        }

        return theme.Light is { } lamp ? [new Placed(new SpriteKey("sky/" + lamp.Piece, "sky"), light.X, light.Y)] : [];
    }
}
