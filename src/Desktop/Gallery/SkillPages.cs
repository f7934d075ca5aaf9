using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>
/// Active skills at the moment when they strike. The gallery plays them one by one and takes a picture of each. With --page they play one after the other
/// without end.
/// </summary>
internal sealed class SkillPages : PageFamily
{
    /// <summary>
    /// The heroes whom a player meets early. They have a page of their own so that their skills can be seen first; all others follow on the next page.
    /// </summary>
    private static readonly int[] First = [1001, 3001, 2005, 2017, 3011, 1013, 2013, 3014, 3007, 1005, 2015, 3017, 2007, 1007, 2018, 3009];

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("skills", First),
        Page("more-skills", [.. PuppetPages.Heroes.Except(First)]),
    ];

    private static SamplePage Page(string name, int[] heroes) => new(name, _ =>
    {
        SkillParade parade = Tov_AssetLoader.Instance.InstantiateFromFile("dev", "skills")!.GetBelow<SkillParade>()!;
        parade.heroes = heroes;

        // With --page this is all that happens. In the gallery Begin follows, which plays a single skill instead.
        parade.PlayAll();
    })
    {
        Seconds = SkillParade.SecondsForHero,
        Shapes = [(1280, 720)],
        Languages = ["en"],
        ChecksControls = false,
        Moments = [.. heroes.Select(static id => $"-{id}")],
        Begin = (stage, moment) => stage.Find<SkillParade>()!.Play(heroes[moment]),
    };
}
