using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// The search for the place of a label. The places around the one that it likes best are tried, the cheapest way first. The best one is that for which the way
// there and what the label would cover cost the least together.
public sealed partial class OverheadLayout
{
    // All lengths on the screen are for one that is 720 high.

    /// <summary>How far a label rises at most. Further up nobody would know to whom it belongs.</summary>
    private const int MostLift = 190;

    /// <summary>How far a label sinks at most, where there is no room above.</summary>
    private const int MostDrop = 72;

    /// <summary>The distance from the top of the screen to the lower edge of a boss's announcement.</summary>
    private const float BossAlarm = 290;

    /// <summary>The least distance of a label from the sides of the screen.</summary>
    private const float Margin = 8;

    /// <summary>Half the width of a unit. One whose middle is nearer to a side of the screen is hardly seen, or was thrown out of view.</summary>
    private const float HalfUnit = 40;

    /// <summary>The distance between two heights that are tried.</summary>
    private const int Step = 9;

    /// <summary>The last of the distances to either side that are tried.</summary>
    private const int MostAside = 130;

    /// <summary>
    /// What a way to the side or down costs, as a factor on its length. Down there the label covers its own soldier. A way up costs just its length.
    /// </summary>
    private const float SideCost = 1.1f, DropCost = 3;

    /// <summary>A label that covers something moves only for a place whose cost is lower by this much.</summary>
    private const float WorthMoving = 20;

    /// <summary>The ways to try from the place where a label would like to stand, the cheapest first.</summary>
    private static readonly (Vector2 Way, float Cost)[] Ways = [.. FindWays().OrderBy(static way => way.Cost)];

    /// <summary>What lies within reach of the label that is being placed.</summary>
    private readonly List<Obstacle> near = [];

    /// <summary>Looks for the offset at which the way from the label's favourite place and what it would cover cost the least together.</summary>
    /// <param name="atAnchor">The area that the label covers at its anchor.</param>
    /// <param name="home">The offset that the label likes best.</param>
    /// <param name="present">Its offset now, which it only leaves for a much better one; null for a new label.</param>
    /// <param name="room">The offsets that are allowed.</param>
    /// <param name="own">Its entry among what is taken.</param>
    private Vector2 FindPlace(Box atAnchor, Vector2 home, Vector2? present, Room room, int own)
    {
        Box wanted = Moved(atAnchor, home);
        Gather(wanted, own);
        Vector2 best = present ?? home;

        // The present place costs only its distance, even if it lies to the side or further down, so that a label doesn't wander.
        float least = present is { } now
            ? Vector2.Distance(now, home) + Covered(Moved(atAnchor, now), near, count: near.Count) - WorthMoving
            : float.PositiveInfinity;
        foreach ((Vector2 way, float cost) in Ways)
        {
            if (cost >= least)
            {
                break;
            }

            float whole = cost + Covered(Moved(wanted, way), near, count: near.Count);
            if (whole < least && room.Contains(home + way))
            {
                best = home + way;
                least = whole;
            }
        }

        return best;
    }

    private static IEnumerable<(Vector2 Way, float Cost)> FindWays()
    {
        // Steps to the side are longer than steps up, because labels are wider than high.
        int[] sides = [0, 30, -30, 62, -62, 96, -96, MostAside, -MostAside];
        foreach (int side in sides)
        {
            for (int up = -MostDrop; up <= MostLift; up += Step)
            {
                float costOfHeight = up < 0 ? -up * DropCost : up;
                yield return (new Vector2(side, up), costOfHeight + (Math.Abs(side) * SideCost));
            }
        }
    }

    /// <summary>Collects everything that the label could cover at any of the places that are tried.</summary>
    private void Gather(Box wanted, int own)
    {
        near.Clear();
        Box lowestOnLeft = Moved(wanted, new Vector2(-MostAside, -MostDrop));
        Box highestOnRight = Moved(wanted, new Vector2(MostAside, MostLift));
        Box reach = wanted.Join(lowestOnLeft).Join(highestOnRight);
        for (int i = 0; i < taken.Count; i++)
        {
            if (i != own && taken[i].Box.Overlaps(reach))
            {
                near.Add(taken[i]);
            }
        }
    }

    /// <summary>
    /// The offsets at which the whole label shows: between the sides of the screen, and below its upper panels even if its unit was thrown up behind
    /// them. The label of a unit out of view is out of view too, since half a number would tell something wrong.
    /// </summary>
    private static Room RoomFor(Box atAnchor, Vector2 size)
    {
        bool isBossAnnounced = Tov_SceneController.InstanceOrNone?.gameUI?.IsBossAlarmOn == true;
        float panels = isBossAnnounced ? BossAlarm : BattleView.Panels;
        bool isAboveView = atAnchor.Centre.Y > size.Y;
        float top = isAboveView ? float.PositiveInfinity : size.Y - panels - atAnchor.Max.Y;
        float unitAcross = atAnchor.Centre.X;
        if (unitAcross < HalfUnit)
        {
            // Out of view on the left.
            return new Room(float.NegativeInfinity, -Margin - atAnchor.Max.X, top);
        }

        if (unitAcross > size.X - HalfUnit)
        {
            // Out of view on the right.
            return new Room(size.X + Margin - atAnchor.Min.X, float.PositiveInfinity, top);
        }

        return new Room(Margin - atAnchor.Min.X, size.X - Margin - atAnchor.Max.X, top);
    }

    /// <summary>The offsets from its anchor that a label may have.</summary>
    private readonly record struct Room(float Left, float Right, float Top)
    {
        public bool Contains(Vector2 offset) => offset.X >= Left && offset.X <= Right && offset.Y <= Top;

        public Vector2 Clamp(Vector2 offset) => new(Math.Max(Left, Math.Min(offset.X, Right)), Math.Min(offset.Y, Top));
    }
}
