using System.Numerics;
using System.Text;
using SkiaSharp;

namespace ContentBuilder.Building;

/// <summary>What a step gives to packages. Several steps may fill one package, and a step may add from several threads.</summary>
public sealed class Output
{
    private readonly List<(string Package, string Entry, byte[] Data)> entries = [];
    private readonly List<(string Package, SpriteSource Sprite)> sprites = [];
    private readonly List<string> problems = [];

    public IReadOnlyList<(string Package, string Entry, byte[] Data)> Entries => entries;

    public IReadOnlyList<(string Package, SpriteSource Sprite)> Sprites => sprites;

    public IReadOnlyList<string> Problems => problems;

    /// <summary>Adds an entry such as "template/1001" or "table/CharacterData"; docs/content.md has the kinds.</summary>
    public void Add(string package, string entry, string text) => Add(package, entry, Encoding.UTF8.GetBytes(text));

    public void Add(string package, string entry, byte[] data)
    {
        lock (entries)
        {
            entries.Add((package, entry, data));
        }
    }

    /// <summary>Adds a picture to the package as a sprite.</summary>
    public void Add(string package, SpriteSource sprite)
    {
        lock (sprites)
        {
            sprites.Add((package, sprite));
        }
    }

    /// <summary>Tells a fault of the content, as "file(line): what". It fails the build.</summary>
    public void Problem(string text)
    {
        lock (problems)
        {
            problems.Add(text);
        }
    }
}

/// <summary>A picture on its way into a package.</summary>
/// <param name="Name">Unique in its package.</param>
/// <param name="Picture">With <see cref="PixelsPerUnit"/> pixels a unit, unless <see cref="Size"/> says otherwise.</param>
/// <param name="Pivot">The point by which the object holds the sprite: from 0,0 in the picture's lower left corner to 1,1 in the upper right one.</param>
public sealed record SpriteSource(string Name, SKBitmap Picture, Vector2 Pivot)
{
    /// <summary>A picture that is held by its middle.</summary>
    public SpriteSource(string name, SKBitmap picture)
        : this(name, picture, new Vector2(0.5f))
    {
    }

    /// <summary>Pixels of a sprite in a unit. A window is 720 units high, whatever its size.</summary>
    public const float PixelsPerUnit = 1.5f;

    /// <summary>The size in units. Zero means that it follows from the picture's pixels, by <see cref="PixelsPerUnit"/>.</summary>
    public Vector2 Size { get; init; }

    /// <summary>Widths of the parts that don't stretch: left, bottom, right, top, in units.</summary>
    public Vector4 Border { get; init; }

    /// <summary>How far edge and shadow hang out over the widget that shows the sprite: left, bottom, right, top, in units.</summary>
    public Vector4 Margin { get; init; }

    /// <summary>Whether the middle repeats in whole steps instead of stretching.</summary>
    public bool Tiled { get; init; }

    /// <summary>Whether transparent edges are cut off and the pivot is corrected. Interface pieces keep theirs.</summary>
    public bool Trim { get; init; }
}
