using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes a battle as full as a developer wants it.</summary>
internal static class SoldierCrowd
{
    /// <summary>Ids of soldiers; more of those who strike than of those who help.</summary>
    private static readonly int[] Kinds = [11001, 11001, 12001, 12001, 13001, 13001, 21001, 22001, 23001];

    /// <summary>Waits for the first enemies, then lets soldiers of all kinds join each side.</summary>
    public static IEnumerator<Wait> Join(int count)
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        while (!units.Exists() || units.GetActiveUnitCount(Tov_SideLayer.Enemy) == 0)
        {
            yield return Wait.Frame;
            units = Tov_UnitManager.Instance;
        }

        Vector2 ours = units.GetCenterOfHeros();
        Vector2 theirs = units.GetCenterOfUnits(Tov_SideLayer.Enemy);
        for (int i = 0; i < count; i++)
        {
            int id = Kinds[i % Kinds.Length];
            var row = new Vector2((i / 6 * 0.7f) + 1, (i % 6 * 0.4f) - 1);
            units.AddSoldier(id, ours with { Y = -2 } + (row * new Vector2(-1, 1)));
            JoinEnemy(units, id, theirs with { Y = -2 } + row);
            if (i % 3 == 2)
            {
                yield return Wait.Frame;
            }
        }
    }

    private static void JoinEnemy(Tov_UnitManager units, int id, Vector2 place)
    {
        Node node = Tov_AssetLoader.Instance.InstantiateFromFile("soldier", $"{id}")!;
        node.Position = place;
        Tov_Soldier soldier = node.Get<Tov_Soldier>()!;
        soldier.JoinSide(Tov_SideLayer.Enemy);
        soldier.SetSoldier();
        units.AddUnit(node, hero: false);
        soldier.After(0.1f, () => soldier.SetFsmState("Idle"));
    }
}
