using System.Text;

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
