using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Places the labels that float over a battle so that each can be read: none covers another, a gauge or a hero, and the edges of the screen cut none off. A
/// label keeps its place as long as that is free, and otherwise takes the nearest free one. In a throng, where there is none, it covers a hero rather than a
/// gauge, and a gauge rather than another label. Before that it makes room among the units, even if there is no label: it draws heroes who stand in a heap
/// beside each other, and moves their gauges apart.
/// </summary>
public sealed partial class OverheadLayout : Component
{
    /// <summary>The game seconds for which a label keeps a new place, so that it doesn't flicker between places.</summary>
    private const float Settle = 0.12f;

    /// <summary>How fast a label goes to its place, in units a second for each unit that it has still to go.</summary>
    private const float Glide = 30;

    /// <summary>A label that covers things at a higher cost than this moves at once, without waiting for <see cref="Settle"/>.</summary>
    private const float Urgent = 60;

    private readonly FigureSpacing figureSpacing = new();
    private readonly GaugeSpacing gaugeSpacing = new();

    /// <summary>All that a label shouldn't cover: units, banners, and then the labels themselves in the order of <see cref="labels"/>.</summary>
    private readonly List<Obstacle> taken = [];

    private readonly List<OverheadLabel> labels = [];

    protected override void OnLateUpdate()
    {
        figureSpacing.Arrange();
        gaugeSpacing.Arrange(Gauges, Face);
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
            Box covered = label.Offset is { } offset ? Moved(AtAnchor(label, size), offset) : default;
            taken.Add(new Obstacle(covered, LabelCost));
        }

        for (int i = 0; i < labels.Count; i++)
        {
            Arrange(labels[i], firstLabel + i, size);
        }
    }

    /// <summary>A box of the same size at another place.</summary>
    internal static Box Moved(Box box, Vector2 by) => box with { Min = box.Min + by };

    /// <summary>The area that a label would cover if it stood right at its anchor.</summary>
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
}
