using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Answers where the two armies stand. The player's army marches to the right.
public sealed partial class Tov_UnitManager
{
    /// <summary>
    /// The place of the player's first unit in the direction of the march. The dead count until they are removed. While the player has no unit, it is the last
    /// known place.
    /// </summary>
    public Vector2 GetLeadUitPos() => Foremost(playerHeros, Foremost(playerSoldiers, best: null)) ?? agoUnitCenterPos;

    /// <summary>The middle of the player's units. Reserved: it is only needed while <see cref="focusCenter"/> is set, which nothing does.</summary>
    public Vector2 GetCenterOfUnits() => GetCenterOfUnits(Tov_SideLayer.Player);

    /// <summary>
    /// The middle of a side's units in play, or (0, 0) if there are none. While the field is being cleared, the lists still hold units that are gone. They
    /// count as standing at (0, 0), which does no harm, since the battle is over then. Besides the method above only a developers' scene asks for it.
    /// </summary>
    public Vector2 GetCenterOfUnits(Tov_SideLayer side)
    {
        int count = GetActiveUnitCount(side);
        Vector2 sum = SumOfPlaces(InPlay(side, hero: false)) + SumOfPlaces(InPlay(side, hero: true));
        return count == 0 ? Vector2.Zero : sum / count;
    }

    /// <summary>The middle of the player's heroes, or (0, 0) if there are none. Only a developers' scene and reserved code ask for it.</summary>
    public Vector2 GetCenterOfHeros() => playerHeros.Count == 0 ? Vector2.Zero : SumOfPlaces(playerHeros) / playerHeros.Count;

    private static Vector2 SumOfPlaces(List<Node> nodes)
    {
        Vector2 sum = default;
        foreach (Node unit in nodes)
        {
            if (unit.Exists())
            {
                sum += unit.Position;
            }
        }

        return sum;
    }

    /// <summary>The place furthest to the right. Of equal ones it is the first.</summary>
    private static Vector2? Foremost(List<Node> nodes, Vector2? best)
    {
        foreach (Node unit in nodes)
        {
            if (unit.Exists() && (best == null || unit.Position.X > best.Value.X))
            {
                best = unit.Position;
            }
        }

        return best;
    }
}
