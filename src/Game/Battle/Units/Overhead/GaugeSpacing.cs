using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Keeps the gauges of heroes who stand close together from lying on each other: the upper one steps aside a little, or rises.</summary>
internal sealed class GaugeSpacing
{
    /// <summary>How far gauges may rise, in world units. Those that would have to rise further stay where they are.</summary>
    private const float MostLift = 0.8f;

    /// <summary>How far they may step aside. Those that would have to go further rise instead.</summary>
    private const float MostAside = 0.35f;

    /// <summary>Room between gauges that lie above each other.</summary>
    private const float Gap = 0.01f;

    /// <summary>How often gauges that still meet others on their new place try another one.</summary>
    private const int MostSteps = 6;

    /// <summary>Part of the way to their place that gauges go in a second.</summary>
    private const float Glide = 9;

    /// <summary>Gauges that are so near their place have arrived.</summary>
    private const float Near = 0.002f;

    private readonly List<(Tov_Soldier Hero, Box Home)> heroes = [];
    private readonly List<Box> placed = [];

    /// <summary>Moves the gauges of all heroes a little nearer to their places. Called in every frame.</summary>
    /// <param name="gauges">What a hero's gauges take, seen from the point above its head.</param>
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
            Vector2 way = FindWay(home);
            placed.Add(home with { Min = home.Min + way });
            Tov_UnitUIManager overhead = hero.UnitUIManager!;
            var next = Vector2.Lerp(overhead.GaugeShift, way, Math.Min(1, Glide * hero.Stage.Clock.Delta));
            overhead.ShiftGauges(Vector2.Distance(next, way) < Near ? way : next);
        }
    }

    /// <summary>How far gauges must move from their usual place so that they meet none of those that are placed already; zero when nothing helps.</summary>
    private Vector2 FindWay(Box home)
    {
        Vector2 way = Vector2.Zero;
        for (int step = 0; step < MostSteps; step++)
        {
            Box here = home with { Min = home.Min + way };
            int met = 0;
            while (met < placed.Count && !placed[met].Overlaps(here))
            {
                met++;
            }

            if (met == placed.Count)
            {
                return way;
            }

            Box other = placed[met];
            float aside = here.Centre.X < other.Centre.X ? other.Min.X - home.Max.X : other.Max.X - home.Min.X;
            way = way == Vector2.Zero && Math.Abs(aside) < MostAside ? new Vector2(aside, 0) : new Vector2(0, other.Max.Y - home.Min.Y + Gap);
            if (way.Y > MostLift)
            {
                break;
            }
        }

        return Vector2.Zero;
    }
}
