using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The campaign: 15 chapters of 8 stages, counted from 0.</summary>
public sealed class Tov_ScenarioInfo
{
    public int maxChapter = 15;
    public int openChapter = -1;
    public int stageCountInChapter = 8;
    public int maxStageNum = 120;
    public int openStage;
    public int selectStage = -1;
    public int selectChapter;
    public Tov_ScenarioStageInfo[] stageInfos;

    public Tov_ScenarioInfo() =>
        stageInfos = [.. Enumerable.Range(0, maxStageNum).Select(static stage => new Tov_ScenarioStageInfo { stageNumber = stage })];

    public void Reset() => Array.ForEach(stageInfos, static stage => stage.Reset());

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

public sealed class Tov_ScenarioStageInfo
{
    public int stageNumber;

    /// <summary>0 to 3; an open stage that was never cleared has none.</summary>
    public int clearStar;

    public bool isLock;

    public void Reset()
    {
        clearStar = 0;
        isLock = true;
    }
}

/// <summary>The campaign's mission of the day.</summary>
public sealed class Tov_DailyScenarioMissionInfo
{
    public int curCount;
    public int targetCount;
    public int curLevel;
    public int curState;
    public DateTime endTime;
}
