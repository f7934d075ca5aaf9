using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

internal sealed class ExplorationPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("locked", static call => call.Get<CampaignBook>().stars.RemoveRange(16, call.Get<CampaignBook>().Won - 16)),
        Page("welcome", static call => call.Get<PlayerProgress>().tutorial &= ~(int)TutorialType.Explore_End),
        Page("away", SendOut),
        Page("scrolled", SendOut, "drag lands 0 70"),
        Page("squad", SendOut, "tap chapter3/choose"),
        Page("reward", SendOut, "tap chapter1/collect"),
    ];

    private static GamePage Page(string name, Action<Call> prepare, string steps = "") =>
        new($"exploration-{name}") { Menu = Tov_MenuType.Exploration, Prepare = prepare, Steps = $"wait chapter1\ngone busy\n{steps}", Seconds = 2 };

    /// <summary>The first chapter's expedition is back, the second one's is half way, and the third one's is ready to leave.</summary>
    private static void SendOut(Call call)
    {
        Expeditions expeditions = call.Get<Expeditions>();
        Expedition Choose(int chapter, params int[] heroes) => expeditions.Choose(chapter, [.. heroes.Select(hero => call.GiveHero(hero, level: 12).key)], call);

        foreach (Expedition expedition in new[] { Choose(1, 2003, 3004, 4005), Choose(2, 1002, 1003, 1004) })
        {
            expeditions.Send(expedition, type: expedition.chapter, call);
            expedition.end -= TimeSpan.FromHours(2);
        }

        Choose(3, 3001, 3002, 3003);
    }
}
