using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// Further places of the two armies. Reserved: nothing asks for them.
public sealed partial class Tov_UnitManager
{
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
        return haveMet ? (player + enemy) / 2 : GetLeadUitPos();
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
