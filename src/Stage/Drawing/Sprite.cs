using System.Numerics;

namespace Stagecraft;

/// <summary>A picture of an atlas page. Its size is in units of a window 720 high.</summary>
public sealed class Sprite
{
    /// <summary>Screen units in a world unit: a window 720 high shows 11.4 of these.</summary>
    public const float UnitsPerWorldUnit = 720 / 11.4f;

    public required string Name { get; init; }

    public required Vector2 Size { get; init; }

    /// <summary>The point of the sprite that lies on its object, as a part of the size, y up.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Widths of the parts that don't stretch: left, bottom, right, top, in screen units.</summary>
    public Vector4 Border { get; init; }

    /// <summary>How far the drawing hangs out over the body that is laid on a widget's rectangle (cut edge, shadow): left, bottom, right, top.</summary>
    public Vector4 Margin { get; init; }

    /// <summary>The middle repeats in whole steps instead of stretching.</summary>
    public bool Tiled { get; init; }

    /// <summary>The page that holds the pixels; null where nothing draws.</summary>
    internal AtlasPage? Page { get; init; }

    /// <summary>Left, top, width and height on the page, in pixels.</summary>
    internal (int X, int Y, int Width, int Height) Region { get; init; }

    public override string ToString() => Name;

    /// <summary>The rows of the sprite alone, as its page has them.</summary>
    internal byte[] ReadPixels()
    {
        (int left, int top, int width, int height) = Region;
        var pixels = new byte[width * height * 4];
        var row = new byte[Page!.Width * 4];
        using Stream rows = Page.OpenPixels();
        for (int y = 0; y < top + height; y++)
        {
            rows.ReadExactly(row);
            if (y >= top)
            {
                Array.Copy(row, left * 4, pixels, (y - top) * width * 4, width * 4);
            }
        }

        return pixels;
    }
}

/// <summary>A page of an atlas. Its pixels are read off the main thread and uploaded when it is first drawn.</summary>
public sealed class AtlasPage(string name, int width, int height, Func<Stream> pixels)
{
    public string Name => name;

    public int Width => width;

    public int Height => height;

    /// <summary>Rows of red, green, blue and alpha from the top, alpha multiplied in.</summary>
    internal Stream OpenPixels() => pixels();

    /// <summary>All rows at once, for tools.</summary>
    internal byte[] ReadPixels()
    {
        var all = new byte[width * height * 4];
        using Stream rows = OpenPixels();
        rows.ReadExactly(all);
        return all;
    }
}
