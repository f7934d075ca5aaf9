using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// How far the player is in the campaign. Chapters count from 0. So do stages, which are numbered over the whole campaign.
/// </summary>
public sealed class Tov_ScenarioInfo
{
    /// <summary>The number of chapters, of stages in each, and of stages altogether.</summary>
    public int maxChapter = Tov_Data.Chapters, stageCountInChapter = Tov_Data.StagesInChapter, maxStageNum = Tov_Data.Stages;

    /// <summary>
    /// The last chapter that is open, or the one after the last when all stages are won. It comes with the player's data when the lobby loads, and is -1 until
    /// then.
    /// </summary>
    public int openChapter = -1;

    /// <summary>The next stage to win, which is also the number of stages won.</summary>
    public int openStage;

    /// <summary>The chosen stage, or -1 before the first choice.</summary>
    public int selectStage = -1;

    /// <summary>The chapter of the chosen stage.</summary>
    public int selectChapter;

    /// <summary>All stages, in the order of the campaign.</summary>
    public Tov_ScenarioStageInfo[] stageInfos;

    public Tov_ScenarioInfo() =>
        stageInfos = [.. Enumerable.Range(0, maxStageNum).Select(static stage => new Tov_ScenarioStageInfo { stageNumber = stage })];

    /// <summary>Locks all stages and forgets their stars.</summary>
    public void Reset() => Array.ForEach(stageInfos, static stage => stage.Reset());

    /// <summary>Opens a stage with its stars. A negative number locks it.</summary>
    public void SetStage(int stage, int clearStar)
    {
        if (stage < 0 || stage >= stageInfos.Length)
        {
            Log.Error($"Out of range {stage}");
            return;
        }

        stageInfos[stage].isLock = clearStar < 0;
        stageInfos[stage].clearStar = Math.Max(clearStar, 0);
    }
}

/// <summary>What the player has done on one stage.</summary>
public sealed class Tov_ScenarioStageInfo
{
    /// <summary>The stage, counted from 0 over the whole campaign.</summary>
    public int stageNumber;

    /// <summary>The stars that the player has won, 0 to 3. A stage that was never cleared has none.</summary>
    public int clearStar;

    /// <summary>
    /// Whether the player can't play the stage yet. A new record isn't locked, so <see cref="Reset"/> must lock all stages before those of the player are opened.
    /// </summary>
    public bool isLock;

    public void Reset()
    {
        clearStar = 0;
        isLock = true;
    }
}

/// <summary>The campaign's mission of the day. Reserved: nothing fills or shows it.</summary>
public sealed class Tov_DailyScenarioMissionInfo
{
    public int curCount;
    public int targetCount;
    public int curLevel;
    public int curState;
    public DateTime endTime;
}
