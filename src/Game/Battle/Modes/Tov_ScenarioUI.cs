using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The screen around a stage of the campaign.</summary>
public sealed class Tov_ScenarioUI : Tov_GameUI
{
    /// <summary>Coins fly here.</summary>
    public Picture? goldIcon;

    public Tov_InGameUI_HeroSlot[] heroSlots = [];

    public void GetGold()
    {
    }

    public void AddGold()
    {
    }

    public void SetBossAlarm(bool enable)
    {
    }

    public void GaugeDown()
    {
    }

    public void SetEnemyGauge(Tov_Soldier unit)
    {
    }
}
