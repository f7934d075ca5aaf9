/*
 * Loads a kit from its folder, all in the constructor: one piece for each SVG file, then skeleton,
 * movements and looks from a JSON file each.
 */
using System.Text.Json;

namespace ContentBuilder.Puppets.Kit;

/// <summary>The whole kit in memory: pieces, skeleton, movements and looks.</summary>
public sealed class PuppetKit
{
    public PuppetKit(string folder)
    {
        // Pieces are built on several threads, so their constructor must not change shared state.
        // Two with the same name make ToDictionary throw.
        Pieces = Directory.GetFiles(Path.Combine(folder, "pieces"), "*.svg").AsParallel()
            .Select(static file => new Piece(file)).ToDictionary(static p => p.Name);
        Rig = new Rig(Read(folder, "rig.json"));
        Clips = new ClipBook(Read(folder, "clips.json"));
        // Needs Rig, so it must stay below the line that sets it.
        Looks = new LookBook(Read(folder, "looks.json"), Rig).All;
    }

    public IReadOnlyDictionary<string, Piece> Pieces { get; }

    public Rig Rig { get; }

    public ClipBook Clips { get; }

    public IReadOnlyList<Look> Looks { get; }

    private static JsonElement Read(string folder, string file) => JsonElement.Parse(File.ReadAllText(Path.Combine(folder, file)));
}
