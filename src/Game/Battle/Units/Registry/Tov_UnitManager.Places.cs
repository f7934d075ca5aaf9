using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Answers where the two armies stand. The player's army marches to the right.
public sealed partial class Tov_UnitManager
{
    /// <summary>
    /// The place of the player's first unit in the direction of the march. While the player has no unit, it is the last place that was found.
    /// </summary>
    public Vector2 GetLeadUitPos()
    {
        if (Foremost(playerHeros, Foremost(playerSoldiers, best: null)) is { } lead)
        {
            agoUnitCenterPos = lead;
        }

        return agoUnitCenterPos;
    }

    /// <summary>The middle of the player's units.</summary>
    public Vector2 GetCenterOfUnits() => GetCenterOfUnits(Tov_SideLayer.Player);

    /// <summary>
    /// The middle of a side's units in play, or (0, 0) if there are none. While the field is being cleared, the lists still hold units that are gone. They
    /// count as standing at (0, 0), which does no harm, since the battle is over then.
    /// </summary>
    public Vector2 GetCenterOfUnits(Tov_SideLayer side)
    {
        int count = GetActiveUnitCount(side);
        Vector2 sum = SumOfPlaces(InPlay(side, hero: false)) + SumOfPlaces(InPlay(side, hero: true));
        return count == 0 ? Vector2.Zero : sum / count;
    }

    /// <summary>The middle of the player's heroes, or (0, 0) if there are none.</summary>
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

    // Nothing asks for the rest at present.

    /// <summary>The x that stands for "no unit" when the player's last one is looked for.</summary>
    private const float NoTail = 99999;

    /// <summary>Two armies have met if their last units are no further apart than this.</summary>
    private const float Met = 20;

    /// <summary>The place of the player's first hero.</summary>
    public Vector2 GetLeadHeroPos() => Foremost(playerHeros, best: null) ?? GetLeadUitPos();

    /// <summary>The middle between the last units of two armies that have met. Before that it is the place of the player's first unit.</summary>
    public Vector2 GetUnitCenterPos()
    {
        Vector2 player = GetTailUnitPos(Tov_SideLayer.Player);
        Vector2 enemy = GetTailUnitPos(Tov_SideLayer.Enemy);
        bool haveMet = enemy.X != 0 && player.X != NoTail && Math.Abs(enemy.X - player.X) <= Met;
        agoUnitCenterPos = haveMet ? (player + enemy) / 2 : GetLeadUitPos();
        return agoUnitCenterPos;
    }

    /// <summary>The place of a side's last unit. Of the enemy's only the x is told.</summary>
    public Vector2 GetTailUnitPos(Tov_SideLayer side)
    {
        if (side == Tov_SideLayer.Player)
        {
            return GetActiveUnitCount(side) == 0 ? agoUnitCenterPos : PlayerTail();
        }

        IEnumerable<float> enemies = Places(enemySoldiers).Concat(Places(enemyHeros)).Select(static place => place.X);
        return new Vector2(enemies.Append(0).Max(), 0);
    }

    private Vector2 PlayerTail()
    {
        // Recruits wait to the left of 0 until they land.
        IEnumerable<Vector2> soldiers = Places(playerSoldiers).Where(static place => place.X > 0);
        return soldiers.Concat(Places(playerHeros)).Append(new Vector2(NoTail, 0)).MinBy(static place => place.X);
    }

    private static IEnumerable<Vector2> Places(List<Node> nodes) => nodes.Where(static node => node.Exists()).Select(static node => node.Position);
}
