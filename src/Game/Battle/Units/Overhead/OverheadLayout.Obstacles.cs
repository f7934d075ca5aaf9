using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

// What a label shouldn't cover, and what it costs if it does.
public sealed partial class OverheadLayout
{
    // What it costs to cover something, as a factor on the covered area. To cover 10 by 10 of a face costs as much as a way up of 10.
    private const float FaceCost = 0.1f, BodyCost = 0.04f, GaugeCost = 0.15f, LabelCost = 0.6f;

    // What belongs to a unit, seen from the point above its head, in world units. A hero's gauges have the sign of its element at their left end.
    private static readonly Box Face = Box.Between(new Vector2(-0.45f, -0.95f), new Vector2(0.45f, 0));
    private static readonly Box Body = Box.Between(new Vector2(-0.45f, -1.7f), new Vector2(0.45f, -0.95f));
    private static readonly Box Gauges = Box.Between(new Vector2(-0.72f, 0), new Vector2(0.5f, 0.36f));
    private static readonly Box WithSigns = Gauges.Join(Box.Around(new Vector2(0, 0.46f), new Vector2(0.34f)));
    private static readonly Box SoldierGauge = Box.Between(new Vector2(-0.32f, 0.08f), new Vector2(0.32f, 0.22f));

    // A soldier's signs stand behind it, beside the gauge, where its Tov_UnitUIManager puts them.
    private static readonly Box SignLeft = SoldierGauge.Join(Box.Around(new Vector2(-0.5f, 0.16f), new Vector2(0.34f)));
    private static readonly Box SignRight = SoldierGauge.Join(Box.Around(new Vector2(0.5f, 0.16f), new Vector2(0.34f)));

    /// <summary>Enters the gauges, faces and bodies of a side's units among what labels shouldn't cover.</summary>
    private void KeepClear(Tov_SideLayer side, Camera camera, Vector2 size)
    {
        IReadOnlyList<Tov_Soldier> units = Tov_UnitManager.Instance.Roster(side).Units;
        for (int i = 0; i < units.Count; i++)
        {
            if (units[i] is not { isDead: false, hpUI.Node: { IsActive: true } overHead } unit)
            {
                continue;
            }

            bool hasSigns = unit.UnitUIManager is { conditionUIs.Count: > 0 };
            if (unit.unit.unitType == Tov_UnitType.HERO)
            {
                Take(hasSigns ? WithSigns : Gauges, GaugeCost);
                Take(Face, FaceCost);
                Take(Body, BodyCost);
            }
            else
            {
                Box gaugeWithSigns = side == Tov_SideLayer.Enemy ? SignRight : SignLeft;
                Take(hasSigns ? gaugeWithSigns : SoldierGauge, GaugeCost);
            }

            void Take(Box box, float cost)
            {
                float scale = unit.Node.LocalScale.Y;
                Vector2 least = camera.WorldToViewport(overHead.Position + (box.Min * scale)) * size;
                Vector2 most = camera.WorldToViewport(overHead.Position + (box.Max * scale)) * size;
                taken.Add(new Obstacle(Box.Between(least, most), cost));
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

    /// <param name="Box">Its area on the layer.</param>
    /// <param name="Cost">What it costs to cover it, as a factor on the covered area.</param>
    private readonly record struct Obstacle(Box Box, float Cost);
}
