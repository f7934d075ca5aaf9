using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>Active skills at their impact, a picture each. Opened alone it plays them one after the other.</summary>
internal abstract class SkillPage : GalleryPage
{
    /// <summary>Heroes of the first chapter: the new account's and the first stages'.</summary>
    protected static readonly int[] First = [1001, 3001, 2005, 2017, 3011, 1013, 2013, 3014, 3007, 1005, 2015, 3017, 2007, 1007, 2018, 3009];

    public override float Settles => SkillParade.Turn;

    public override (int Width, int Height)[] Shapes => [(1280, 720)];

    public override string[] Languages => ["en"];

    public override bool IsChecked => false;

    public override string[] Moments => [.. Heroes.Select(static id => $"-{id}")];

    protected abstract int[] Heroes { get; }

    public override void Show(Stage stage)
    {
        SkillParade parade = Find(Tov_AssetLoader.Instance.InstantiateFromFile("dev", "skills")!);
        parade.heroes = Heroes;
        parade.PlayAll();
    }

    public override void Begin(Stage stage, int moment) => Find(stage.Roots.First(static root => root.Name == "Skills")).Play(Heroes[moment]);

    private static SkillParade Find(Node page) => page.GetBelow<SkillParade>()!;
}

internal sealed class SkillsPage : SkillPage
{
    public override string Name => "skills";

    protected override int[] Heroes => First;
}

/// <summary>Everybody else.</summary>
internal sealed class MoreSkillsPage : SkillPage
{
    private const int InElement = 20;

    public override string Name => "more-skills";

    protected override int[] Heroes => [.. Enumerable.Range(1, 4)
        .SelectMany(static element => Enumerable.Range((element * 1000) + 1, InElement))
        .Except(First)];
}
