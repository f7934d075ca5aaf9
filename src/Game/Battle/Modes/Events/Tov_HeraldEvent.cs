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
        IEnumerable<Tov_Soldier_Hero?> heroes = wave.Where(static unit => unit.Exists()).Select(static unit => unit.Get<Tov_Soldier_Hero>());
        if (heroes.FirstOrDefault(static hero => hero != null) is { } captain)
        {
            Conductor.gameUI?.SetEnemyEventPanel(captain, Tov_ScenarioEventPanel.Arrival);
        }
    }
}
