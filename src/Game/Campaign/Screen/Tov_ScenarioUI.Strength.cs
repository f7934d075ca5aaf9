using Stagecraft;

namespace Hollin.TovRPG;

// The gauge that shows how strong the squad still is.
public sealed partial class Tov_ScenarioUI
{
    /// <summary>The number of frames after which the gauge is brought up to date.</summary>
    private const int LookEvery = 6;

    /// <summary>Fills the gauge at the beginning of the fight.</summary>
    private void InitForces()
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        float most = units.GetTotalMaxHP(Tov_SideLayer.Player);
        playerGauge.SetInitData(most, most, units.GetTotalUnitCount(Tov_SideLayer.Player));
        foreach (int buff in units.playerBuffManager.GetBuffIdList())
        {
            playerGauge.SetBuffIcon(buff);
        }
    }

    /// <summary>Brings the gauge up to date now and then. It is called in each frame.</summary>
    private void ShowForces()
    {
        if (Stage.Clock.Frame % LookEvery == 0)
        {
            Tov_UnitManager units = Tov_UnitManager.Instance;

            // The gauge ends at the full health of the beginning, and the units may have more later on.
            playerGauge.ChangeCurHP(Math.Min(playerGauge.maxTotalHp, units.GetTotalCurHP(Tov_SideLayer.Player)));
            playerGauge.SetUnitCount(units.GetTotalUnitCount(Tov_SideLayer.Player));
        }
    }

    // The highest number of soldiers in the squad, and whether it may have so many. Reserved: nothing uses them.

    public int maxSoldier;

    public bool SoldierCount(int cnt) => maxSoldier >= cnt;
}
