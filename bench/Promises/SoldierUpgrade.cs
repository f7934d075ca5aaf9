using Hollin.TovRPG;
using Stagecraft;

namespace Bench.Promises;

/// <summary>An upgrade of the arena that brings the player's squad more soldiers, or stronger ones.</summary>
/// <param name="Kind">What it improves.</param>
/// <param name="Levels">The levels of all upgrades up to this one.</param>
/// <param name="Value">What the table promises: the number of soldiers, or the part by which they are stronger.</param>
internal sealed record SoldierUpgrade(ArenaUpgrade Kind, int[] Levels, float Value)
{
    public string? Fault()
    {
        float own = Measure([]), better = Measure(Levels);

        // The first kinds bring soldiers, and the others make them stronger.
        float promised = Kind <= ArenaUpgrade.Spearmen ? Value : own * (1 + Value);
        bool isKept = Math.Abs(better - promised) <= 0.01f * promised;
        return isKept ? null : FormattableString.Invariant($"it goes from {own:0.#} to {better:0.#}, not to {promised:0.#}");
    }

    private float Measure(int[] levels)
    {
        // Only the soldiers are looked at, so any two heroes will do.
        using Stage stage = BenchStage.Open();
        new DuelTrial([1001], [2003], Bonus.Level, Bonus.Grade) { Upgrades = levels }.Begin(stage);
        stage.RunUntil(static () => Tov_SceneController.Instance.bStart);
        Tov_Soldier[] soldiers = Tov_UnitManager.Instance.GetUnits(Tov_SideLayer.Player, Tov_UnitType.SOLDIER);
        return Kind switch
        {
            ArenaUpgrade.SoldierAttack => soldiers[0].status.attack,
            ArenaUpgrade.SoldierHealth => soldiers[0].MaxHp(),
            ArenaUpgrade.Archers => Number(Tov_PvpInfo.Archers),
            ArenaUpgrade.Spearmen => Number(Tov_PvpInfo.Spearmen),
            _ => Number(Tov_PvpInfo.Swordsmen),
        };

        float Number(int type) => soldiers.Count(soldier => soldier.unit.id == Tov_Data.Instance.GetSoldierUpData(Bonus.Level, type)!.UnitId);
    }
}
