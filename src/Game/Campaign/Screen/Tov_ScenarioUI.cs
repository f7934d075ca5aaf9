using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen around a stage of the campaign.</summary>
public sealed partial class Tov_ScenarioUI : HeroSlotsUI
{
    /// <summary>
    /// Whether the screen belongs to a developer's scene. Then it shows <see cref="TestUI"/>, and no number of the stage. Reserved: no template has either.
    /// </summary>
    public bool TestScene;

    /// <summary>The controls for developers.</summary>
    public Node? TestUI;

    /// <summary>The gauge of the squad's strength.</summary>
    public Tov_UI_ForceGauge playerGauge;

    /// <summary>The gauge of the enemy who is being fought.</summary>
    public Tov_EnemyGauge? enemyGauge;

    public Node? pauseButton;
    public Text stageNum;

    /// <summary>The text that tells the result if its screen is missing.</summary>
    public Text? endText;

    /// <summary>The warning that the boss is near.</summary>
    public Node? bossAlarm;

    /// <summary>The screen after a victory. It is made at the start, so that it can show at once.</summary>
    [State]
    public Node? resultUI;

    /// <summary>The screen after a defeat, which is made at the start too.</summary>
    [State]
    public Node? gameOverUI;

    public override bool IsBossAlarmOn => bossAlarm is { IsActive: true };

    protected override bool MayPause => base.MayPause && Conductor.gameScene is not Tov_ScenarioScene { IsTellingStory: true };

    private static Tov_ScenarioInfo Campaign => Tov_UserInfo.Instance.scenarioManager.scenarioInfos;

    public override void Init()
    {
        base.Init();
        TestUI?.SetActive(TestScene);
        resultUI = MakeScreen("ResultUI");
        gameOverUI = MakeScreen("GameOverUI");
        readyGo?.SetActive(false);
        bossAlarm?.SetActive(false);
        endText?.Node.SetActive(false);
        ResetGold();
        if (Conductor.sceneGameType == Tov_SceneGameType.Intro)
        {
            // The first battle of a new player belongs to no stage. Reserved: that battle has a screen of its own.
            pauseButton?.SetActive(false);
            HideToggles();
            Node plate = stageNum.Node.Parent ?? stageNum.Node;
            plate.SetActive(false);
            return;
        }

        SetUp(AutoSkills, OnAutoButton);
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
        if (screen?.Get<Tov_ResultUI>() is { } victory)
        {
            victory.SetResult(result, intro: Conductor.sceneGameType == Tov_SceneGameType.Intro);
        }
        else if (screen?.Get<Tov_GameOverUI>() is { } defeat)
        {
            defeat.SetResult(result);
        }
        else
        {
            TellPlainly(result.clear);
            return;
        }

        EnableSlots(false);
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
        base.Reset();
        playerGauge.Reset();
        enemyGauge?.Reset();
        ResetStart();
        ResetGold();
    }

    public override void SetBossAlarm(bool enable)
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

    /// <summary>Makes room for the boss's gauge.</summary>
    public override void GaugeDown() => enemyGauge?.SetPosition(down: true);

    public override void SetEnemyGauge(Tov_Soldier unit) => enemyGauge?.SetGauge(unit);

    public override void SetBossGauge(Tov_Soldier unit)
    {
        GaugeDown();
        base.SetBossGauge(unit);
    }

    protected override void OnStarted()
    {
        base.OnStarted();

        // Reserved: nothing reads this.
        Tov_UserInfo.Instance.scenarioGameOver = false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (gameStart)
        {
            ShowForces();
        }
    }

    /// <summary>Makes a screen that doesn't show yet.</summary>
    private Node? MakeScreen(string template)
    {
        Node? screen = Tov_AssetLoader.Instance.InstantiateFromFile("interface", template);
        screen?.SetActive(false);
        return screen;
    }

    /// <summary>Tells the result in a word, where its own screen is missing, and leaves the battle by itself.</summary>
    private void TellPlainly(bool won)
    {
        if (endText != null)
        {
            endText.Node.SetActive(true);
            endText.Value = Tov_Language.STR(won ? "Text_victory" : "Text_defeat");
        }

        const float TimeToLeave = 3;
        After(TimeToLeave, Conductor.GameEnd);
    }
}
