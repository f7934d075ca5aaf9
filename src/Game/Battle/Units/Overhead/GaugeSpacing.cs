using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Keeps the gauges of heroes who stand close together from lying on each other or on a neighbour's face: they step aside a little, or rise.
/// </summary>
internal sealed class GaugeSpacing
{
    /// <summary>The distance between two places that are tried, in world units.</summary>
    private const float Step = 0.1f;

    /// <summary>
    /// How many steps gauges may rise, and how many they may go aside. Further away nobody would know to whom they belong.
    /// </summary>
    private const int MostUp = 7, MostAside = 6;

    /// <summary>
    /// How much a place's distance from the present one counts, compared with its distance from the usual one. It keeps gauges from jumping to and fro.
    /// </summary>
    private const float Loyalty = 0.5f;

    /// <summary>How fast gauges go to their place, in world units a second for each unit that they have still to go.</summary>
    private const float Glide = 9;

    /// <summary>Gauges that are so near their place have arrived.</summary>
    private const float Near = 0.002f;

    /// <summary>The ways from the usual place that are tried, the shortest first.</summary>
    private static readonly Vector2[] Ways = [.. FindWays().OrderBy(static way => way.Length())];

    /// <summary>The heroes whose gauges show, with the usual place of each one's gauges.</summary>
    private readonly List<(Tov_Soldier Hero, Box Home)> heroes = [];

    /// <summary>What gauges must not cover: the faces of all heroes, and then the gauges that are placed already.</summary>
    private readonly List<Box> taken = [];

    /// <summary>Moves the gauges of all heroes a little nearer to their places. Called in every frame.</summary>
    /// <param name="gauges">What a hero's gauges take, seen from the point above its head.</param>
    /// <param name="face">What its face takes, seen from there too.</param>
    public void Arrange(Box gauges, Box face)
    {
        heroes.Clear();
        taken.Clear();
        Gather(Tov_SideLayer.Player, gauges, face);
        Gather(Tov_SideLayer.Enemy, gauges, face);
        int faces = taken.Count;

        // Gauges never go down, so the lowest ones choose first, and those above them rise.
        heroes.Sort(static (a, b) => a.Home.Min.Y.CompareTo(b.Home.Min.Y));
        foreach ((Tov_Soldier hero, Box home) in heroes)
        {
            // In a throng without a free place they cover a face rather than other gauges.
            Tov_UnitUIManager overhead = hero.UnitUIManager!;
            Vector2 way = FindWay(home, overhead.GaugeShift, first: 0) ?? FindWay(home, overhead.GaugeShift, first: faces) ?? Vector2.Zero;
            taken.Add(OverheadLayout.Moved(home, way));
            var next = Vector2.Lerp(overhead.GaugeShift, way, Math.Min(1, Glide * hero.Stage.Clock.Delta));
            overhead.ShiftGauges(Vector2.Distance(next, way) < Near ? way : next);
        }
    }

    /// <summary>Lists the heroes of a side whose gauges show, and enters their faces among what is taken.</summary>
    private void Gather(Tov_SideLayer side, Box gauges, Box face)
    {
        foreach (Tov_Soldier hero in Tov_UnitManager.Instance.Heroes(side))
        {
            if (hero is { isDead: false, hpUI.Node.IsActive: true, UnitUIManager.posObject: { } head })
            {
                float scale = hero.Node.LocalScale.Y;
                heroes.Add((hero, At(head.Position, gauges, scale)));
                taken.Add(At(head.Position, face, scale));
            }
        }

        static Box At(Vector2 head, Box box, float scale) => Box.Between(head + (box.Min * scale), head + (box.Max * scale));
    }

    private static IEnumerable<Vector2> FindWays()
    {
        for (int up = 0; up <= MostUp; up++)
        {
            yield return new Vector2(0, up) * Step;
            for (int aside = 1; aside <= MostAside; aside++)
            {
                yield return new Vector2(aside, up) * Step;
                yield return new Vector2(-aside, up) * Step;
            }
        }
    }

    /// <summary>The best way for gauges to a place where they meet nothing that is taken, or null if there is none.</summary>
    /// <param name="home">What they take on their usual place.</param>
    /// <param name="present">How far they are from it now.</param>
    /// <param name="first">The first entry of <see cref="taken"/> that counts.</param>
    private Vector2? FindWay(Box home, Vector2 present, int first)
    {
        Vector2? best = null;
        float least = float.PositiveInfinity;
        foreach (Vector2 way in Ways)
        {
            float cost = way.Length();
            if (cost >= least)
            {
                break;
            }

            cost += Vector2.Distance(way, present) * Loyalty;
            if (cost < least && IsFree(OverheadLayout.Moved(home, way), first))
            {
                best = way;
                least = cost;
            }
        }

        return best;
    }

    private bool IsFree(Box place, int first)
    {
        for (int i = first; i < taken.Count; i++)
        {
            if (taken[i].Overlaps(place))
            {
                return false;
            }
        }

        return true;
    }
}
