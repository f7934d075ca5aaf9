using System.Numerics;
using Row = Hollin.TovRPG.MapUnitPointData.Param;
using Type = Hollin.TovRPG.Tov_MapUnitPoint.MapUnitType;

namespace ContentBuilder.Maps;

/// <summary>How a group of units stands: swords before spears, archers behind them, then those who help, and a captain in their middle.</summary>
internal static class Ranks
{
    // The band of the field on which units stand.
    private const float Top = -1.3f;
    private const float Bottom = -3.3f;

    private const int InRank = 3;
    private const float Distance = 1.5f;

    /// <summary>Seen from the first rank, in the order of the rows.</summary>
    public static Vector2[] Places(Row[] units)
    {
        var places = new Vector2[units.Length];
        float x = 0;
        foreach (IGrouping<int, int> kind in Enumerable.Range(0, units.Length).GroupBy(i => Rank((Type)units[i].unitType)).OrderBy(static kind => kind.Key))
        {
            foreach (int[] rank in kind.Chunk(InRank))
            {
                for (int i = 0; i < rank.Length; i++)
                {
                    // The outer ones stand a little back, so that no two ranks look like a fence.
                    float part = rank.Length == 1 ? 0.5f : i / (rank.Length - 1f);
                    places[rank[i]] = new Vector2(x + (MathF.Abs(part - 0.5f) * 1.4f), Top + ((Bottom - Top) * part));
                }

                x += Distance;
            }
        }

        return places;
    }

    private static int Rank(Type type) => type switch
    {
        Type.Sword => 0,
        Type.Spear => 1,
        Type.Hero => 2,
        Type.archer => 3,
        _ => 4,
    };
}
