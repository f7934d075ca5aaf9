using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// An icon that rises, swings to a hero's slot and gives that hero its item. No battle makes one, since real drops fly by themselves; it starts
/// when its template is shown. Distances are in screen units.
/// </summary>
public sealed class Tov_ItemUI : Component
{
    private const float SecondsPerPoint = 0.5f;

    // Parts of the flight's time. First the icon is whole, then it fades, so it is gone before its path ends.
    private const float WholePart = 0.33f, FadingPart = 0.2f;

    /// <summary>The height of the flight, as a part of the screen's.</summary>
    private const float TopPart = 0.7f;

    /// <summary>The fall ends at the first point that is no higher than this above the slot. It may lie below the slot.</summary>
    private const float Landing = 100;

    /// <summary>How far apart two points of the flight are, as a part of its whole height and its whole width.</summary>
    private const float StepPart = 0.3f;

    public Picture image;

    /// <summary>The object of a <see cref="Tov_InGameUI_HeroSlot"/>.</summary>
    public Node target;

    public Tov_ItemInfo info = new();

    /// <summary>The places of the icon and of the camera when the icon appeared. Reserved: nothing reads the second one.</summary>
    [State]
    public Vector2 startPosition, camPos;

    /// <summary>The points of a flight: straight up to 70 % of the screen, one swing to the left, then down to the right until the slot is near.</summary>
    public static List<Vector2> FlightPath(Vector2 start, Vector2 slot, float screenHeight)
    {
        float top = TopPart * screenHeight;
        float floor = slot.Y + Landing;
        float step = (top - floor) * StepPart;
        if (step < 1)
        {
            // There is no room to fall towards a slot that high, and steps below one unit might never get there.
            return [slot];
        }

        List<Vector2> points = [];
        Vector2 at = start;
        while (top - at.Y > step)
        {
            at += new Vector2(0, step);
            points.Add(at);
        }

        at = at with { Y = top };
        points.Add(at);
        float swing = MathF.Abs(slot.X - start.X) * StepPart;
        for (int k = 0; at.Y > floor; k++)
        {
            // The first step swings to the left, and all others lead to the right. They fall by 1, 1.5, 2 … times the step of the rise.
            float sideways = k == 0 ? -swing : swing;
            float fall = step * (1 + (k / 2f));
            at += new Vector2(sideways, -fall);
            points.Add(at.Y > floor ? at : at with { X = slot.X });
        }

        return points;
    }

    /// <summary>Begins the flight to the slot.</summary>
    public void EventGain()
    {
        List<Vector2> path = FlightPath(startPosition, target.Position, Stage.Screen.Height);
        float seconds = SecondsPerPoint * path.Count;
        StartRoutine(PathTween.Run(Node, path, seconds));
        StartRoutine(GainAnim(seconds));
    }

    /// <summary>Fades the icon during its flight, and then delivers the item.</summary>
    /// <param name="aniTime">The seconds that the flight takes.</param>
    public IEnumerator<Wait> GainAnim(float aniTime)
    {
        yield return Wait.Seconds(aniTime * WholePart);
        float fade = aniTime * FadingPart;
        for (float passed = 0; passed < fade; passed += Stage.Clock.Delta)
        {
            image.Colour = Colour.White.WithAlpha(1 - (passed / fade));
            yield return Wait.Frame;
        }

        Deliver();
        Node.Destroy();
    }

    protected override void OnStarted()
    {
        startPosition = Node.Position;
        camPos = Camera.Main?.Node.Position ?? Vector2.Zero;
        EventGain();
    }

    private void Deliver()
    {
        if (target.Get<Tov_InGameUI_HeroSlot>() is not { } slot)
        {
            return;
        }

        slot.ItemGet();
        if (info.type == Tov_ItemType.ManaPotion)
        {
            slot.SetCoolCurTime(info.value);
        }
        else if (slot.hero.Exists())
        {
            slot.hero.SetHealRatio(info.value);
        }
    }

    // Another way for an icon to appear: it drifts sideways until a clip ends that. Reserved: nothing begins it.

    /// <summary>Whether the drift has ended.</summary>
    [State]
    public bool bDropEnd;

    /// <summary>Puts the icon back and lets it drift.</summary>
    public void SetItem()
    {
        Node.Position = startPosition;
        bDropEnd = false;
        StartRoutine(DropAnim());
    }

    /// <summary>Lets the icon drift in a random direction. It is always drawn to the left, so a drift to the right slows down and may turn round.</summary>
    public IEnumerator<Wait> DropAnim()
    {
        // The speeds are distances in a frame, and the pull is by how much they change in a second.
        const float LeastSpeed = 10, MostSpeed = 15, PullToLeft = 3;
        float speed = Chance.Between(LeastSpeed, MostSpeed);
        bool toLeft = Chance.Between(0, 1) > 0.5f;
        float drift = toLeft ? -speed : speed;
        while (!bDropEnd)
        {
            Node.Position += new Vector2(drift, 0);
            drift -= Stage.Clock.Delta * PullToLeft;
            yield return Wait.Frame;
        }
    }

    public void EventDrop() => bDropEnd = true;
}

/// <summary>Stands on an icon's animated child and passes the events of its clips on to the icon. Reserved: no clip raises them.</summary>
public sealed class Tov_ItemUI_AnimEvent : Component
{
    public void ItemDrop() => Node.Parent?.Get<Tov_ItemUI>()?.EventDrop();

    public void ItemGain() => Node.Parent?.Get<Tov_ItemUI>()?.EventGain();
}
