using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The screen around a fight for a floor: the heroes' slots, the enemies' portraits, and two switches. Their positions are
/// remembered for the towers alone.
/// </summary>
public sealed class Tov_TopGameUI : HeroSlotsUI
{
    private const string spSpeedOffBtn = "UI_Button_24", spSpeedOnBtn = "UI_Button_24_on";
    private const string spAutoOffBtn = "UI_Button_25", spAutoOnBtn = "UI_Button_25_on";

    /// <summary>Whether this is a developer scene, whose controls always show. Reserved: no template has them.</summary>
    public bool TestScene;

    /// <summary>Those controls, if there are any.</summary>
    public Node? TestUI;

    public Tov_PvpHeroSlot[] enemySlots = [];

    /// <summary>The floor, and the tower's name.</summary>
    public Text floorNum, floorInfo;

    /// <summary>The panels after a victory and after a defeat.</summary>
    public Tov_TopResultUI resultUI, gameOverUI;

    public Picture autoButton, speedButton;

    /// <summary>The parent of all that is hidden when the result shows.</summary>
    public Node controls;

    [State]
    public bool bSpeedUp, bAutoPlay;

    /// <summary>Whether the player may pause. Before and after the fight there is nothing to give up.</summary>
    protected override bool MayPause => Conductor.bStart;

    private static Tov_UnitManager Units => Tov_UnitManager.Instance;

    public override void Init()
    {
        base.Init();
        TestUI?.SetActive(TestScene);
        Tov_TopManager towers = Tov_UserInfo.Instance.topManager;
        floorNum.Value = Tov_Language.STR_C("value_Floor", Ink.OnDark, Format.Number(towers.playFloor));
        floorInfo.Value = towers.TowerName;
        SetSpeed(Stage.Preferences.GetInt(PreferenceKey.TowerSpeed) == 1);
        SetAuto(Stage.Preferences.GetInt(PreferenceKey.TowerAuto) == 1);
    }

    public override void GameReady()
    {
        Tov_Soldier_Hero[] enemies = [.. Units.GetUnits(Tov_SideLayer.Enemy, Tov_UnitType.HERO).OfType<Tov_Soldier_Hero>()];
        foreach ((int i, Tov_PvpHeroSlot slot) in enemySlots.Index())
        {
            slot.Node.SetActive(i < enemies.Length);
            if (i < enemies.Length)
            {
                slot.SetHero(enemies[i]);
                enemies[i].uiSlotNumber = i;
            }
        }
    }

    public override void GameStart()
    {
        base.GameStart();
        TellAutoIsOff(PreferenceKey.TowerAuto);
    }

    public override void DeadHero(int slot, Tov_SideLayer side)
    {
        base.DeadHero(slot, side);
        if (side == Tov_SideLayer.Enemy)
        {
            enemySlots.ElementAtOrDefault(slot)?.SetDead();
        }
    }

    public override void ReviveHero(int slotNum)
    {
        base.ReviveHero(slotNum);

        // Unlike in DeadHero, the number tells the side too, since the enemy's slots count from FirstEnemySlot here.
        enemySlots.ElementAtOrDefault(slotNum - FirstEnemySlot)?.Reset();
    }

    public void OnBtnSpeedUp()
    {
        SetSpeed(!bSpeedUp);
        ApplySpeed();
        Stage.Preferences.Set(PreferenceKey.TowerSpeed, bSpeedUp ? 1 : 0);
        string switchedOff = Tov_Language.STR(MessageKey.SwitchedOff, Tov_Language.STR_UI("Text_fast"));
        Popups.Toast(bSpeedUp ? Tov_Language.STR(MessageKey.FastBattleOn) : switchedOff);
    }

    public void OnBtnAutoPlay()
    {
        SetAuto(!bAutoPlay);
        Stage.Preferences.Set(PreferenceKey.TowerAuto, bAutoPlay ? 1 : 0);
        Popups.Toast(Tov_Language.STR(bAutoPlay ? MessageKey.AutoSkillsOn : MessageKey.AutoSkillsOff));
    }

    public override void ResumeGame()
    {
        base.ResumeGame();
        ApplySpeed();
    }

    public override void GameEnd(Tov_ResultInfo result)
    {
        EnableSlots(false);

        if (result.clear)
        {
            // The squad stands on the result's panel now. After a defeat a curtain hides the field.
            Units.playerUnits?.SetActive(false);
            Units.enemyUnits?.SetActive(false);
        }

        controls.SetActive(false);
        Tov_TopResultUI panel = result.clear ? resultUI : gameOverUI;
        panel.Node.SetActive(true);
        panel.resultInfo = result;
        panel.isClear = result.clear;
        panel.SetResult();
    }

    public void OnBtnExit() => Conductor.GameEnd();

    /// <summary>Turns the switch. The fight follows it with <see cref="ApplySpeed"/>.</summary>
    private void SetSpeed(bool fast)
    {
        bSpeedUp = fast;
        speedButton.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", fast ? spSpeedOnBtn : spSpeedOffBtn);
    }

    private void SetAuto(bool on)
    {
        bAutoPlay = on;
        Conductor.AutoPlay = on;
        autoButton.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("interface", on ? spAutoOnBtn : spAutoOffBtn);
    }

    /// <summary>Lets the fight run at the speed of the switch, unless it is paused.</summary>
    private void ApplySpeed()
    {
        if (!bPaused)
        {
            (Conductor.gameScene as Tov_TopGameScene)?.SpeedUP(bSpeedUp);
        }
    }
}
