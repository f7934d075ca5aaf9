using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Places the labels that float over a battle so that each can be read: none covers another, a gauge or a hero, and the edges of the screen
/// cut none off. A label keeps its place as long as that is free, and otherwise takes the nearest free one above or beside it. In a throng,
/// where there is none, it covers a hero rather than a gauge, and a gauge rather than another label.
/// </summary>
public sealed class OverheadLayout : Component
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

    /// <summary>The game seconds for which a label keeps a new place, so that it doesn't flicker between places.</summary>
    private const float Settle = 0.12f;

    /// <summary>How fast a label goes to its place: in a frame it covers the part of its way that is this times the frame's seconds.</summary>
    private const float Glide = 30;

    /// <summary>A label that covers things at a higher cost than this moves at once, without waiting for <see cref="Settle"/>.</summary>
    private const float Urgent = 60;

    /// <summary>A label that covers something moves only for a place whose cost is lower by this much.</summary>
    private const float WorthMoving = 20;

    // What it costs to cover something, as a factor on the covered area. To cover 10 by 10 of a face costs as much as a way up of 10.
    private const float FaceCost = 0.1f, BodyCost = 0.04f, GaugeCost = 0.15f, LabelCost = 0.6f;

    /// <summary>The ways to try from the place where a label would like to stand, the cheapest first.</summary>
    private static readonly (Vector2 Way, float Cost)[] Ways = [.. FindWays().OrderBy(static way => way.Cost)];

    // Seen from the point above a unit's head, in world units. Those of a hero have the sign of its element at their left end.
    private static readonly Box Face = Box.Between(new Vector2(-0.45f, -0.95f), new Vector2(0.45f, 0));
    private static readonly Box Body = Box.Between(new Vector2(-0.45f, -1.7f), new Vector2(0.45f, -0.95f));
    private static readonly Box Gauges = Box.Between(new Vector2(-0.72f, 0), new Vector2(0.5f, 0.36f));
    private static readonly Box WithSigns = Gauges.Join(Box.Around(new Vector2(0, 0.46f), new Vector2(0.34f)));
    private static readonly Box SoldierGauge = Box.Between(new Vector2(-0.32f, 0.08f), new Vector2(0.32f, 0.22f));

    // A soldier's signs stand behind it, beside the gauge, where its Tov_UnitUIManager puts them.
    private static readonly Box SignLeft = SoldierGauge.Join(Box.Around(new Vector2(-0.5f, 0.16f), new Vector2(0.34f)));
    private static readonly Box SignRight = SoldierGauge.Join(Box.Around(new Vector2(0.5f, 0.16f), new Vector2(0.34f)));

    private readonly FigureSpacing figures = new();
    private readonly GaugeSpacing spacing = new();

    /// <summary>All that a label shouldn't cover: units, banners, and then the labels themselves in the order of <see cref="labels"/>.</summary>
    private readonly List<Obstacle> taken = [];

    /// <summary>What lies within reach of the label that is being placed.</summary>
    private readonly List<Obstacle> near = [];

    private readonly List<OverheadLabel> labels = [];

    protected override void OnLateUpdate()
    {
        figures.Arrange();
        spacing.Arrange(Gauges, Face);
        if (Node.Children.Count == 0 || Camera.Main is not { } camera)
        {
            return;
        }

        Vector2 size = Node.UsePlace().ActualSize;
        taken.Clear();
        KeepClear(Tov_SideLayer.Player, camera, size);
        KeepClear(Tov_SideLayer.Enemy, camera, size);
        KeepBannersClear(size);
        int firstLabel = taken.Count;
        FindLabels();
        foreach (OverheadLabel label in labels)
        {
            // All places are entered before the first label moves, so that a new label keeps clear of every other one.
            taken.Add(new Obstacle(label.Offset is { } offset ? Moved(AtAnchor(label, size), offset) : default, LabelCost));
        }

        for (int i = 0; i < labels.Count; i++)
        {
            Arrange(labels[i], firstLabel + i, size);
        }
    }

    private static IEnumerable<(Vector2 Way, float Cost)> FindWays()
    {
        // Steps to the side are longer than steps up, because labels are wider than high.
        foreach (int side in (int[])[0, 30, -30, 62, -62, 96, -96, MostAside, -MostAside])
        {
            for (int up = -MostDrop; up <= MostLift; up += Step)
            {
                yield return (new Vector2(side, up), (up < 0 ? -up * DropCost : up) + (Math.Abs(side) * SideCost));
            }
        }
    }

    private static Box Moved(Box box, Vector2 by) => box with { Min = box.Min + by };

    private static Box AtAnchor(OverheadLabel label, Vector2 size) => Moved(label.Area, label.Node.UsePlace().AnchorMin * size);

    /// <summary>Lists the labels that show. Those that have a place already come first, so that new ones give way to them.</summary>
    private void FindLabels()
    {
        labels.Clear();
        int withPlace = 0;
        for (int i = 0; i < Node.Children.Count; i++)
        {
            if (Node.Children[i] is not { IsActive: true } child || child.Get<OverheadLabel>() is not { } label)
            {
                continue;
            }

            if (label.Offset == null)
            {
                labels.Add(label);
            }
            else
            {
                labels.Insert(withPlace, label);
                withPlace++;
            }
        }
    }

    /// <summary>The banners that announce skills lie on this layer too, and no label may cover them.</summary>
    private void KeepBannersClear(Vector2 size)
    {
        for (int i = 0; i < Node.Children.Count; i++)
        {
            if (Node.Children[i].Get<SkillBanner>() is { strip.Node: { } strip })
            {
                Box area = strip.UsePlace().Area;
                Vector2 corner = Node.UsePlace().Area.Min;
                Vector2 least = Node.ToLocal(strip.ToWorld(area.Min)) - corner;
                Vector2 most = Node.ToLocal(strip.ToWorld(area.Max)) - corner;
                taken.Add(new Obstacle(Box.Between(least, most), LabelCost));
            }
        }
    }

    /// <summary>Enters the gauges, faces and bodies of a side's units among what labels shouldn't cover.</summary>
    private void KeepClear(Tov_SideLayer side, Camera camera, Vector2 size)
    {
        IReadOnlyList<Tov_Soldier> units = Tov_UnitManager.Instance.Roster(side).Units;
        for (int i = 0; i < units.Count; i++)
        {
            if (units[i] is not { isDead: false, hpUI.Node: { IsActive: true } gauges } unit)
            {
                continue;
            }

            if (unit.unit.unitType != Tov_UnitType.HERO)
            {
                bool hasSigns = unit.UnitUIManager is { conditionUIs.Count: > 0 };
                Box gaugeWithSigns = side == Tov_SideLayer.Enemy ? SignRight : SignLeft;
                Take(hasSigns ? gaugeWithSigns : SoldierGauge, GaugeCost);
                continue;
            }

            Take(unit.UnitUIManager is { conditionUIs.Count: > 0 } ? WithSigns : Gauges, GaugeCost);
            Take(Face, FaceCost);
            Take(Body, BodyCost);

            void Take(Box box, float cost)
            {
                float scale = unit.Node.LocalScale.Y;
                taken.Add(new Obstacle(
                    Box.Between(
                        camera.WorldToViewport(gauges.Position + (box.Min * scale)) * size,
                        camera.WorldToViewport(gauges.Position + (box.Max * scale)) * size),
                    cost));
            }
        }
    }

    /// <summary>Keeps a label where it is, if that place is free, or moves it towards a better one.</summary>
    /// <param name="label">The label.</param>
    /// <param name="own">
    /// Its entry among what is taken. The labels after it give way to it, so they are no reason for it to move. Only when it moves does it keep clear of
    /// them too.
    /// </param>
    /// <param name="size">The size of the whole layer.</param>
    private void Arrange(OverheadLabel label, int own, Vector2 size)
    {
        Place place = label.Node.UsePlace();
        Box atAnchor = AtAnchor(label, size);
        Room room = RoomFor(atAnchor, size);
        bool isNew = label.Offset == null;
        Vector2 offset = room.Clamp(label.Offset ?? label.home);
        float covered = isNew ? 0 : Covered(Moved(atAnchor, offset), taken, own);
        bool isUrgent = covered > Urgent;
        if (isNew || isUrgent || (covered > 0 && Stage.Clock.Time >= label.SettledUntil))
        {
            offset = FindPlace(atAnchor, room.Clamp(label.home), isNew ? null : offset, room, own);
            label.SettledUntil = Stage.Clock.Time + Settle;
        }

        label.Offset = offset;
        bool jumps = isNew || isUrgent || !room.Contains(place.Position);
        place.Position = jumps ? offset : Vector2.Lerp(place.Position, offset, Math.Min(1, Glide * Stage.Clock.Delta));
        taken[own] = new Obstacle(Moved(atAnchor, offset), LabelCost);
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
        float unit = atAnchor.Centre.X;
        if (unit < HalfUnit)
        {
            return new Room(float.NegativeInfinity, -Margin - atAnchor.Max.X, top);
        }

        return unit > size.X - HalfUnit
            ? new Room(size.X + Margin - atAnchor.Min.X, float.PositiveInfinity, top)
            : new Room(Margin - atAnchor.Min.X, size.X - Margin - atAnchor.Max.X, top);
    }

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
        float least = present is { } now
            ? Vector2.Distance(now, home) + Covered(Moved(atAnchor, now), near, near.Count) - WorthMoving
            : float.PositiveInfinity;
        foreach ((Vector2 way, float cost) in Ways)
        {
            if (cost >= least)
            {
                break;
            }

            float whole = cost + Covered(Moved(wanted, way), near, near.Count);
            if (whole < least && room.Contains(home + way))
            {
                (best, least) = (home + way, whole);
            }
        }

        return best;
    }

    /// <summary>Collects everything that the label could cover at any of the places that are tried.</summary>
    private void Gather(Box wanted, int own)
    {
        near.Clear();
        Box reach = wanted.Join(Moved(wanted, new Vector2(-MostAside, -MostDrop))).Join(Moved(wanted, new Vector2(MostAside, MostLift)));
        for (int i = 0; i < taken.Count; i++)
        {
            if (i != own && taken[i].Box.Overlaps(reach))
            {
                near.Add(taken[i]);
            }
        }
    }

    /// <summary>What it costs a label to cover all that lies under it.</summary>
    /// <param name="box">The area of the label.</param>
    /// <param name="obstacles">What it may cover.</param>
    /// <param name="count">How many of them count, from the first on.</param>
    private static float Covered(Box box, List<Obstacle> obstacles, int count)
    {
        float cost = 0;
        for (int i = 0; i < count; i++)
        {
            Box other = obstacles[i].Box;
            float width = Math.Min(box.Max.X, other.Max.X) - Math.Max(box.Min.X, other.Min.X);
            float height = Math.Min(box.Max.Y, other.Max.Y) - Math.Max(box.Min.Y, other.Min.Y);
            if (width > 0 && height > 0)
            {
                cost += width * height * obstacles[i].Cost;
            }
        }

        return cost;
    }

    /// <summary>The offsets from its anchor that a label may have.</summary>
    private readonly record struct Room(float Left, float Right, float Top)
    {
        public bool Contains(Vector2 offset) => offset.X >= Left && offset.X <= Right && offset.Y <= Top;

        public Vector2 Clamp(Vector2 offset) => new(Math.Max(Left, Math.Min(offset.X, Right)), Math.Min(offset.Y, Top));
    }

    /// <param name="Box">Its area on the layer.</param>
    /// <param name="Cost">What it costs to cover it, as a factor on the covered area.</param>
    private readonly record struct Obstacle(Box Box, float Cost);
}
