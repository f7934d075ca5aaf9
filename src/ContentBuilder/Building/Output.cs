using System.Text;

namespace ContentBuilder.Building;

/// <summary>An entry that a step has made for a package.</summary>
/// <param name="Source">A mark that changes with the text from which the entry was made, or an empty text if nobody has noted that.</param>
public sealed record OutputEntry(string Package, string Name, byte[] Data, string Source);

/// <summary>What a step gives to packages. Several steps may fill one package, and a step may add from several threads.</summary>
public sealed class Output
{
    private readonly KeptOutput? last;
    private readonly string code = "";
    private readonly List<OutputEntry> entries = [];
    private readonly List<(string Package, SpriteSource Sprite)> sprites = [];
    private readonly List<string> problems = [];

    public Output()
    {
    }

    /// <param name="last">What the step has made in the last build, if that is still there.</param>
    /// <param name="code">A mark that changes with the step's code.</param>
    internal Output(KeptOutput? last, string code) => (this.last, this.code) = (last, code);

    public IReadOnlyList<OutputEntry> Entries => entries;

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

    /// <summary>Adds a picture to the package as a sprite. It is freed after the step, so each sprite needs a picture of its own.</summary>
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
            entries.Add(new OutputEntry(package, entry, data, source));
        }
    }
}
