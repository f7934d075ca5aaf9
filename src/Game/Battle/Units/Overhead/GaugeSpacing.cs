using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Keeps the gauges of heroes who stand close together from lying on each other: the upper one rises.</summary>
internal sealed class GaugeSpacing
{
    /// <summary>In world units. Whoever would have to rise further stays where it is.</summary>
    private const float MostLift = 0.8f;

    /// <summary>Part of the way that a gauge rises or sinks in a second.</summary>
    private const float Glide = 9;

    private readonly List<(Tov_Soldier Hero, Box Home)> heroes = [];
    private readonly List<Box> placed = [];

    /// <param name="gauges">What they take, seen from the point above the head.</param>
    public void Arrange(Box gauges)
    {
        heroes.Clear();
        placed.Clear();
        foreach (Tov_SideLayer side in (ReadOnlySpan<Tov_SideLayer>)[Tov_SideLayer.Player, Tov_SideLayer.Enemy])
        {
            foreach (Tov_Soldier hero in Tov_UnitManager.Instance.Heroes(side))
            {
                if (hero is { isDead: false, hpUI.Node.IsActive: true, UnitUIManager.posObject: { } head })
                {
                    float scale = hero.Node.LocalScale.Y;
                    heroes.Add((hero, Box.Between(head.Position + (gauges.Min * scale), head.Position + (gauges.Max * scale))));
                }
            }
        }

        heroes.Sort(static (a, b) => a.Home.Min.Y.CompareTo(b.Home.Min.Y));
        foreach ((Tov_Soldier hero, Box home) in heroes)
        {
            float lift = LiftOf(home);
            placed.Add(home with { Min = home.Min + new Vector2(0, lift) });
            float goal = lift / hero.Node.LocalScale.Y;
            hero.UnitUIManager!.HeadLift += (goal - hero.UnitUIManager.HeadLift) * Math.Min(1, Glide * hero.Stage.Clock.Delta);
        }
    }

    private float LiftOf(Box home)
    {
        float lift = 0;
        for (int i = 0; i < placed.Count; i++)
        {
            if (!placed[i].Overlaps(home with { Min = home.Min + new Vector2(0, lift) }))
            {
                continue;
            }

            lift = placed[i].Max.Y - home.Min.Y + 0.01f;
            if (lift > MostLift)
            {
                return 0;
            }

            // Higher up it may meet one that it has passed already.
            i = -1;
        }

        return lift;
    }
}
