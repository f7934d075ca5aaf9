using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Stagecraft;

namespace ContentBuilder.Preview;

/// <summary>
/// Draws templates of the finished packages side by side. Each cell holds templates joined by "+"; "x40" among them moves the camera there.
/// </summary>
internal sealed class PreviewSheet(string contentFolder)
{
    private const int LabelHeight = 14;

    /// <summary>The width and height in world units that a cell shows.</summary>
    public Vector2 View { get; set; } = new(2.2f, 2.2f);

    /// <summary>How far the lower edge of a cell lies below the world's 0.</summary>
    public float Below { get; set; } = 0.2f;

    /// <summary>Pixels in a world unit. At the usual number things are as large as in a battle in a window 720 pixels high.</summary>
    public float Scale { get; set; } = Sprite.UnitsPerWorldUnit;

    /// <summary>The most cells beside each other.</summary>
    public int MostColumns { get; set; } = 10;

    /// <summary>The colour behind everything.</summary>
    public SKColor Ground { get; set; } = SKColor.Parse("#B9CFA6");

    public void Write(string file, IReadOnlyList<string> cells)
    {
        var size = new SKSizeI((int)(View.X * Scale), (int)(View.Y * Scale));
        int label = cells.Count > 1 ? LabelHeight : 0;
        int columns = Math.Min(MostColumns, cells.Count);
        int rows = (cells.Count + columns - 1) / columns;
        using SKSurface surface = SKSurface.Create(new SKImageInfo(size.Width * columns, (size.Height + label) * rows));
        surface.Canvas.Clear(Ground);
        using var font = new SKFont(SKTypeface.Default, 10);
        using var ink = new SKPaint { Color = SKColor.Parse("#3A2A26"), IsAntialias = true };
        for (int i = 0; i < cells.Count; i++)
        {
            SKRect area = SKRect.Create(i % columns * size.Width, i / columns * (size.Height + label), size.Width, size.Height);
            Draw(surface.Canvas, cells[i], area);
            if (label > 0)
            {
                surface.Canvas.DrawText(cells[i], area.MidX, area.Bottom + 10, SKTextAlign.Center, font, ink);
            }
        }

        using SKImage image = surface.Snapshot();
        using SKData png = image.Encode(SKEncodedImageFormat.Png, 100);
        File.WriteAllBytes(file, png.ToArray());
    }

    private void Draw(SKCanvas canvas, string cell, SKRect area)
    {
        using var stage = new Stage(new StageSetup { ContentFolder = contentFolder, Seed = 1 });
        string[] words = cell.Split('+');
        string? cameraPlace = Array.Find(words, static word => word.StartsWith('x'));
        float x = cameraPlace == null ? 0 : float.Parse(cameraPlace[1..], CultureInfo.InvariantCulture);
        var view = new Box(new Vector2(x - (View.X / 2), -Below), View);
        Node camera = stage.Create("Camera");
        camera.Position = view.Centre;
        camera.Add<Camera>().Size = View.Y / 2;
        var shown = new List<(PreviewedTemplate Template, Node Node)>();
        foreach (PreviewedTemplate template in words.Where(static word => !word.StartsWith('x')).Select(PreviewedTemplate.Parse))
        {
            if (template.PutOn(stage) is { } node)
            {
                shown.Add((template, node));
            }
        }

        // The first frame starts the components. One of them gives enemies their own pictures.
        stage.RunFrame();
        shown.ForEach(static pair => pair.Template.Pose(pair.Node));
        StagePicture.Draw(canvas, stage, view, area);
    }
}
