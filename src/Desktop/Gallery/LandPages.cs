using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The lands of all chapters: the first stage on its way, and the last one where its boss is at home.</summary>
internal sealed class LandPages : PageFamily
{
    private static readonly string[] Themes =
    [
        "rice-terraces", "bamboo-wood", "river-ferry", "mountain-pass", "autumn-orchard", "marsh", "old-bridge", "desert-fort", "snow-village",
        "harbour", "burning-camp", "cloud-temple", "dark-wood", "palace-garden", "volcano-gate",
    ];

    public override IEnumerable<GalleryPage> Pages => Themes.Index()
        .SelectMany(static theme => new[] { new LandPage(theme.Index + 1, theme.Item, 1, 12), new LandPage(theme.Index + 1, theme.Item, 8, 47) });

    /// <param name="x">Place of the camera on the lane.</param>
    private sealed class LandPage(int chapter, string theme, int stageOfChapter, float x) : GalleryPage
    {
        /// <summary>Somebody to walk there, since a land is made for them.</summary>
        private static readonly (int Look, float X, float Y)[] Walkers = [(2017, -2.6f, -1.7f), (1001, -3.4f, -2.4f), (3001, -4.6f, -1.5f), (2005, -5.6f, -2.6f), (1004, -6.4f, -1.9f)];

        public override string Name => $"land-{chapter:00}-{stageOfChapter}";

        public override float Settles => 2;

        public override (int Width, int Height)[] Shapes => [(1280, 720)];

        public override string[] Languages => ["en"];

        public override bool IsChecked => false;

        public override void Show(Stage stage)
        {
            Node camera = stage.Create("Camera");
            camera.Add<Camera>().Size = 5.7f;
            camera.Position = new Vector2(x, 0);
            Tov_AssetLoader.Instance.InstantiateFromFile(theme, $"stage-{stageOfChapter}");
            foreach ((int look, float aside, float y) in Walkers)
            {
                if (Tov_AssetLoader.Instance.InstantiateFromFile("units", $"look-{look}") is { } walker)
                {
                    walker.Position = new Vector2(x + aside, y);
                    walker.Get<Animator>()!.Play("walk");
                }
            }
        }
    }
}
