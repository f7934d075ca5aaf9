using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The screen around a duel (the piece "interface/duel"): the strength and the heroes of both sides, the order of their skills, speed and pause.
/// A mode adds the names and its two result panels.
/// </summary>
public abstract partial class DuelUI : PausableUI
{
    /// <summary>Whether this is a developer scene, whose controls always show. Reserved: no scene sets it.</summary>
    public bool TestScene;

    /// <summary>Those controls, if there are any.</summary>
    public Node? TestUI;

    public Tov_UI_ForceGauge playerGauge, enemyGauge;
    public Text playerName, enemyName, playerGuild, enemyGuild;

    /// <summary>The picture of the button that makes the duel faster.</summary>
    public Picture btn2X;

    /// <summary>The panels after a victory and after a defeat. Each has the mode's <see cref="DuelResultUI"/>.</summary>
    public Node winUi, loseUi;

    /// <summary>The parent of all that is hidden when the result shows.</summary>
    public Node controls;

    /// <summary>Whether the player has chosen the faster speed.</summary>
    [State]
    public bool bSpeedUp;

    [State]
    public string spSpeedOffBtn = "UI_Button_24", spSpeedOnBtn = "UI_Button_24_on";

    /// <summary>The preference that remembers the speed.</summary>
    protected abstract string SpeedKey { get; }

    /// <summary>The names of the opponent and of their guild, as players have typed them.</summary>
    protected abstract (string Name, string Guild) Opponent { get; }

    /// <summary>Whether the player may pause. Before and after the fight there is nothing to give up.</summary>
    protected override bool MayPause => Conductor.bStart;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    public override void Init()
    {
        base.Init();
        TestUI?.SetActive(TestScene);
        winUi.SetActive(false);
        loseUi.SetActive(false);
        HideSlots();

        // The mode's rules give the clock this speed when the fight begins.
        ShowSpeed(Stage.Preferences.GetInt(SpeedKey) == 1);
    }

    public override void GameReady()
    {
        FillGauge(playerGauge, Tov_SideLayer.Player);
        FillGauge(enemyGauge, Tov_SideLayer.Enemy);
        Tov_UserInfo player = Tov_UserInfo.Instance;
        playerName.Value = Text.Escape(player.nickName);
        playerGuild.Value = Text.Escape(player.guildManager.guildInfo.guildName);
        enemyName.Value = Text.Escape(Opponent.Name);
        enemyGuild.Value = Text.Escape(Opponent.Guild);
    }

    public override void GameStart()
    {
        Array.ForEach(Units.playerBuffManager.GetBuffIdList(), playerGauge.SetBuffIcon);
        Array.ForEach(Units.enemyBuffManager.GetBuffIdList(), enemyGauge.SetBuffIcon);
    }

    public void SetPlayerGauge() => ShowHealth(playerGauge, Tov_SideLayer.Player);

    public void SetEnemyGauge() => ShowHealth(enemyGauge, Tov_SideLayer.Enemy);

    public void SetPlayerCount() => playerGauge.SetUnitCount(Units.GetTotalUnitCount(Tov_SideLayer.Player));

    public void SetEnemyCount() => enemyGauge.SetUnitCount(Units.GetTotalUnitCount(Tov_SideLayer.Enemy));

    public void OnBtnSpeedUp()
    {
        ShowSpeed(!bSpeedUp);
        Stage.Preferences.Set(SpeedKey, bSpeedUp ? 1 : 0);
        ApplySpeed();
    }

    /// <summary>Answers a press on a portrait.</summary>
    public void TellWhoCasts() => Popups.Toast(Tov_Language.STR("value_duel_casts"));

    public override void ResumeGame()
    {
        base.ResumeGame();
        ApplySpeed();
    }

    public override void GameEnd(Tov_ResultInfo result)
    {
        if (result.clear)
        {
            // The result's panel shows the squad too, so the field must be empty. After a defeat a curtain hides it.
            Units.playerUnits?.SetActive(false);
            Units.enemyUnits?.SetActive(false);
        }

        controls.SetActive(false);
        Node panel = result.clear ? winUi : loseUi;
        panel.SetActive(true);
        panel.Get<DuelResultUI>()!.SetResult(result);
    }

    protected override void OnUpdate()
    {
        if (Stage.Input.Back)
        {
            TogglePause();
        }
    }

    /// <summary>Shows a side with full health, as at the beginning of a duel.</summary>
    private static void FillGauge(Tov_UI_ForceGauge gauge, Tov_SideLayer side)
    {
        float full = Units.GetTotalMaxHP(side);
        gauge.SetInitData(maxHp: full, curHP: full, Units.GetTotalUnitCount(side));
    }

    /// <summary>Shows the health of a side. It runs in every frame, so the gauge's text is only written when it changes.</summary>
    private static void ShowHealth(Tov_UI_ForceGauge gauge, Tov_SideLayer side)
    {
        float health = Units.GetTotalCurHP(side);
        if (health != gauge.curTotalHp)
        {
            gauge.ChangeCurHP(health);
            gauge.SetUnitCount(Units.GetTotalUnitCount(side));
        }
    }

    /// <summary>Chooses a speed and shows it on the button. The clock doesn't change yet.</summary>
    private void ShowSpeed(bool fast)
    {
        bSpeedUp = fast;
        btn2X.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", fast ? spSpeedOnBtn : spSpeedOffBtn);
    }

    /// <summary>Gives the clock the chosen speed, if the fight is on.</summary>
    private void ApplySpeed()
    {
        if (Conductor.bStart && !bPaused)
        {
            Stage.Clock.Scale = bSpeedUp ? Tov_GameScene.FastSpeed : 1;
        }
    }
}
