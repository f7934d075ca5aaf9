using ContentBuilder.Building;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Effects;

/// <summary>Turns the effects of content/art/stages into templates with clips, and makes their sprites.</summary>
public sealed class EffectStep : IStep
{
    /// <summary>The effects that all battles share, and those of single skills.</summary>
    public static readonly string[] Books = [$"{StageArt.Folder}/effects.json", $"{StageArt.Folder}/skills.json"];

    public string Name => "effects";

    public IEnumerable<string> Inputs => [StageArt.Pieces, .. Books, StageArt.Themes];

    /// <summary>All effects of both books with the names of their templates, each in all its colours.</summary>
    internal static IEnumerable<(string Name, Effect Effect)> ReadAll(string root) =>
        Books.SelectMany(book => EffectBook.Read(Path.Combine(root, book)).Effects).SelectMany(static pair => InAllColours(pair.Key, pair.Value));

    public void Make(string root, Output output)
    {
        var pieces = new PieceFolder(Path.Combine(root, StageArt.Pieces));
        var sprites = new EffectSprites();
        foreach ((string name, Effect effect) in ReadAll(root))
        {
            if (effect.Parts.FirstOrDefault(part => !pieces.Has(part.Path)) is { } missing)
            {
                output.Problem($"{StageArt.Folder}: the effect {name} asks for the piece {missing.Piece}, which doesn't exist");
                continue;
            }

            (string template, string graph) = new EffectTemplate(name, effect, part => sprites.Request(effect, part)).Write();
            output.Add("effect", $"template/{name}", template);
            output.Add("effect", $"animation/{name}", graph);
        }

        // Now all sprites are known that the templates show.
        ColourBox colours = ColourBox.Read(Path.Combine(root, StageArt.Themes));
        sprites.Draw(new Cutter(pieces), colours, output);
    }

    /// <summary>An effect, followed by the same in the colour of each element if there are such ones, as "bolt" and "bolt-fire".</summary>
    private static IEnumerable<(string Name, Effect Effect)> InAllColours(string name, Effect effect)
    {
        yield return (name, effect);
        if (effect.Elements)
        {
            foreach ((string element, SKColor colour) in EffectColours.Elements)
            {
                yield return ($"{name}-{element}", EffectColours.In(effect, colour));
            }
        }
    }
}
