namespace Hollin.TovRPG;

/// <summary>What the client knows of the player's way through the campaign, and the stage that is chosen. Chapters and stages count from 0.</summary>
public sealed class Tov_ScenarioManager
{
    public Tov_ScenarioInfo scenarioInfos = new();

    /// <summary>The stage that was played last, or -1 before the first battle.</summary>
    public int lastPlayStage = -1;

    /// <summary>
    /// Whether the map hasn't shown the last battle yet. It then opens at the stage that was played, and otherwise at the next one to win.
    /// </summary>
    public bool isBattleNew;

    /// <summary>Whether the airship on the map has still to sail on from the last victory.</summary>
    public bool isVictoryNew;

    /// <summary>Whether the map opens the squad of the stage that was played last, at its next visit.</summary>
    public bool opensSquad;

    /// <summary>The campaign's mission of the day. Reserved: nothing reads it.</summary>
    public Tov_DailyScenarioMissionInfo missionInfo = new();

    /// <inheritdoc cref="Tov_ScenarioInfo.openChapter"/>
    public int CurOpenChapter => scenarioInfos.openChapter;

    /// <summary>The next stage to win, which is also the number of stages won.</summary>
    public int CurOpenStage => scenarioInfos.openStage;

    /// <summary>The chapter of the chosen stage.</summary>
    public int CurSelectChapter
    {
        get => scenarioInfos.selectChapter;
        set => scenarioInfos.selectChapter = value;
    }

    /// <summary>The chosen stage, counted over the whole campaign.</summary>
    public int CurSelectStage
    {
        get => scenarioInfos.selectStage;
        set => scenarioInfos.selectStage = value;
    }

    /// <summary>The number of tickets that the chosen stage costs.</summary>
    public int SelectedTickets => Tov_Data.Instance.GetScenarioData(CurSelectChapter, CurSelectStage)?.ticket ?? 0;

    public int StageCountInChapter => scenarioInfos.stageCountInChapter;

    /// <summary>The next stage to win, or the last one once all are won.</summary>
    public int NextStage => Math.Min(CurOpenStage, scenarioInfos.maxStageNum - 1);

    /// <summary>The number of chapters.</summary>
    public int MaxChapter => scenarioInfos.stageInfos.Length / StageCountInChapter;

    /// <summary>
    /// Forgets how far the last player has come, when a login begins. The stage that was played last stays until a map loads the new player's list.
    /// </summary>
    public void Init()
    {
        scenarioInfos = new Tov_ScenarioInfo();
        missionInfo = new Tov_DailyScenarioMissionInfo();
        isBattleNew = isVictoryNew = opensSquad = false;
    }

    /// <summary>The player's record of the chosen stage. Reserved: only <see cref="firstClear"/> asks for it.</summary>
    public Tov_ScenarioStageInfo? GetSelectedStageInfo() => scenarioInfos.stageInfos.ElementAtOrDefault(CurSelectStage);

    /// <summary>Opens the cleared stages and the one after them.</summary>
    /// <param name="answer">The server's list.</param>
    /// <param name="chooseLastPlayed">
    /// Whether to take over which stage was played last, and to choose it. A battle that is about to begin keeps its stage in any case.
    /// </param>
    public void SetStageList(Tov_NetStageList.ResultInfo answer, bool chooseLastPlayed)
    {
        Reset();
        foreach (Tov_NetStageList.StagData stage in answer.stage_list)
        {
            SetClearStar(stage.stage_tid - 1, stage.clear_star);
        }

        // The list has the cleared stages in their order. The server counts them from 1, so the number of the last one is the index of the next.
        scenarioInfos.openStage = answer.stage_list.LastOrDefault()?.stage_tid ?? 0;
        SetClearStar(scenarioInfos.openStage, star: 0);
        if (chooseLastPlayed && Tov_MainUI.InstanceOrNone is not { gameStart: true })
        {
            lastPlayStage = answer.last_stage_tid - 1;
            Choose(Math.Max(lastPlayStage, 0));
        }
    }

    /// <summary>Notes a victory before the map asks for its list, for a player who goes straight on to another battle.</summary>
    public void NoteVictory(int stage)
    {
        scenarioInfos.openStage = Math.Max(scenarioInfos.openStage, stage + 1);
        isVictoryNew = true;
    }

    /// <summary>Chooses a stage for the map to open at.</summary>
    public void Choose(int stage)
    {
        CurSelectStage = stage;
        CurSelectChapter = stage / StageCountInChapter;
    }

    /// <summary>Locks all stages, until <see cref="SetClearStar"/> opens those of the player.</summary>
    public void Reset() => scenarioInfos.Reset();

    /// <summary>
    /// Opens a stage with its stars. A negative number locks it. A player who has won the last stage has no next one, so a stage after it is ignored.
    /// </summary>
    public void SetClearStar(int stage, int star)
    {
        if (stage < scenarioInfos.maxStageNum)
        {
            scenarioInfos.SetStage(stage, star);
        }
    }

    // The rest is reserved: nothing of the game needs it.

    /// <summary>The chapter of <see cref="lastPlayStage"/>, or 0 before the first battle.</summary>
    public int lastPlayChapter => Math.Max(lastPlayStage, 0) / StageCountInChapter;

    /// <summary>
    /// Whether the chosen stage has no stars in <see cref="scenarioInfos"/>. The list changes only with the next visit of the map, so this stays true while
    /// a new stage repeats itself.
    /// </summary>
    public bool firstClear => GetSelectedStageInfo() is { clearStar: 0 };

    public Tov_ScenarioInfo CurChapterInfo => scenarioInfos;

    /// <summary>The number of chapters, as <see cref="MaxChapter"/> says it too.</summary>
    public int CurMaxChaper
    {
        get => scenarioInfos.maxChapter;
        set => scenarioInfos.maxChapter = value;
    }

    public int OpenChapter() => CurOpenChapter;

    public int OpenStage() => CurOpenStage;

    public int SelectChapter() => CurSelectChapter;

    public int SelectStage() => CurSelectStage;

    /// <summary>Does nothing, since the client keeps nothing of a chapter but its stages.</summary>
    public void SetChapterData()
    {
    }
}
