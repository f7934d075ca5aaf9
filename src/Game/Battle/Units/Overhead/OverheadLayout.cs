using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Places the labels that float over a battle so that each can be read: none covers another, a gauge or a hero's face. A label keeps its
/// place as long as that is free, and otherwise takes the nearest free one above or beside it.
/// </summary>
public sealed class OverheadLayout : Component
{
    /// <summary>Further up nobody would know to whom a label belongs; there labels overlap.</summary>
    private const float MostLift = 190;

    /// <summary>Height of the screen's upper panels. No label goes behind them with somebody who was thrown up.</summary>
    private const float Panels = 170;

    /// <summary>Game seconds for which a label stays where it was sent, so that it doesn't flicker between places.</summary>
    private const float Settle = 0.12f;

    /// <summary>Part of the way to its place that a label would go in a second.</summary>
    private const float Glide = 30;

    /// <summary>A step aside counts as this much of a step up.</summary>
    private const float SideCost = 1.1f;

    private static readonly float[] SideSteps = [0, 30, -30, 62, -62, 96, -96];

    // Seen from the point above a unit's head, in world units.
    private static readonly Box FaceAndGauges = Box.Between(new Vector2(-0.8f, -0.95f), new Vector2(0.55f, 0.4f));
    private static readonly Box WithSigns = FaceAndGauges.Join(Box.Around(new Vector2(0, 0.46f), new Vector2(0.34f)));
    private static readonly Box SoldierGauge = Box.Between(new Vector2(-0.32f, 0.08f), new Vector2(0.32f, 0.22f));

    private readonly List<Box> taken = [];
    private readonly List<OverheadLabel> newcomers = [];

    protected override void OnLateUpdate()
    {
        if (Node.Children.Count == 0 || Camera.Main is not { } camera)
        {
            return;
        }

        Vector2 size = Node.UsePlace().ActualSize;
        taken.Clear();
        newcomers.Clear();
        KeepClear(Tov_SideLayer.Player, camera, size);
        KeepClear(Tov_SideLayer.Enemy, camera, size);
        for (int i = 0; i < Node.Children.Count; i++)
        {
            if (Node.Children[i] is not { IsActive: true } child || child.Get<OverheadLabel>() is not { } label)
            {
                continue;
            }

            if (label.Offset == null)
            {
                newcomers.Add(label);
            }
            else
            {
                Arrange(label, size);
            }
        }

        foreach (OverheadLabel label in newcomers)
        {
            Arrange(label, size);
        }
    }

    private static Box Moved(Box box, Vector2 by) => box with { Min = box.Min + by };

    private void KeepClear(Tov_SideLayer side, Camera camera, Vector2 size)
    {
        IReadOnlyList<Tov_Soldier> units = Tov_UnitManager.Instance.Roster(side).Units;
        for (int i = 0; i < units.Count; i++)
        {
            if (units[i] is { isDead: false, hpUI.Node: { IsActive: true } gauges } unit)
            {
                Box box = unit.unit.unitType != Tov_UnitType.HERO ? SoldierGauge : unit.UnitUIManager is { conditionUIs.Count: > 0 } ? WithSigns : FaceAndGauges;
                float scale = unit.Node.LocalScale.Y;
                taken.Add(Box.Between(
                    camera.WorldToViewport(gauges.Position + (box.Min * scale)) * size,
                    camera.WorldToViewport(gauges.Position + (box.Max * scale)) * size));
            }
        }
    }

    private void Arrange(OverheadLabel label, Vector2 size)
    {
        Place place = label.Node.UsePlace();
        Box atAnchor = Moved(label.Area, place.AnchorMin * size);
        bool isNew = label.Offset == null;
        if (label.Offset is not { } offset || (Stage.Clock.Time >= label.SettledUntil && InTheWay(Moved(atAnchor, offset)) != null))
        {
            offset = label.home + WayToFreePlace(Moved(atAnchor, label.home));
            label.Offset = offset;
            label.SettledUntil = Stage.Clock.Time + Settle;
        }

        offset.Y = Math.Min(offset.Y, size.Y - Panels - atAnchor.Max.Y);
        place.Position = isNew ? offset : Vector2.Lerp(place.Position, offset, Math.Min(1, Glide * Stage.Clock.Delta));
        taken.Add(Moved(atAnchor, offset));
    }

    private Vector2 WayToFreePlace(Box wanted)
    {
        Vector2 best = Vector2.Zero;
        float leastCost = MostLift;
        foreach (float side in SideSteps)
        {
            var way = new Vector2(side, 0);
            float sideCost = Math.Abs(side) * SideCost;
            while (way.Y + sideCost < leastCost)
            {
                if (InTheWay(Moved(wanted, way)) is not { } other)
                {
                    (best, leastCost) = (way, way.Y + sideCost);
                    break;
                }

                way.Y = other.Max.Y - wanted.Min.Y + 1;
            }
        }

        return best;
    }

    private Box? InTheWay(Box box)
    {
        foreach (Box other in taken)
        {
            if (other.Overlaps(box))
            {
                return other;
            }
        }

        return null;
    }
}
