using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>Shows one page after the other, writes their pictures and tells what is wrong with them.</summary>
internal sealed class GalleryRun
{
    private readonly IEnumerator<object?> steps;

    public GalleryRun(DesktopProgram program, string folder, IReadOnlyList<string> names)
    {
        steps = Take(program, folder, GalleryPage.All(names));
    }

    public int FaultCount { get; private set; }

    /// <summary>Call after every frame; false when all is done.</summary>
    public bool Advance() => steps.MoveNext();

    private IEnumerator<object?> Take(DesktopProgram program, string folder, IReadOnlyList<GalleryPage> pages)
    {
        foreach (GalleryPage page in pages)
        {
            foreach (string language in page.Languages)
            {
                Stage stage = program.Stage;
                GalleryPage.Use(language);
                foreach ((int width, int height) in page.Shapes)
                {
                    // Anew for each, so that all show the same moment.
                    program.Resize(width, height);
                    Clear(stage);
                    page.Show(stage);
                    for (int moment = 0; moment < page.Moments.Length; moment++)
                    {
                        page.Begin(stage, moment);
                        for (int frame = 0; frame < page.Settles / Clock.FrameTime; frame++)
                        {
                            yield return null;
                        }

                        string name = $"{page.Name}{page.Moments[moment]}-{language}-{width}x{height}";
                        program.SavePicture(Path.Combine(folder, name + ".png"));
                        Tell(name, [.. LogWatch.Current!.TakeFaults()]);
                        if (page.IsChecked)
                        {
                            Tell(name, ScreenCheck.Look(stage));
                        }
                    }
                }
            }

            Console.WriteLine($"{page.Name}: taken");
        }
    }

    private static void Clear(Stage stage)
    {
        foreach (Node root in stage.Roots.Where(static root => !root.SurvivesScenes).ToArray())
        {
            root.Destroy();
        }

        // A story outlives scenes.
        Tov_TutorialManager.Instance.storyUI?.Node.Destroy();
        stage.Clock.Scale = 1;
    }

    private void Tell(string name, List<string> faults)
    {
        FaultCount += faults.Count;
        foreach (string fault in faults)
        {
            Console.Error.WriteLine($"{name}: {fault}");
        }
    }
}
