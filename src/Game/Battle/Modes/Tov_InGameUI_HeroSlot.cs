using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A hero on the battle screen: gauges and the button of its skill.</summary>
public class Tov_InGameUI_HeroSlot : Component
{
    public Picture? hpGauge;
    public Picture? coolGauge;

    [State]
    public Tov_Soldier_Hero? hero;

    public void ButtonEvent()
    {
    }

    public void ButtonEnable(bool enable)
    {
    }
}
