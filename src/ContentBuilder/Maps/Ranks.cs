using System.Numerics;
using Row = Hollin.TovRPG.MapUnitPointData.Param;
using Type = Hollin.TovRPG.Tov_MapUnitPoint.MapUnitType;

namespace ContentBuilder.Maps;

/// <summary>How a group of units stands: swords before spears, archers behind them, then those who help, and a captain in their middle.</summary>
internal static class Ranks
{
    /// <summary>The highest and the lowest place in a rank, in world units.</summary>
    private const float Top = -1.3f, Bottom = -3.3f;

    /// <summary>The most units in a rank.</summary>
    private const int InRank = 3;

    /// <summary>World units from one rank to the next.</summary>
    private const float Distance = 1.5f;

    /// <summary>How far the ends of a rank stand behind its middle, in world units.</summary>
    private const float EndsBehind = 0.7f;

    /// <summary>The places of the units, in the order in which they are given. The first rank stands at x 0, and the others to its right.</summary>
    public static Vector2[] Places(Row[] units)
    {
        var places = new Vector2[units.Length];
        float x = 0;
        IEnumerable<IGrouping<int, int>> kinds = Enumerable.Range(0, units.Length).GroupBy(i => OrderOf((Type)units[i].unitType));
        foreach (IGrouping<int, int> kind in kinds.OrderBy(static kind => kind.Key))
        {
            foreach (int[] rank in kind.Chunk(InRank))
            {
                for (int i = 0; i < rank.Length; i++)
                {
                    // The outer ones stand a little back, so that a rank doesn't look like a fence.
                    float part = rank.Length == 1 ? 0.5f : i / (rank.Length - 1f);
                    float fromMiddle = 2 * MathF.Abs(part - 0.5f);
                    places[rank[i]] = new Vector2(x + (fromMiddle * EndsBehind), Top + ((Bottom - Top) * part));
                }

                x += Distance;
            }
        }

        return places;
    }

    /// <summary>Who stands in front of whom: lower numbers stand nearer to the squad.</summary>
    private static int OrderOf(Type type) => type switch
    {
        Type.Sword => 0,
        Type.Spear => 1,
        Type.Hero => 2,
        Type.archer => 3,
        _ => 4,
    };
}
