namespace Hollin.TovRPG;

/// <summary>What the client knows of the player's way through the campaign, and the stage that is chosen.</summary>
public sealed class Tov_ScenarioManager
{
    public Tov_ScenarioInfo scenarioInfos = new();
    public Tov_DailyScenarioMissionInfo missionInfo = new();

    /// <summary>Chapter and stage played last, both over the whole campaign and from 0; -1 before the first.</summary>
    public int lastPlayChapter = -1;

    public int lastPlayStage = -1;

    /// <summary>The chosen stage had no stars when its result was shown.</summary>
    public bool firstClear;

    public Tov_ScenarioInfo CurChapterInfo => scenarioInfos;

    public int CurOpenChapter => scenarioInfos.openChapter;

    /// <summary>The next stage to play, which is also the number of stages cleared.</summary>
    public int CurOpenStage => scenarioInfos.openStage;

    public int CurSelectChapter
    {
        get => scenarioInfos.selectChapter;
        set => scenarioInfos.selectChapter = value;
    }

    /// <summary>Counted over the whole campaign.</summary>
    public int CurSelectStage
    {
        get => scenarioInfos.selectStage;
        set => scenarioInfos.selectStage = value;
    }

    public int CurMaxChaper
    {
        get => scenarioInfos.maxChapter;
        set => scenarioInfos.maxChapter = value;
    }

    public int StageCountInChapter => scenarioInfos.stageCountInChapter;

    public int MaxChapter => scenarioInfos.stageInfos.Length / StageCountInChapter;

    public void Init()
    {
        scenarioInfos = new Tov_ScenarioInfo();
        missionInfo = new Tov_DailyScenarioMissionInfo();
    }

    /// <summary>Nothing calls it at present.</summary>
    public int OpenChapter() => CurOpenChapter;

    public int OpenStage() => CurOpenStage;

    /// <summary>Nothing calls it at present.</summary>
    public int SelectChapter() => CurSelectChapter;

    public int SelectStage() => CurSelectStage;

    /// <summary>What the chosen stage costs.</summary>
    public int SelectedTickets => Tov_Data.Instance.GetScenarioData(CurSelectChapter, CurSelectStage)?.ticket ?? 0;

    public Tov_ScenarioStageInfo? GetSelectedStageInfo() => scenarioInfos.stageInfos.ElementAtOrDefault(CurSelectStage);

    public void Reset() => scenarioInfos.Reset();

    /// <summary>Opens a stage with its stars, or locks it with fewer than none.</summary>
    public void SetClearStar(int stage, int star)
    {
        if (stage < scenarioInfos.maxStageNum)
        {
            scenarioInfos.SetStage(stage, star);
        }
    }

    /// <summary>Has no effect: nothing is kept of a chapter but its stages.</summary>
    public void SetChapterData()
    {
    }

    /// <summary>Opens the cleared stages and the one after them.</summary>
    /// <param name="answer">The server's list.</param>
    /// <param name="select">Chooses the stage that was played last, unless the player is already off to another one.</param>
    public void SetStageList(Tov_NetStageList.ResultInfo answer, bool select)
    {
        Reset();
        foreach (Tov_NetStageList.StagData stage in answer.stage_list)
        {
            SetClearStar(stage.stage_tid - 1, stage.clear_star);
        }

        scenarioInfos.openStage = answer.stage_list is [.., { } last] ? last.stage_tid : 0;
        SetClearStar(scenarioInfos.openStage, 0);
        if (select && Tov_MainUI.InstanceOrNone is not { gameStart: true })
        {
            lastPlayStage = answer.last_stage_tid - 1;
            CurSelectStage = Math.Max(lastPlayStage, 0);
            CurSelectChapter = lastPlayChapter = CurSelectStage / StageCountInChapter;
        }
    }
}
