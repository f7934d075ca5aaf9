using System.Numerics;
using System.Runtime.InteropServices;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Draws heroes who stand in a heap beside each other, so that none hides another's face. Only their pictures step aside. The heroes stay where they
/// are, and the fight takes no notice of it.
/// </summary>
internal sealed class FigureSpacing
{
    /// <summary>How far a hero is drawn from its true place at most, in world units.</summary>
    private const float MostAside = 1.1f;

    /// <summary>
    /// The ellipse around the middle of a hero's picture in which no other picture may have its middle: half its width across the floor, and half its
    /// depth, in world units.
    /// </summary>
    private static readonly Vector2 Space = new(1.05f, 1.6f);

    /// <summary>
    /// How much the place where a hero is drawn now counts when it is decided who stands further left. Otherwise two heroes on one spot would change places
    /// again and again.
    /// </summary>
    private const float Loyalty = 0.3f;

    /// <summary>How often all pairs are pulled apart. Once isn't enough: in a heap, each push moves a hero towards the next one.</summary>
    private const int Rounds = 8;

    /// <summary>How fast pictures go to their place, in world units a second for each unit that they have still to go.</summary>
    private const float Glide = 12;

    /// <summary>Pictures that are so near their place have arrived.</summary>
    private const float Near = 0.002f;

    private readonly List<Figure> figures = [];

    /// <summary>Moves the heroes' pictures a little nearer to their places, except those of bosses. Called in every frame.</summary>
    public void Arrange()
    {
        figures.Clear();
        Gather(Tov_SideLayer.Player);
        Gather(Tov_SideLayer.Enemy);
        figures.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        Span<Figure> sorted = CollectionsMarshal.AsSpan(figures);
        for (int round = 0; round < Rounds; round++)
        {
            PullApart(sorted);
        }

        foreach (Figure figure in sorted)
        {
            Tov_UnitUIManager overhead = figure.Hero.UnitUIManager!;
            float wanted = Math.Clamp(figure.Shown - figure.Hero.Node.Position.X, -MostAside, MostAside);
            float next = float.Lerp(overhead.FigureShift, wanted, Math.Min(1, Glide * figure.Hero.Stage.Clock.Delta));
            overhead.ShiftFigure(Math.Abs(next - wanted) < Near ? wanted : next);
        }
    }

    /// <summary>Moves every two pictures that are too close together away from each other.</summary>
    private static void PullApart(Span<Figure> sorted)
    {
        for (int left = 0; left < sorted.Length; left++)
        {
            for (int right = left + 1; right < sorted.Length; right++)
            {
                ref Figure a = ref sorted[left];
                ref Figure b = ref sorted[right];
                float depth = (a.Height - b.Height) / Space.Y;
                if (Math.Abs(depth) >= 1 || (a.IsFixed && b.IsFixed))
                {
                    continue;
                }

                // The more the two differ in depth, the nearer they may be to each other across the floor.
                float needed = Space.X * MathF.Sqrt(1 - (depth * depth));
                float lacking = needed - (b.Shown - a.Shown);
                if (lacking > 0)
                {
                    // The part of the way that the left one goes. Beside a fixed one, the other goes all of it.
                    float share = (a.IsFixed, b.IsFixed) switch
                    {
                        (true, _) => 0,
                        (_, true) => 1,
                        _ => 0.5f,
                    };
                    a.Shown -= lacking * share;
                    b.Shown += lacking * (1 - share);
                }
            }
        }
    }

    private void Gather(Tov_SideLayer side)
    {
        foreach (Tov_Soldier hero in Tov_UnitManager.Instance.Heroes(side))
        {
            if (hero is { isDead: false, isBoss: false, UnitUIManager: { } overhead, Model.Figure: { } picture })
            {
                float x = hero.Node.Position.X;

                // The effects of a skill begin at the hero's true place, so whoever casts is drawn there.
                bool isFixed = hero is Tov_Soldier_Hero { isSkill: true };
                figures.Add(new Figure(hero, x + (overhead.FigureShift * Loyalty), picture.Position.Y, isFixed) { Shown = x });
            }
        }
    }

    /// <param name="Hero">The hero.</param>
    /// <param name="Order">The hero with the lowest number stands at the left, and the one with the highest at the right.</param>
    /// <param name="Height">The height at which its picture stands.</param>
    /// <param name="IsFixed">Whether the others have to make room for it.</param>
    private record struct Figure(Tov_Soldier Hero, float Order, float Height, bool IsFixed)
    {
        /// <summary>Where its picture should stand across the floor.</summary>
        public float Shown { get; set; }
    }
}
