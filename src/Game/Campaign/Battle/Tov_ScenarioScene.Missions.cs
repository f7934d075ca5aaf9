using System.Globalization;

namespace Hollin.TovRPG;

// What a battle means for the player's missions, and for the publisher's statistics.
public sealed partial class Tov_ScenarioScene
{
    /// <summary>
    /// Lists the missions for which the battle counts, and resets the counters that it has read. A victory counts for the publisher's statistics too.
    /// </summary>
    private Mission[] CountForMissions(bool won)
    {
        var missions = new List<Mission>();
        if (won)
        {
            missions.AddRange(BattleMissions.Counting(MissionEvent.StageWon));
            CountChapter();
        }

        return [.. missions, .. BattleMissions.TakeCounters()];
    }

    /// <summary>
    /// Tells the publisher's statistics of a victory on the first stage of a chapter, from the second chapter to the eleventh. They know no later ones. Like
    /// the stages, they count chapters from 0, so the second one is number 1.
    /// </summary>
    private void CountChapter()
    {
        // The first stage of the eleventh chapter.
        const int LastCountedStage = 80;
        int inChapter = Player.scenarioManager.StageCountInChapter;
        bool isFirstOfChapter = stageNum % inChapter == 0;
        if (isFirstOfChapter && stageNum is > 0 and <= LastCountedStage)
        {
            Tov_GameManager.Instance.ZPSDK.AfSendEvent(
                string.Create(CultureInfo.InvariantCulture, $"af_campaign_chapter_{stageNum / inChapter}_{stageNum}"),
                Player.userKey.ToString(CultureInfo.InvariantCulture));
        }
    }
}
