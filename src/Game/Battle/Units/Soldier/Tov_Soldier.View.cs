using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// What happens when a unit comes into view or leaves it.
public partial class Tov_Soldier
{
    /// <summary>The width beside the screen that still counts as on it, in units of a window 720 high.</summary>
    private const float Beside = 100;

    /// <summary>Whether the player sees the unit, or nearly does.</summary>
    public bool IsInCamera()
    {
        BattleView view = Tov_UnitManager.Instance.View;
        Vector2 point = view.ToPart(Node.Position) * view.ScreenSize;
        bool isAcross = point.X >= -Beside && point.X <= view.ScreenSize.X + Beside;
        bool isInHeight = point.Y >= 0 && point.Y <= view.ScreenSize.Y;
        return isAcross && isInHeight;
    }

    /// <summary>
    /// Lets an enemy hero greet the player once, when it comes into view. For a boss, somebody of the player's side speaks instead, even before that.
    /// </summary>
    private void CheckEnemyHeroInBubble()
    {
        if (unit.unitType != Tov_UnitType.HERO || !IsFoe)
        {
            isEnemyBubbleIn = true;
        }
        else if (isBoss)
        {
            isEnemyBubbleIn = true;
            Tov_BubbleManager.Instance.EnemyBossInBubble();
        }
        else if (IsInCamera())
        {
            isEnemyBubbleIn = true;
            Tov_BubbleManager.Instance.EnemyHeroInBubble(Node);
        }
    }

    // A unit out of view gets a mark at the edge of the screen, if the screen makes one. None does.

    /// <summary>How far a mark at the edge stands above its unit, as a part of the screen's height.</summary>
    private const float MarkLift = 0.1f;

    /// <summary>Marks the unit at the screen's edge while it is out of view.</summary>
    private void NaviArrow()
    {
        if (IsInCamera())
        {
            DestroyNavi();
            return;
        }

        naviObject ??= Conductor.gameUI?.SetNaviActive(IsFoe, unit.unitType == Tov_UnitType.HERO, unit.id);
        if (!naviObject.Exists())
        {
            return;
        }

        Vector2 part = Tov_UnitManager.Instance.View.ToPart(Node.Position);
        float x = Math.Max(part.X, 0);
        if (isBoss || x >= 1)
        {
            // The picture points to the left, so it is mirrored. A boss always comes from the right, wherever it waits.
            naviObject.LocalScale = new Vector2(-1, 1);
            x = 1;
        }

        Place place = naviObject.UsePlace();
        place.AnchorMin = place.AnchorMax = new Vector2(x, part.Y + MarkLift);
    }

    /// <summary>Removes the unit's mark at the screen's edge.</summary>
    public void DestroyNavi()
    {
        naviObject?.Destroy();
        naviObject = null;
    }
}
