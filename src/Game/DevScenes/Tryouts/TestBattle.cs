using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>The rules of the test battle: each side has a hero and two soldiers, and the side whose hero falls has lost.</summary>
internal sealed class TestBattle(Tov_SceneController controller) : Tov_GameScene(controller)
{
    // The templates of the units.
    private const int Cinder = 1001, Rill = 3001;
    private const int Swordsman = 11001, Spearman = 12001, Archer = 13001;

    private static readonly (int Id, Vector2 Place)[] Friends = [(Swordsman, new(-2.5f, -1.5f)), (Archer, new(-5.5f, -3))];

    private static readonly (int Id, Vector2 Place)[] Enemies = [(Spearman, new(4, -1.5f)), (Archer, new(7, -3))];

    /// <summary>Whether nobody stands on the field, as before the start and after the field was cleared for another battle.</summary>
    private static bool IsFieldEmpty =>
        Tov_UnitManager.Instance.GetActiveUnitCount(Tov_SideLayer.Player) == 0
        && Tov_UnitManager.Instance.GetActiveUnitCount(Tov_SideLayer.Enemy) == 0;

    public override void GameStart()
    {
        if (!IsFieldEmpty)
        {
            return;
        }

        TestUI.Instance.SetHeroSkill((Tov_Soldier_Hero)March("hero", Cinder, new Vector2(-4, -2.3f), Tov_SideLayer.Player));
        March("hero", Rill, new Vector2(5.5f, -2.3f), Tov_SideLayer.Enemy);
        Array.ForEach(Friends, static unit => March("soldier", unit.Id, unit.Place, Tov_SideLayer.Player));
        Array.ForEach(Enemies, static unit => March("soldier", unit.Id, unit.Place, Tov_SideLayer.Enemy));
        sceneController.bStart = true;
    }

    public override void CheckGameEnd()
    {
        // Only heroes count, and not the total of all units. The enemy comes first, so that the player loses if both heroes fall together.
        sceneController.CheckEnemyWin(total: false);
        sceneController.CheckPlayerWin(total: false);
    }

    public override void GameEnd(Tov_ResultInfo resultInfo, bool clear) => TestUI.Instance.ShowExitBtn();

    private static Tov_Soldier March(string package, int id, Vector2 place, Tov_SideLayer side)
    {
        Node unit = Tov_AssetLoader.Instance.InstantiateFromFile(package, $"{id}")!;
        unit.Position = place;
        Tov_Soldier soldier = TestManager.Enlist(unit, side, asHero: package == "hero");

        // The unit's state machine has to start first.
        soldier.After(0.1f, () => soldier.SetFsmState("move"));
        return soldier;
    }
}
