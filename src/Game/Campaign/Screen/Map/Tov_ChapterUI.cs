using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A page of the map, which shows one land. Its picture and its stages come from their package when the page is first needed.</summary>
public sealed class Tov_ChapterUI : Component
{
    /// <summary>The parent of the land. It cuts off what a low window has no room for.</summary>
    public Node view;

    /// <summary>The cover that dims the page while another one is in view. A touch on it turns the map by one page towards this one.</summary>
    public Node shade;

    /// <summary>The land's stages, in their order.</summary>
    [State]
    public Tov_StageUI[] stages = [];

    /// <summary>The trail to each stage.</summary>
    [State]
    public Node[] line = [];

    /// <summary>The page's chapter, counted from 0.</summary>
    [State]
    public int chapter;

    /// <summary>The stage that was chosen last, counted from 0 over the whole campaign.</summary>
    [State]
    public int selectStage;

    /// <summary>Whether the airship is under way on this page, so that no stage can be chosen. A press on the page or a turn of the map ends that.</summary>
    [State]
    public bool moveShip;

    [State]
    public Tov_MapMenuUI? mapMenuUi;

    [State]
    public Tov_Popup_ScenarioSlot? scenarioSlotPopup;

    /// <summary>The land, or null until its package is there.</summary>
    [State]
    public ChapterLand? land;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void Init(Tov_MapMenuUI map) => mapMenuUi = map;

    /// <summary>Turns the map by one page towards this one.</summary>
    public void TurnHere() => mapMenuUi?.TurnTo(chapter);

    /// <summary>Makes the land from its package, if it isn't there yet.</summary>
    public IEnumerator<Wait> LoadLand()
    {
        if (land.Exists())
        {
            yield break;
        }

        string package = $"map{chapter + 1:00}";
        Tov_AssetLoader loader = Tov_AssetLoader.Instance;
        yield return Wait.For(loader.StartRoutine(loader.LoadBundleAsync(package)));

        // Another call may have made the land meanwhile.
        if (land.Exists())
        {
            yield break;
        }

        ChapterLand? made = loader.InstantiateFromFile(package, "page", view)?.Get<ChapterLand>();
        if (made == null)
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

    /// <summary>Shows which stages of a chapter are open, and what the player has done there.</summary>
    /// <param name="chapterNum">The chapter, counted from 0.</param>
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

            // No trail leads to the campaign's first stage, nor to its last one, which the airship reaches through the air.
            bool isFirst = chapterNum == 0 && i == 0;
            bool isLast = isLastChapter && i == line.Length - 1;
            line[i].SetActive(!isFirst && !isLast);
        }
    }

    /// <summary>Says that the stage before a locked one has to be cleared first.</summary>
    /// <param name="stage">The locked stage's place on this page, counted from 0.</param>
    public void TellLocked(int stage)
    {
        // Stages are numbered from 1, so the index of the locked one is the number of the one before it.
        int before = stage + (Player.scenarioManager.StageCountInChapter * chapter);
        Popups.Refuse(Tov_Language.STR(MessageKey.ClearStageToUnlock, Format.Number(before)));
    }

    /// <summary>Opens the popup of a stage, in which the player chooses the squad.</summary>
    /// <param name="stage">The stage's place on this page, counted from 0.</param>
    public void SelectStage(int stage)
    {
        bool isBattleAboutToBegin = Tov_MainUI.InstanceOrNone is { gameStart: true };
        if (scenarioSlotPopup.Exists() || isBattleAboutToBegin || moveShip)
        {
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
        loader.StartRoutine(ReadAhead(loader, Tov_Data.PackageOfChapter(chapter + 1), Tov_Data.MapOfStage(selectStage + 1)));
    }

    /// <summary>Reads the battle's land and its screens, while the player looks at the squad.</summary>
    private static IEnumerator<Wait> ReadAhead(Tov_AssetLoader loader, string package, string map)
    {
        yield return Wait.For(loader.StartRoutine(loader.GetAssetFromFileAsync<Node>(package, map)));
        foreach (string screen in (string[])["ScenarioUI", "ResultUI", "GameOverUI"])
        {
            yield return Wait.For(loader.StartRoutine(loader.GetAssetFromFileAsync<Node>("interface", screen)));
        }
    }

    /// <summary>
    /// Saves the squad, and then asks for the battle. The popup stays open until the scene changes. If the server refuses, the player can go on in
    /// it.
    /// </summary>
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
            // If more heroes could join the squad, the player is asked first.
            EmptyPlaces.Check(PlayerSquad.Campaign(Player.scenarioSquad), SaveAndStart);
        }
        else
        {
            // The player may now leave for the shop to get tickets.
            scenarioSlotPopup?.SaveSquads();
        }
    }

    /// <summary>Saves the squads and asks for the battle.</summary>
    private void SaveAndStart()
    {
        scenarioSlotPopup?.SaveSquads();
        Tov_MainUI.Instance.GameStart();
    }

    /// <summary>Saves the squads and closes the popup.</summary>
    public void SlotClose()
    {
        scenarioSlotPopup?.SaveSquads();
        Tov_MessageManager.Instance.ClosePopup(scenarioSlotPopup);
    }

    /// <summary>Saves one of the campaign's squads, which count from 0.</summary>
    public void SaveSlot(int group) =>
        this.Ask(
            PlayerSquad.Campaign(group).SaveRequest(),
            quiet: true,
            show: _ => SlotSaveEnd(success: true),
            failed: _ => SlotSaveEnd(success: false));

    /// <summary>Tells the player if a squad couldn't be saved.</summary>
    public void SlotSaveEnd(bool success)
    {
        if (!success)
        {
            Popups.Toast(Tov_Language.STR("value_menu_squad_unsaved"));
        }
    }
}
