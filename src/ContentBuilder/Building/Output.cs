using System.Numerics;
using System.Text;
using SkiaSharp;

namespace ContentBuilder.Building;

/// <summary>What a step gives to packages. Several steps may fill one package.</summary>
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
/// <param name="Picture">At 1.5 pixels a unit.</param>
/// <param name="Pivot">The point that lies on the object, as a part of the picture, y up.</param>
public sealed record SpriteSource(string Name, SKBitmap Picture, Vector2 Pivot)
{
    /// <summary>Units of a window 720 high; zero takes the picture's pixels by <see cref="PixelsPerUnit"/>.</summary>
    public Vector2 Size { get; init; }

    /// <summary>Left, bottom, right, top, in units.</summary>
    public Vector4 Border { get; init; }

    public Vector4 Margin { get; init; }

    public bool Tiled { get; init; }

    /// <summary>Cuts transparent edges off and corrects the pivot. Interface pieces keep theirs.</summary>
    public bool Trim { get; init; }

    public const float PixelsPerUnit = 1.5f;
}
