using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// What the player is told about a unit that comes into view or leaves it.
public partial class Tov_Soldier
{
    /// <summary>Width beside the screen that still counts as on it.</summary>
    private const float Beside = 100;

    /// <summary>How much higher than its unit a mark at the edge stands, as a part of the screen.</summary>
    private const float MarkLift = 0.1f;

    public bool IsInCamera()
    {
        BattleView view = Tov_UnitManager.Instance.View;
        Vector2 point = view.ToPart(Node.Position) * view.ScreenSize;
        return point.X >= -Beside && point.X <= view.ScreenSize.X + Beside && point.Y >= 0 && point.Y <= view.ScreenSize.Y;
    }

    public void DestroyNavi()
    {
        naviObject?.Destroy();
        naviObject = null;
    }

    /// <summary>Marks the unit at the screen's edge while it is out of view.</summary>
    private void NaviArrow()
    {
        if (IsInCamera())
        {
            DestroyNavi();
            return;
        }

        naviObject ??= Conductor.gameUI?.SetNaviActive(targetLayer == "PlayerBody", unit.unitType == Tov_UnitType.HERO, unit.id);
        if (!naviObject.Exists())
        {
            return;
        }

        Vector2 part = Tov_UnitManager.Instance.View.ToPart(Node.Position);
        float x = Math.Max(part.X, 0);
        if (isBoss || x >= 1)
        {
            naviObject.LocalScale = new Vector2(-1, 1);
            x = 1;
        }

        Place place = naviObject.UsePlace();
        place.AnchorMin = place.AnchorMax = new Vector2(x, part.Y + MarkLift);
    }

    /// <summary>An enemy hero greets the player once, a boss from wherever it is, others when they are seen.</summary>
    private void CheckEnemyHeroInBubble()
    {
        if (unit.unitType != Tov_UnitType.HERO || targetLayer != "PlayerBody")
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
}
