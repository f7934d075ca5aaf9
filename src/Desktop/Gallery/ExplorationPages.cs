using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The expeditions.</summary>
internal sealed class ExplorationPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("locked", LoseLaterChapters),
        Page("welcome", static call => call.Get<PlayerProgress>().tutorial &= ~(int)TutorialType.Explore_End),
        Page("away", AccountGifts.SendExpeditions),
        Page("scrolled", AccountGifts.SendExpeditions, "drag lands 0 70"),

        // The last lands give the most, so the numbers of their rewards are the longest.
        Page("last", AccountGifts.SendExpeditions, "drag lands 0 1200\nsleep 1\ndrag lands 0 1200\nsleep 1"),
        Page("squad", AccountGifts.SendExpeditions, "tap chapter3/choose"),
        Page("reward", AccountGifts.SendExpeditions, "tap chapter1/collect"),
    ];

    /// <summary>Leaves the player two cleared chapters, so that the expeditions of the others are locked.</summary>
    private static void LoseLaterChapters(Call call)
    {
        const int Kept = 2 * Tov_Data.StagesInChapter;
        CampaignBook campaign = call.Get<CampaignBook>();
        campaign.stars.RemoveRange(Kept, campaign.Won - Kept);
    }

    /// <param name="name">Follows "exploration-".</param>
    /// <param name="prepare">Changes the account.</param>
    /// <param name="steps">What follows when the server has answered and the busy sign is gone.</param>
    private static GamePage Page(string name, Action<Call> prepare, string steps = "") =>
        new($"exploration-{name}") { Menu = Tov_MenuType.Exploration, Prepare = prepare, Steps = $"wait chapter1\ngone busy\n{steps}", Seconds = 2 };
}
