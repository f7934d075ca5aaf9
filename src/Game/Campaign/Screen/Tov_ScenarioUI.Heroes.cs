using Stagecraft;

namespace Hollin.TovRPG;

// The squad's strength.
public sealed partial class Tov_ScenarioUI
{
    /// <summary>Frames between two looks at the squad's strength.</summary>
    private const int LookEvery = 6;

    /// <summary>Soldiers that the squad may have.</summary>
    public int maxSoldier;

    /// <summary>Nothing calls it at present.</summary>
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
