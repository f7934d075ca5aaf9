using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

internal sealed class ExplorationPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("locked", static call => call.Get<CampaignBook>().stars.RemoveRange(16, call.Get<CampaignBook>().Won - 16)),
        Page("welcome", static call => call.Get<PlayerProgress>().tutorial &= ~(int)TutorialType.Explore_End),
        Page("away", AccountGifts.SendExpeditions),
        Page("scrolled", AccountGifts.SendExpeditions, "drag lands 0 70"),
        Page("squad", AccountGifts.SendExpeditions, "tap chapter3/choose"),
        Page("reward", AccountGifts.SendExpeditions, "tap chapter1/collect"),
    ];

    private static GamePage Page(string name, Action<Call> prepare, string steps = "") =>
        new($"exploration-{name}") { Menu = Tov_MenuType.Exploration, Prepare = prepare, Steps = $"wait chapter1\ngone busy\n{steps}", Seconds = 2 };
}
