using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The land of each chapter with a fight in it, as a player sees it from the first step on.</summary>
internal sealed class LandPages : PageFamily
{
    private const int StagesInChapter = 8;

    public override IEnumerable<GalleryPage> Pages => Enumerable.Range(1, 15).Select(static chapter => new LandPage(chapter));

    private sealed class LandPage(int chapter) : GalleryPage
    {
        public override string Name => $"land-{chapter:00}";

        public override float Settles => 9;

        public override (int Width, int Height)[] Shapes => [(1280, 720)];

        public override string[] Languages => ["en"];

        public override bool IsChecked => false;

        public override void Show(Stage stage) => new BattleTrial { Stage = ((chapter - 1) * StagesInChapter) + 7, Level = 100, Grade = 4 }.Begin();
    }
}
