using Stagecraft;

namespace Hollin.TovRPG;

// The gauge of the squad's strength.
public sealed partial class Tov_ScenarioUI
{
    /// <summary>The number of frames after which the gauge is brought up to date.</summary>
    private const int LookEvery = 6;

    /// <summary>The highest number of soldiers in the squad.</summary>
    public int maxSoldier;

    /// <summary>Whether the squad may have so many soldiers. Nothing calls it at present.</summary>
    public bool SoldierCount(int cnt) => maxSoldier >= cnt;

    private void InitForces()
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        float most = (int)units.GetTotalMaxHP(Tov_SideLayer.Player);
        playerGauge.SetInitData(most, most, units.GetTotalUnitCount(Tov_SideLayer.Player));
        foreach (int buff in units.playerBuffManager.GetBuffIdList())
        {
            playerGauge.SetBuffIcon(buff);
        }
    }

    private void ShowForces()
    {
        if (Stage.Clock.Frame % LookEvery == 0)
        {
            Tov_UnitManager units = Tov_UnitManager.Instance;
            playerGauge.ChangeCurHP(Math.Min(playerGauge.maxTotalHp, units.GetTotalCurHP(Tov_SideLayer.Player)));
            playerGauge.SetUnitCount(units.GetTotalUnitCount(Tov_SideLayer.Player));
        }
    }
}
