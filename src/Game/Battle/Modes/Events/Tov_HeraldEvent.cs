using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Announces a wave of enemies: its captain introduces itself in a panel.</summary>
public sealed class Tov_HeraldEvent : Tov_Event
{
    /// <summary>An object that has the name of the wave's group.</summary>
    public Node group;

    public override void Init() => targetName = ArmyFront;

    public override void DoEvent(int param)
    {
        isEnable = false;
        Tov_Soldier_Hero? captain = (Units.GetUnits(group.Name) ?? [])
            .Where(static node => node.Exists()).Select(static node => node.Get<Tov_Soldier_Hero>())
            .FirstOrDefault(static hero => hero != null);
        if (captain != null)
        {
            Conductor.gameUI?.SetEnemyEventPanel(captain, Tov_ScenarioEventPanel.Arrival);
        }
    }
}
