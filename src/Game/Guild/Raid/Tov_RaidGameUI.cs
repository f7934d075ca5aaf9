using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen around a raid: score, time, the bosses that have fallen, and the heroes' slots. It also keeps the time limit.</summary>
public sealed partial class Tov_RaidGameUI : HeroSlotsUI
{
    /// <summary>The length of the countdown at the end, in which a sound marks each second.</summary>
    private const int LastSeconds = 10;

    /// <summary>The whole seconds that are left.</summary>
    public Text timeLimit;

    /// <summary>The clock's looks while it runs and while it stands.</summary>
    public Node miliAnim, miliStop;

    public Text enemyCount;
    public Picture autoButton, speedButton;
    public Tov_RaidResultUI resultUI;

    /// <summary>The time limit in game seconds.</summary>
    [State]
    public float gameTime = 180;

    /// <summary>The game seconds that are left.</summary>
    [State]
    public float battleTime;

    /// <summary>The game time at which the raid began.</summary>
    private float startTime;

    private int shownEnemies = -1;

    private Tov_RaidScene Rules => (Tov_RaidScene)Conductor.gameScene!;

    public override void Init()
    {
        base.Init();
        InitScore();
        resultUI.Node.SetActive(false);
        SetSpeed(Stage.Preferences.GetInt(PreferenceKey.RaidSpeed) == 1);
        SetAutoPlay(Stage.Preferences.GetInt(PreferenceKey.RaidAuto) == 1);
        ShowTime(0, runs: false);
    }

    public override void GameReady() => SetEnemyCount();

    public override void GameStart()
    {
        base.GameStart();
        scorePanel.SetActive(true);
        startTime = Stage.Clock.Time;
        Tov_SoundManager.Play(SoundId.RaidStart);
        TellAutoIsOff(PreferenceKey.RaidAuto);
    }

    public void OnBtnSpeedUp()
    {
        SetSpeed(!Conductor.AutoSpeed);
        Stage.Preferences.Set(PreferenceKey.RaidSpeed, Conductor.AutoSpeed ? 1 : 0);
        Popups.Toast(Tov_Language.STR(Conductor.AutoSpeed ? MessageKey.FastBattleOn : MessageKey.FastBattleOff));

        // A paused raid takes the new speed when it goes on.
        if (!bPaused)
        {
            Rules.SpeedUP(Conductor.AutoSpeed);
        }
    }

    public void OnBtnAutoPlay()
    {
        SetAutoPlay(!Conductor.AutoPlay);
        Stage.Preferences.Set(PreferenceKey.RaidAuto, Conductor.AutoPlay ? 1 : 0);
        Popups.Toast(Tov_Language.STR(Conductor.AutoPlay ? MessageKey.AutoSkillsOn : MessageKey.AutoSkillsOff));
    }

    /// <summary>A raid that still runs isn't reported, so its ticket and its score are lost.</summary>
    public override void GiveUp() => OnBtnExit();

    /// <summary>Leads from the raid, or from its result, back to the guild's menu.</summary>
    public void OnBtnExit()
    {
        if (bPaused)
        {
            ResumeGame();
        }

        // The time mustn't run out while the scene changes.
        gameStart = false;

        // The conductor's method of this name only changes the scene. The one below shows the result.
        Conductor.GameEnd();
    }

    /// <summary>Shows the result, after the server has answered the raid's report.</summary>
    public override void GameEnd(Tov_ResultInfo result)
    {
        gameStart = false;
        StopRoutines();
        HidePanels();

        // The heroes stand on the result now.
        Tov_UnitManager.Instance.playerUnits?.SetActive(false);
        Tov_UnitManager.Instance.enemyUnits?.SetActive(false);
        resultUI.Node.SetActive(true);
        resultUI.resultInfo = result;
        resultUI.SetResult(Rules.killBoss);
        if (battleTime > 0)
        {
            resultUI.TellFall((int)(gameTime - battleTime));
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (gameStart)
        {
            CheckTime();
            SetEnemyCount();
        }
    }

    private void CheckTime()
    {
        if (Conductor.SceneEnd)
        {
            ShowTime(battleTime, runs: false);
            return;
        }

        float left = Math.Max(0, gameTime - (Stage.Clock.Time - startTime));
        ShowTime(left, runs: true);
        if (left <= 0)
        {
            // This ends the raid.
            Conductor.CheckEnd();
        }
    }

    /// <summary>Shows the number of enemies. It runs in every frame, since new waves come while others fall.</summary>
    private void SetEnemyCount()
    {
        int count = Tov_UnitManager.Instance.GetActiveUnitCount(Tov_SideLayer.Enemy);
        if (count != shownEnemies)
        {
            shownEnemies = count;
            enemyCount.Value = Format.Number(count);
        }
    }

    /// <summary>Shows the clock and keeps its time in <see cref="battleTime"/>. A sound counts the last seconds.</summary>
    /// <param name="left">The game seconds that are left.</param>
    /// <param name="runs">False before the raid and after its end.</param>
    private void ShowTime(float left, bool runs)
    {
        // Before the raid both times are 0, so there is no new second. A clock that stands is therefore written in any case.
        bool isNewSecond = (int)left != (int)battleTime;
        if (isNewSecond || !runs)
        {
            timeLimit.Value = Format.Number((int)left);
            if (runs && left is > 0 and < LastSeconds)
            {
                Tov_SoundManager.Play(SoundId.LastSeconds);
            }
        }

        battleTime = left;
        miliAnim.SetActive(runs);
        miliStop.SetActive(!runs);
    }

    private void SetSpeed(bool fast)
    {
        Conductor.AutoSpeed = fast;
        speedButton.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", fast ? "UI_Button_24_on" : "UI_Button_24");
    }

    private void SetAutoPlay(bool on)
    {
        Conductor.AutoPlay = on;
        autoButton.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", on ? "UI_Button_25_on" : "UI_Button_25");
    }
}
