using ContentBuilder.Building;
using ContentBuilder.Paper;

namespace ContentBuilder.Landscapes;

/// <summary>
/// Turns the themes of content/art/stages into landscapes: a package for each theme, with its sprites and a template for each stage. All of them share
/// the motions, which lie in the package of the sky.
/// </summary>
public sealed class LandscapeStep : IStep
{
    public string Name => "landscapes";

    public IEnumerable<string> Inputs => [StageArt.Pieces, StageArt.Themes];

    public void Make(string root, Output output)
    {
        var pieces = new PieceFolder(Path.Combine(root, StageArt.Pieces));
        ThemeBook book = ThemeBook.Read(Path.Combine(root, StageArt.Themes));
        MotionGraphs.Add(book, output);
        book.Themes.AsParallel().ForAll(pair =>
        {
            (string name, Theme theme) = pair;
            string[] faults = [.. ThemeCheck.Faults(book, theme, pieces)];
            if (faults.Length > 0)
            {
                Array.ForEach(faults, fault => output.Problem($"{StageArt.Themes}: {name}: {fault}"));
                return;
            }

            var sprites = new ThemeSprites(book, theme, pieces);
            var template = new LandscapeTemplate(book, theme, new Layout(book, pieces), sprites, name);

            // A chapter's stages differ from each other. Elsewhere there is one stage for each hour of the day that the theme names.
            bool isChapter = theme.Use.StartsWith("chapter");
            int stages = isChapter ? Sights.LastStage : theme.Hours?.Length ?? 1;
            for (int stage = 1; stage <= stages; stage++)
            {
                output.Add(name, $"template/stage-{stage}", template.Write(stage));
            }

            // Now all sprites are known that the templates show.
            foreach (SpriteSource sprite in sprites.Make())
            {
                output.Add(name, sprite);
            }
        });
    }
}
