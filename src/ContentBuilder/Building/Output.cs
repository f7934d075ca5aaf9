using System.Text;

namespace ContentBuilder.Building;

/// <summary>What a step gives to packages. Several steps may fill one package, and a step may add from several threads.</summary>
public sealed class Output
{
    private readonly KeptOutput? last;
    private readonly string code = "";
    private readonly List<(string Package, string Entry, byte[] Data, string Source)> entries = [];
    private readonly List<(string Package, SpriteSource Sprite)> sprites = [];
    private readonly List<string> problems = [];

    public Output()
    {
    }

    /// <param name="last">What the step has made in the last build, if that is still there.</param>
    /// <param name="code">A mark that changes with the step's code.</param>
    internal Output(KeptOutput? last, string code) => (this.last, this.code) = (last, code);

    /// <summary>All entries. Those that were made from a text of their own have a mark that changes with it, and the others an empty one.</summary>
    public IReadOnlyList<(string Package, string Entry, byte[] Data, string Source)> Entries => entries;

    public IReadOnlyList<(string Package, SpriteSource Sprite)> Sprites => sprites;

    public IReadOnlyList<string> Problems => problems;

    /// <summary>Adds an entry such as "template/1001" or "table/CharacterData"; docs/content.md has the kinds.</summary>
    public void Add(string package, string entry, string text) => Add(package, entry, Encoding.UTF8.GetBytes(text));

    public void Add(string package, string entry, byte[] data) => Add(package, entry, data, source: "");

    /// <summary>Adds an entry that takes long to make. If the last build has made it from the same text, it is taken from there.</summary>
    /// <param name="package">The package.</param>
    /// <param name="entry">The entry's name.</param>
    /// <param name="text">All from which the data is made.</param>
    /// <param name="make">Makes the data, or returns null if there is a problem, which it has told.</param>
    public void Add(string package, string entry, string text, Func<byte[]?> make)
    {
        string source = Fingerprints.Of([code, entry, text]);
        if ((last?.Find(source) ?? make()) is { } data)
        {
            Add(package, entry, data, source);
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

    private void Add(string package, string entry, byte[] data, string source)
    {
        lock (entries)
        {
            entries.Add((package, entry, data, source));
        }
    }
}
