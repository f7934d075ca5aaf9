using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes a battle as full as a developer wants it.</summary>
internal static class SoldierCrowd
{
    /// <summary>Ids of soldiers: two of each kind that strikes (sword, spear, archer), and one of each kind that helps.</summary>
    private static readonly int[] Kinds = [11001, 11001, 12001, 12001, 13001, 13001, 21001, 22001, 23001];

    /// <summary>The number of soldiers in a rank. The ranks stand one behind the other.</summary>
    private const int InRank = 6;

    // Distances in world units: from the middle of the army to the first rank, from rank to rank, and between two soldiers of a rank.
    private const float ToFirstRank = 1, BetweenRanks = 0.7f, InsideRank = 0.4f;

    /// <summary>From the middle of a rank to either end.</summary>
    private const float HalfRank = (InRank - 1) * InsideRank / 2;

    /// <summary>The height of the field's middle.</summary>
    private const float Middle = -2.3f;

    /// <summary>The soldiers of each side who come in one frame. More would make it stutter.</summary>
    private const int InFrame = 3;

    /// <summary>Waits for the first enemies, then lets soldiers of all kinds join each side.</summary>
    /// <param name="count">How many join each side.</param>
    public static IEnumerator<Wait> Join(int count)
    {
        Tov_UnitManager units = Tov_UnitManager.Instance;
        while (!units.Exists() || units.GetActiveUnitCount(Tov_SideLayer.Enemy) == 0)
        {
            yield return Wait.Frame;

            // The change to the battle's scene brings another manager.
            units = Tov_UnitManager.Instance;
        }

        Vector2 ours = units.GetCenterOfHeros();
        Vector2 theirs = units.GetCenterOfUnits(Tov_SideLayer.Enemy);
        for (int i = 0; i < count; i++)
        {
            int id = Kinds[i % Kinds.Length];
            (int rank, int place) = Math.DivRem(i, InRank);
            float back = ToFirstRank + (rank * BetweenRanks);
            float y = Middle + ((place * InsideRank) - HalfRank);

            // Each side grows away from the other: the player's to the left, the enemy's to the right.
            units.AddSoldier(id, new Vector2(ours.X - back, y));
            JoinEnemy(units, id, new Vector2(theirs.X + back, y));
            if ((i + 1) % InFrame == 0)
            {
                yield return Wait.Frame;
            }
        }
    }

    /// <summary>Adds a soldier to the enemy's side. <see cref="Tov_UnitManager.AddSoldier"/> does that for the player's side only.</summary>
    private static void JoinEnemy(Tov_UnitManager units, int id, Vector2 place)
    {
        Node node = Tov_AssetLoader.Instance.InstantiateFromFile("soldier", $"{id}")!;
        node.Position = place;
        Tov_Soldier soldier = node.Get<Tov_Soldier>()!;
        soldier.JoinSide(Tov_SideLayer.Enemy);
        soldier.SetSoldier();
        units.AddUnit(node, hero: false);

        // The unit's state machine has to start first.
        soldier.After(0.1f, () => soldier.SetFsmState("Idle"));
    }
}
