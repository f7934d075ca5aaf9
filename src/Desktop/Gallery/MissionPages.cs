/*
 * Shows the mission panel after a busy day, one page for each tab. All pages share PlayADay, which
 * raises several mission counters and claims one reward, and their steps differ only in the tab
 * they tap.
 */
using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The three tabs of the mission panel.</summary>
internal sealed class MissionPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("missions-daily") { Prepare = PlayADay, Steps = "tap missions\nwait rows/claim" },
        new GamePage("missions-weekly") { Prepare = PlayADay, Steps = "tap missions\ntap weeklyTab\nwait rows/claim" },
        new GamePage("missions-continuing") { Prepare = PlayADay, Steps = "tap missions\ntap continueTab\nwait rows/claim" },
    ];

    private static void PlayADay(Call call)
    {
        // The counting comes before the claim below, which is made on the progress reached here.
        call.Count(MissionEvent.StageWon, 45);
        call.Count(MissionEvent.HeroLevelGained, 5);
        call.Count(MissionEvent.HeartSent, 3);
        call.Count(MissionEvent.DungeonWon);

        // One of the rewards is taken already.
        call.Get<MissionBook>().Claim(MissionBook.DailyList, id: 2, level: 0, call);
    }
}
