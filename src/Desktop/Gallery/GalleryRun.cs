using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>Shows one page after the other, writes their pictures and tells what is wrong with them.</summary>
internal sealed class GalleryRun : IScriptRun
{
    private readonly IEnumerator<object?> steps;
    private int faultCount;

    /// <param name="program">Shows the pages.</param>
    /// <param name="folder">Gets the pictures.</param>
    /// <param name="names">The beginnings of the names of the pages to take, or none for all.</param>
    /// <param name="share">The part of the pages that this run takes: (2, 4) is the second of four runs that work side by side.</param>
    public GalleryRun(DesktopProgram program, string folder, IReadOnlyList<string> names, (int Number, int Count) share)
    {
        IReadOnlyList<GalleryPage> pages = GalleryPage.All(names);
        IEnumerable<string> unknown = names.Where(static name => GalleryPage.All([name]).Count == 0);
        IEnumerable<string> twice = pages.CountBy(static page => page.Name).Where(static name => name.Value > 1).Select(static name => name.Key);
        Tell("gallery",
        [
            .. unknown.Select(static name => $"no page's name begins with {name}."),
            .. twice.Select(static name => $"two pages are named {name}."),
        ]);
        steps = Take(program, folder, [.. pages.Where((_, i) => i % share.Count == share.Number - 1)]);
    }

    public bool HasPassed => faultCount == 0;

    public bool Advance() => steps.MoveNext();

    /// <summary>Takes the pictures of all pages, each in all its languages and shapes of the window. It gives one item for each frame.</summary>
    private IEnumerator<object?> Take(DesktopProgram program, string folder, IReadOnlyList<GalleryPage> pages)
    {
        foreach (GalleryPage page in pages)
        {
            IEnumerable<object?> frames =
                from language in page.Languages
                from shape in page.Shapes
                from frame in Show(program, page, language, shape).Concat(TakeMoments(program, folder, page, language, shape))
                select frame;
            foreach (object? frame in frames)
            {
                yield return frame;
            }

            Console.WriteLine($"{page.Name}: taken");
        }
    }

    /// <summary>Takes the pictures of a page that shows, and checks what is on them.</summary>
    private IEnumerable<object?> TakeMoments(DesktopProgram program, string folder, GalleryPage page, string language, (int Width, int Height) shape)
    {
        Stage stage = program.Stage;
        for (int moment = 0; moment < page.Moments.Length; moment++)
        {
            page.Begin?.Invoke(stage, moment);
            for (int frame = 0; frame < page.Seconds / Clock.FrameTime; frame++)
            {
                yield return null;
            }

            string name = $"{page.Name}{page.Moments[moment]}-{language}-{shape.Width}x{shape.Height}";
            program.SavePicture(Path.Combine(folder, name + ".png"));
            Tell(name, [.. LogWatch.Current!.TakeFaults()]);
            if (page.ChecksControls)
            {
                Tell(name, ScreenCheck.Look(stage));
            }

            // The painted heroes and the colours are the same in windows of every shape.
            if (shape == page.Shapes[0])
            {
                Tell(name, program.CheckFigures());
                Tell(name, page.ChecksControls ? program.CheckContrast() : []);
            }
        }
    }

    /// <summary>Brings a page onto the screen, with one item for each frame that this takes.</summary>
    private IEnumerable<object?> Show(DesktopProgram program, GalleryPage page, string language, (int Width, int Height) shape)
    {
        // Usually a page begins with a new stage for each language and shape, so that nothing depends on what was there before. But a page of the running game
        // takes long to reach. If it has only one moment, it stays open for all shapes, and the window is resized.
        bool isOpen = page is GamePage && page.Moments.Length == 1 && shape != page.Shapes[0];
        if (!isOpen)
        {
            program.RestartFor(page as GamePage, language);

            // The new stage opens at the end of this frame.
            yield return null;
        }

        program.Resize(shape.Width, shape.Height);
        if (page is SamplePage sample)
        {
            GalleryPage.UseLanguage(language);
            sample.Show(program.Stage);
        }
        else if (page is GamePage game && !isOpen)
        {
            foreach (object? frame in game.Reach(program, failure => Tell($"{page.Name}-{language}", [failure])))
            {
                yield return frame;
            }
        }
    }

    /// <summary>Writes faults to the console and counts them.</summary>
    private void Tell(string name, List<string> faults)
    {
        faultCount += faults.Count;
        foreach (string fault in faults)
        {
            Console.Error.WriteLine($"{name}: {fault}");
        }
    }
}
