using System.Globalization;
using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen around a stage of the campaign.</summary>
public sealed partial class Tov_ScenarioUI : HeroSlotsUI
{
    // Where the panels wait before they slide in: out of view.
    private static readonly Vector2 UpHidden = new(0, 180);
    private static readonly Vector2 DownHidden = new(0, -180);

    /// <summary>A developer scene: its controls show, stage and gold stay as they are.</summary>
    public bool TestScene;

    public Node? TestUI;

    public Tov_UI_ForceGauge playerGauge;
    public Tov_EnemyGauge? enemyGauge;
    public Tov_EnemyGauge? bossGauge;

    public Node upPanel;
    public Node downPanel;
    public Text stageNum;

    /// <summary>Stands in for a result screen that is missing.</summary>
    public Text? endText;

    public Node? bossAlarm;

    // Made at the set-up.

    [State]
    public Node? resultUI;

    [State]
    public Node? gameOverUI;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    private static Tov_ScenarioInfo Campaign => Tov_UserInfo.Instance.scenarioManager.scenarioInfos;

    public override void Init()
    {
        base.Init();
        TestUI?.SetActive(TestScene);
        resultUI = MakeScreen("ResultUI");
        gameOverUI = MakeScreen("GameOverUI");
        foreach (Tov_InGameUI_HeroSlot slot in heroSlots)
        {
            slot.Node.SetActive(false);
        }

        HidePanels();
        readyGo?.SetActive(false);
        bossAlarm?.SetActive(false);
        finishEffect?.SetActive(false);
        endText?.Node.SetActive(false);
        goldText.Value = "0";
        if (Conductor.sceneGameType == Tov_SceneGameType.Intro)
        {
            pauseButton?.SetActive(false);
            HideToggles();
            (stageNum.Node.Parent ?? stageNum.Node).SetActive(false);
            return;
        }

        SetToggles();
        if (!TestScene)
        {
            stageNum.Value = (Campaign.selectStage + 1).ToString(CultureInfo.InvariantCulture);
        }
    }

    public override void GameEnd(Tov_ResultInfo result)
    {
        Log.Info("GameEnd");
        Node? screen = result.clear ? resultUI : gameOverUI;
        screen?.SetActive(true);
        if (result.clear && screen?.Get<Tov_ResultUI>() is { } won)
        {
            won.SetResult(result, Conductor.sceneGameType == Tov_SceneGameType.Intro);
        }
        else if (!result.clear && screen?.Get<Tov_GameOverUI>() is { } lost)
        {
            lost.SetResult(result);
        }
        else
        {
            TellPlainly(result.clear);
            return;
        }

        foreach (Tov_InGameUI_HeroSlot slot in heroSlots)
        {
            slot.ButtonEnable(false);
        }

        Node.SetActive(false);
    }

    public override void Reset()
    {
        if (resultUI is { ActiveSelf: true })
        {
            resultUI.Get<Tov_ResultUI>()?.Reset();
        }

        if (gameOverUI is { ActiveSelf: true })
        {
            gameOverUI.Get<Tov_GameOverUI>()?.Reset();
        }

        Node.SetActive(true);
        heroCount = 0;
        foreach (Tov_InGameUI_HeroSlot slot in heroSlots)
        {
            slot.Reset();
        }

        playerGauge.Reset();
        enemyGauge?.Reset();
        bossGauge?.Reset();
        Tov_BubbleManager.Instance.Reset();
        StopRoutines();
        gameStart = startGo = false;
        goButton.Node.SetActive(true);
        HidePanels();
        goldUp = null;
        goldText.Value = "0";
    }

    public void SetBossAlarm(bool enable)
    {
        if (bossAlarm == null)
        {
            return;
        }

        bossAlarm.SetActive(enable);
        if (enable && bossAlarm.GetBelow<Text>() is { } text && Tov_UnitManager.Instance.GetBossUnit() is { } boss)
        {
            text.Value = Tov_Language.STR("value_boss", HeroPortrait.Name(boss.unit.id));
        }
    }

    /// <summary>The boss's gauge needs the place.</summary>
    public void GaugeDown() => enemyGauge?.SetPosition(true);

    public void SetEnemyGauge(Tov_Soldier unit) => enemyGauge?.SetGauge(unit);

    public void SetBossGauge(Tov_Soldier unit)
    {
        GaugeDown();
        bossGauge?.SetGauge(unit);
    }

    protected override void OnStarted()
    {
        Log.Info($"{Stage.Screen.Height}");
        Tov_UserInfo.Instance.scenarioGameOver = false;
    }

    protected override void OnUpdate()
    {
        foreach (Tov_InGameUI_HeroSlot slot in heroSlots)
        {
            slot.Run();
        }

        if (!gameStart)
        {
            return;
        }

        if (Conductor.sceneGameType != Tov_SceneGameType.Intro && Stage.Input.Back)
        {
            TogglePause();
        }

        ShowForces();
        if (!Conductor.SceneEnd)
        {
            Tov_BubbleManager.Instance.CheckBubble();
        }
    }

    /// <summary>Leaves the stage to a story. Panels that are about to slide in do it when the game clock runs again.</summary>
    public void HidePanels()
    {
        upPanel.UsePlace().Position = UpHidden;
        downPanel.UsePlace().Position = DownHidden;
    }

    private Node? MakeScreen(string template)
    {
        Node? screen = Tov_AssetLoader.Instance.InstantiateFromFile("interface", template);
        screen?.SetActive(false);
        return screen;
    }

    /// <summary>Without a screen for the result the way out is the pause panel's.</summary>
    private void TellPlainly(bool won)
    {
        if (endText != null)
        {
            endText.Node.SetActive(true);
            endText.Value = Tov_Language.STR(won ? "Text_victory" : "Text_defeat");
        }

        After(3, Conductor.GameEnd);
    }
}
