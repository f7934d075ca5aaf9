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
        IEnumerable<Node> wave = Units.GetUnits(group.Name) ?? [];
        Tov_Soldier? captain = wave.FirstOrDefault(static unit => unit.Exists() && unit.Get<Tov_Soldier_Hero>() != null)?.Get<Tov_Soldier_Hero>();
        if (captain != null)
        {
            Conductor.gameUI?.SetEnemyEventPanel(captain, Tov_ScenarioEventPanel.Arrival);
        }
    }
}
