using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen around the first battle: the heroes' slots, the boss's gauge, the gold, and at the end the result.</summary>
public sealed class Tov_IntroGamUI : HeroSlotsUI
{
    /// <summary>The part of their way that the bars slide in a second.</summary>
    private const float SlidePace = 4;

    private static readonly Vector2 UpHidden = new(0, 40);
    private static readonly Vector2 DownHidden = new(0, -50);

    public Text bossName;
    public Node goldIcon;
    public Text goldText;
    public Tov_EnemyGauge? bossGauge;
    public Node resultUI;
    public Node upPanel;
    public Node downPanel;

    [State]
    public bool gameStart;

    /// <summary>This screen has paused the battle.</summary>
    [State]
    public bool bPaused;

    public override Node? GoldTarget => goldIcon;

    private static Tov_SceneController Conductor => Tov_SceneController.Instance;

    public override void Init()
    {
        base.Init();
        resultUI.SetActive(false);
        Array.ForEach(heroSlots, static slot => slot.Node.SetActive(false));
        HidePanels();
    }

    public override void GameStart()
    {
        Array.ForEach(heroSlots, static slot => slot.bActive = true);
        if (Tov_UnitManager.Instance.GetBossUnit() is { } boss)
        {
            SetBossGauge(boss);
            SetBossInfo(boss);
        }

        gameStart = true;
        StartRoutine(PanelMove());
    }

    public void SetBossGauge(Tov_Soldier_Hero hero) => bossGauge?.SetGauge(hero);

    public void SetBossInfo(Tov_Soldier_Hero boss) => bossName.Value = $"{HeroPortrait.Name(boss.unit.id)} <color=#ffe400>Lv.{boss.level + 1}</color>";

    public override void CountGold()
    {
        Tov_ItemManager items = Tov_ItemManager.Instance;
        (items.gainGold, items.addGold) = (items.gainGold + items.addGold, 0);
        goldText.Value = Format.Number(items.gainGold);
    }

    public override void PauseGame() => Conductor.Pause(bPaused = true);

    public void ResumeGame() => Conductor.Pause(bPaused = false);

    public void ExitGame()
    {
        if (bPaused)
        {
            ResumeGame();
        }

        Conductor.ForceEnd();
    }

    public override void GameEnd(Tov_ResultInfo result)
    {
        Log.Info("GameEnd");
        resultUI.SetActive(true);
        Array.ForEach(heroSlots, static slot => slot.bActive = false);
        upPanel.SetActive(false);
        downPanel.SetActive(false);
    }

    public override void Reset()
    {
        StopRoutines();
        heroCount = 0;
        gameStart = false;
        Array.ForEach(heroSlots, static slot => slot.Reset());
        bossGauge?.Reset();
        Tov_BubbleManager.Instance.Reset();
        HidePanels();
    }

    protected override void OnUpdate()
    {
        Array.ForEach(heroSlots, static slot => slot.Run());
        if (gameStart && !Conductor.SceneEnd)
        {
            Tov_BubbleManager.Instance.CheckBubble();
        }
    }

    private void HidePanels()
    {
        upPanel.UsePlace().Position = UpHidden;
        downPanel.UsePlace().Position = DownHidden;
    }

    private IEnumerator<Wait> PanelMove()
    {
        while (true)
        {
            float left = 1 - Math.Min(1, SlidePace * Stage.Clock.Delta);
            upPanel.UsePlace().Position *= left;
            downPanel.UsePlace().Position *= left;
            yield return Wait.Frame;
        }
    }
}
