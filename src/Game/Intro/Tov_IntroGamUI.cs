using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen around the first battle: the heroes' slots, the boss's gauge, the gold, and at the end the result.</summary>
public sealed class Tov_IntroGamUI : HeroSlotsUI
{
    public Text bossName;
    public Node goldIcon;
    public Text goldText;
    public Node resultUI;

    public override Node? GoldTarget => goldIcon;

    /// <summary>The places of the bars before they slide in, in units of the screen. In this battle a part of each shows already.</summary>
    protected override (float Up, float Down) Hidden => (40, -50);

    public override void Init()
    {
        base.Init();
        resultUI.SetActive(false);
    }

    public override void GameStart()
    {
        base.GameStart();
        if (Tov_UnitManager.Instance.GetBossUnit() is { } boss)
        {
            SetBossGauge(boss);
            SetBossInfo(boss);
        }
    }

    public void SetBossInfo(Tov_Soldier_Hero boss) =>
        bossName.Value = $"{HeroPortrait.Name(boss.unit.id)} <color={Ink.OnDark}>{Format.LevelFrom0(boss.level)}</color>";

    public override void CountGold()
    {
        Tov_ItemManager items = Tov_ItemManager.Instance;

        // The counter shows gainGold. Coins that have just arrived are in addGold.
        items.gainGold += items.addGold;
        items.addGold = 0;
        goldText.Value = Format.Number(items.gainGold);
    }

    public override void GameEnd(Tov_ResultInfo result)
    {
        Log.Info("GameEnd");
        resultUI.SetActive(true);
        Array.ForEach(heroSlots, static slot => slot.bActive = false);
        upPanel.SetActive(false);
        downPanel.SetActive(false);
    }
}
