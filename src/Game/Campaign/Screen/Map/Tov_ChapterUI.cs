using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A page of the map: one land. Its picture and stages come from their package when the page is first needed.</summary>
public sealed class Tov_ChapterUI : Component
{
    /// <summary>Holds the land, and cuts off what a low window has no room for.</summary>
    public Node view;

    /// <summary>Dims a page beside the one in view; touched, it leads there.</summary>
    public Node shade;

    [State]
    public Tov_StageUI[] stages = [];

    /// <summary>The trail to each stage.</summary>
    [State]
    public Node[] line = [];

    /// <summary>From 0.</summary>
    [State]
    public int chapter;

    /// <summary>Over the whole campaign, from 0.</summary>
    [State]
    public int selectStage;

    /// <summary>The airship is under way here: stages wait.</summary>
    [State]
    public bool moveShip;

    [State]
    public Tov_MapMenuUI? mapMenuUi;

    [State]
    public Tov_Popup_ScenarioSlot? scenarioSlotPopup;

    [State]
    public ChapterLand? land;

    /// <summary>The player has chosen a stage before the airship arrived.</summary>
    private Routine? hurry;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void Init(Tov_MapMenuUI map) => mapMenuUi = map;

    public void TurnHere() => mapMenuUi?.TurnTo(chapter);

    /// <summary>Brings the land, if it isn't there yet.</summary>
    public IEnumerator<Wait> LoadLand()
    {
        if (land.Exists())
        {
            yield break;
        }

        string package = $"map{chapter + 1:00}";
        Tov_AssetLoader loader = Tov_AssetLoader.Instance;
        yield return Wait.For(loader.StartRoutine(loader.LoadBundleAsync(package)));
        if (land.Exists() || loader.InstantiateFromFile(package, "page", view)?.Get<ChapterLand>() is not { } made)
        {
            yield break;
        }

        land = made;
        stages = made.stages;
        line = made.line;
        foreach ((int i, Tov_StageUI stage) in stages.Index())
        {
            stage.Init(this);
            stage.stage = i;
        }

        Array.ForEach(line, static trail => trail.SetActive(false));
        SetStage(chapter);
    }

    /// <summary>Shows what the player has done here.</summary>
    public void SetStage(int chapterNum)
    {
        chapter = chapterNum;
        Tov_ScenarioManager campaign = Player.scenarioManager;
        bool isLastChapter = campaign.MaxChapter - 1 == chapterNum;
        foreach ((int i, Tov_StageUI stage) in stages.Index())
        {
            Tov_ScenarioStageInfo info = campaign.scenarioInfos.stageInfos[(chapterNum * campaign.StageCountInChapter) + i];
            if (Tov_Data.Instance.GetScenarioData(chapterNum, i) is { Boss: > 0 and var boss })
            {
                stage.SetBoss(boss);
            }

            if (info.isLock)
            {
                stage.SetLock();
                continue;
            }

            stage.SetEnable(info.clearStar);

            // Nothing leads to the first stage of all, and the last one is reached by air.
            line[i].SetActive((chapterNum > 0 || i > 0) && !(isLastChapter && i == line.Length - 1));
        }
    }

    public void SelectStage(int stage)
    {
        if (scenarioSlotPopup.Exists() || Tov_MainUI.InstanceOrNone is { gameStart: true })
        {
            return;
        }

        if (moveShip)
        {
            hurry?.Stop();
            hurry = StartRoutine(SelectOnArrival(stage));
            return;
        }

        Tov_SoundManager.Play(SoundId.Begin);
        selectStage = stage + (Player.scenarioManager.StageCountInChapter * chapter);
        scenarioSlotPopup = Popups.Open<Tov_Popup_ScenarioSlot>(popup =>
        {
            popup.actionOk = StartGame;
            popup.actionCancel = SlotClose;
            popup.actionSave = SaveSlot;
            popup.stage = selectStage;
        });

        Tov_AssetLoader loader = Tov_AssetLoader.Instance;
        loader.StartRoutine(ReadAhead(loader, $"chapter{chapter + 1:00}", $"Map_Stage{selectStage + 1:00}"));
    }

    /// <summary>A page that the airship has left behind has nothing to open any more.</summary>
    private IEnumerator<Wait> SelectOnArrival(int stage)
    {
        yield return Wait.Until(() => !moveShip);
        if (mapMenuUi?.curChapter == chapter && !Tov_MessageManager.Instance.IsPopupOpen)
        {
            SelectStage(stage);
        }
    }

    /// <summary>The battle's land, its music and its screens are read while the player looks at the squad.</summary>
    private static IEnumerator<Wait> ReadAhead(Tov_AssetLoader loader, string package, string map)
    {
        yield return Wait.For(loader.StartRoutine(loader.GetAssetFromFileAsync<Node>(package, map)));
        (loader.asyncAsset as Node)?.Get<LandMusic>()?.Prepare();
        foreach (string screen in (string[])["ScenarioUI", "ResultUI", "GameOverUI"])
        {
            yield return Wait.For(loader.StartRoutine(loader.GetAssetFromFileAsync<Node>("interface", screen)));
        }
    }

    /// <summary>Saves the squad, then asks for the battle. The popup stays: the scene changes under it, or the player reads why not.</summary>
    public void StartGame()
    {
        if (Tov_MainUI.Instance.gameStart)
        {
            return;
        }

        Player.scenarioManager.CurSelectChapter = chapter;
        Player.scenarioManager.CurSelectStage = selectStage;
        if (StageEntry.Check())
        {
            EmptyPlaces.Check(PlayerSquad.Campaign(Player.scenarioSquad), SaveAndStart);
        }
        else
        {
            scenarioSlotPopup?.SaveSquads();
        }
    }

    private void SaveAndStart()
    {
        scenarioSlotPopup?.SaveSquads();
        Tov_MainUI.Instance.GameStart();
    }

    public void SlotClose()
    {
        scenarioSlotPopup?.SaveSquads();
        Tov_MessageManager.Instance.ClosePopup(scenarioSlotPopup);
    }

    /// <param name="group">The squad, from 0.</param>
    public void SaveSlot(int group) => this.Ask(PlayerSquad.Campaign(group).SaveRequest(), quiet: true, failed: _ => SlotSaveEnd(false));

    public void SlotSaveEnd(bool success)
    {
        if (!success)
        {
            Popups.Toast(Tov_Language.STR("value_menu_squad_unsaved"));
        }
    }
}
