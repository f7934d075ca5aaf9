using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>Puts the units of the scene "units" in play: the player's as heroes and the enemy's as soldiers, whatever they are. The key S sets them marching.</summary>
public sealed class TestManager : Component
{
    public Node[] player = [], enemy = [];

    private readonly KeyWatch march = new("S");

    /// <summary>Sets a unit up for a side and hands it to the unit manager.</summary>
    public static Tov_Soldier Enlist(Node unit, Tov_SideLayer side, bool asHero)
    {
        Tov_Soldier soldier = unit.Get<Tov_Soldier>()!;
        soldier.JoinSide(side);
        soldier.SetSoldier();
        soldier.status = soldier.originalStatus.Clone();
        soldier.SetHPUI();
        Tov_UnitManager.Instance.AddUnit(unit, asHero);
        return soldier;
    }

    protected override void OnStarted()
    {
        Array.ForEach(player, static unit => Enlist(unit, Tov_SideLayer.Player, asHero: true));
        Array.ForEach(enemy, static unit => Enlist(unit, Tov_SideLayer.Enemy, asHero: false));

        // The scene tries out plain singletons too. It carries a TmSceneController, whose name the log must show here.
        Log.Info(kCSingleton.Instance.ClassName);
    }

    protected override void OnUpdate()
    {
        if (march.WentDown(Stage.Input))
        {
            foreach (Node unit in player.Concat(enemy).Where(static unit => unit.Exists()))
            {
                unit.Get<Tov_Fsm>()!.SetCurState("move");
            }
        }
    }
}
