using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen around a weekday dungeon's battle.</summary>
public sealed class Tov_WeekDungeonGameUI : HeroSlotsUI
{
    /// <summary>The panels after a victory and after a defeat.</summary>
    public Tov_WeekDungeonResultUI resultUI, gameOverUI;

    /// <summary>The boss's name, and the line that says what the boss resists.</summary>
    public Text bossName, registName;

    [State]
    public WeekDungeonInfo.Param? dungeonInfo;

    public override void Init()
    {
        base.Init();
        resultUI.Node.SetActive(false);
        gameOverUI.Node.SetActive(false);
    }

    /// <summary>Shows which boss is fought.</summary>
    public void SetGameInfo()
    {
        Tov_WeekDungeonManager choice = Tov_UserInfo.Instance.weekDungeonManager;
        dungeonInfo = Tov_Data.Instance.GetWeekDungeonInfoData(choice.dungeonId);
        if (dungeonInfo != null)
        {
            string level = Format.Level(dungeonInfo.bossLevel[choice.difficulty]);
            bossName.Value = $"{Tov_Language.STR_Data(dungeonInfo.heroName)} <color={Ink.OnDark}>{level}</color>";
            registName.Value = Tov_Language.STR_Data(dungeonInfo.registname);
        }
    }

    public override void GameStart()
    {
        base.GameStart();
        if (Tov_UnitManager.Instance.GetBossUnit() is { } boss)
        {
            SetBossGauge(boss);
        }

        // Whoever lets the heroes cast by themselves in the campaign may wait for that here, too. It is said once each time the game runs.
        Tov_WeekDungeonManager dungeons = Tov_UserInfo.Instance.weekDungeonManager;
        if (!dungeons.knowsCasting && Stage.Preferences.GetInt(PreferenceKey.AutoSkill) == 1)
        {
            dungeons.knowsCasting = true;
            Popups.Toast(Tov_Language.STR("value_dungeon_by_hand"));
        }
    }

    /// <summary>Shows the panel for a victory or a defeat, and leaves a line about the end in the log.</summary>
    public override void GameEnd(Tov_ResultInfo result)
    {
        Log.Info("GameEnd");
        EnableSlots(false);
        HidePanels();
        Tov_WeekDungeonResultUI panel = result.clear ? resultUI : gameOverUI;
        panel.Node.SetActive(true);
        panel.SetResult(result);
    }

    public void OnBtnExit() => Conductor.GameEnd();
}
