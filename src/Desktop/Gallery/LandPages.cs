using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The lands of all chapters, each at two places: early in its first stage, and at the end of its last one, where the boss is at home.</summary>
internal sealed class LandPages : PageFamily
{
    /// <summary>The lands' packages, in the order of content/tables/design/chapters.csv.</summary>
    private static readonly string[] Themes =
    [
        "rice-terraces", "bamboo-wood", "river-ferry", "mountain-pass", "autumn-orchard", "marsh", "old-bridge", "desert-fort", "snow-village",
        "harbour", "burning-camp", "cloud-temple", "dark-wood", "palace-garden", "volcano-gate",
    ];

    /// <summary>The heroes who walk there, by their looks, and their places as seen from the camera.</summary>
    private static readonly (int Look, float X, float Y)[] Walkers =
        [(2017, -2.6f, -1.7f), (1001, -3.4f, -2.4f), (3001, -4.6f, -1.5f), (2005, -5.6f, -2.6f), (1004, -6.4f, -1.9f)];

    public override IEnumerable<GalleryPage> Pages => Themes.Index().SelectMany(static theme => new[]
    {
        Page(theme.Index + 1, theme.Item, stage: 1, camera: 12),
        Page(theme.Index + 1, theme.Item, stage: Tov_Data.StagesInChapter, camera: 47),
    });

    /// <param name="chapter">From 1.</param>
    /// <param name="theme">The package of its landscape.</param>
    /// <param name="stage">In its chapter, from 1.</param>
    /// <param name="camera">The place of the camera on the lane, in world units.</param>
    private static SamplePage Page(int chapter, string theme, int stage, float camera) => new($"land-{chapter:00}-{stage}", world =>
    {
        Node eye = world.Create("Camera");
        eye.Add<Camera>();
        eye.Position = new Vector2(camera, 0);
        Tov_AssetLoader.Instance.InstantiateFromFile(theme, $"stage-{stage}");
        foreach ((int look, float x, float y) in Walkers)
        {
            if (Tov_AssetLoader.Instance.InstantiateFromFile("units", $"look-{look}") is { } walker)
            {
                walker.Position = new Vector2(camera + x, y);
                walker.Get<Animator>()!.Play("walk");
            }
        }
    })
    {
        Seconds = 2,
        Shapes = [(1280, 720)],
        Languages = ["en"],
        ChecksControls = false,
    };
}
