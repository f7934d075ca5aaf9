using System.Numerics;

namespace Stagecraft;

/// <summary>A window on content that is larger than itself. The player moves the content by drag and wheel, and what hangs over is cut off.</summary>
public sealed class ScrollView : Control
{
    /// <summary>The distance by which a notch of the wheel moves the content.</summary>
    private const float WheelStep = 90;

    /// <summary>The part of its speed that a thrown list keeps in each frame.</summary>
    private const float SpeedKept = 0.93f;

    /// <summary>The square of the speed below which a thrown list stands still.</summary>
    private const float StillBelow = 0.1f;

    /// <summary>
    /// The distance that the content moves by itself in a frame after the player has thrown it. During a drag it is kept near the pointer's speed. So a list
    /// stays where it is if the pointer stood still before it let go.
    /// </summary>
    private Vector2 speed;

    /// <summary>How far the player has dragged in this frame: a mouse may report many small steps.</summary>
    private Vector2 dragged;
    private bool isDragged;

    [Field]
    public Node? Content { get; set; }

    [Field]
    public bool Horizontal { get; set; }

    [Field]
    public bool Vertical { get; set; } = true;

    [Field]
    public Scrollbar? Bar { get; set; }

    /// <summary>Raised when the player lets go after a drag.</summary>
    [Field]
    public Signal DragEnded { get; set; } = new();

    /// <summary>What part of the content shows: (0, 0) is its lower left end, (1, 1) the upper right one. Values beyond them count as the ends.</summary>
    public Vector2 Normalised
    {
        get
        {
            Vector2 room = Room;
            Vector2 hidden = Hidden;
            return new Vector2(room.X <= 0 ? 0 : hidden.X / room.X, room.Y <= 0 ? 1 : hidden.Y / room.Y);
        }

        set
        {
            speed = Vector2.Zero;
            MoveTo(Vector2.Clamp(value, Vector2.Zero, Vector2.One) * Vector2.Max(Room, Vector2.Zero));
        }
    }

    /// <summary>The size by which the content is larger than the view.</summary>
    private Vector2 Room => Content?.Place is { } content && Node.Place is { } view
        ? (content.ActualSize * Content.LocalScale) - view.ActualSize
        : Vector2.Zero;

    /// <summary>The size of the content that is hidden to the left and below.</summary>
    private Vector2 Hidden
    {
        get
        {
            if (Content?.Place is not { } content || Node.Place is not { } view)
            {
                return Vector2.Zero;
            }

            return view.Area.Min - (Content.LocalPosition + (content.Area.Min * Content.LocalScale));
        }
    }

    /// <summary>Scrolls a child of the content as near to the middle of the view as the content allows.</summary>
    public void Centre(Node child)
    {
        if (Content?.Place is { } content && Node.Place is { } view && child.Place is { } place)
        {
            speed = Vector2.Zero;
            Vector2 middle = child.LocalPosition + (place.Area.Centre * child.LocalScale) - content.Area.Min;
            MoveTo((middle * Content.LocalScale) - (view.ActualSize / 2));
        }
    }

    /// <summary>Whether the player sees the whole of a child of the content.</summary>
    public bool Shows(Node child)
    {
        Box area = child.UsePlace().Area;
        return IsInView(area.Min) && IsInView(area.Max);

        bool IsInView(Vector2 corner) => WidgetFinder.Covers(Node, child.ToWorld(corner));
    }

    internal override void PointerDown(Vector2 point) => speed = Vector2.Zero;

    /// <summary>A movement that can't scroll the content doesn't count, so that a click on it stays a click.</summary>
    internal override bool FollowsDrag(Vector2 way)
    {
        Vector2 room = Room;
        var scrolling = new Vector2(Horizontal && room.X > 0 ? way.X : 0, Vertical && room.Y > 0 ? way.Y : 0);
        return scrolling.Length() >= Stage.Input.DragThreshold;
    }

    internal override void PointerMoved(Vector2 point, Vector2 change)
    {
        isDragged = true;
        Vector2 localChange = change / Node.Scale;
        dragged += localChange;
        Shift(localChange);
    }

    internal override void PointerUp(Vector2 point, bool inside)
    {
        if (isDragged)
        {
            isDragged = false;
            DragEnded.Raise();
        }
    }

    /// <summary>Scrolls by the wheel, which also stops a thrown list, so that the two don't work against each other.</summary>
    internal void Wheel(float turns)
    {
        speed = Vector2.Zero;
        Shift(Vertical ? new Vector2(0, -turns * WheelStep) : new Vector2(turns * WheelStep, 0));
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Bar?.Changed.Add(FollowBar);
        Bar?.View = this;
        speed = Vector2.Zero;
    }

    protected internal override void OnDisabled()
    {
        Bar?.Changed.Remove(FollowBar);
        base.OnDisabled();
    }

    protected internal override void OnLateUpdate()
    {
        if (isDragged)
        {
            speed = (speed + dragged) / 2;
        }
        else if (speed.LengthSquared() > StillBelow)
        {
            Shift(speed);
            speed *= SpeedKept;
        }

        dragged = Vector2.Zero;

        // Content that grew, shrank or was just filled must not stand off the edge.
        Shift(Vector2.Zero);
        if (Bar != null && Node.Place is { } view && Content?.Place != null)
        {
            Vector2 part = view.ActualSize / Vector2.Max(view.ActualSize + Room, Vector2.One);
            Bar.HandlePart = Math.Min(1, Bar.Vertical ? part.Y : part.X);
            Bar.Node.SetActive(Bar.HandlePart < 1);
            if (!Bar.IsPressed)
            {
                Bar.Value = Bar.Vertical ? Normalised.Y : Normalised.X;
            }
        }
    }

    private void FollowBar() => Normalised = Bar!.Vertical ? Normalised with { Y = Bar.Value } : Normalised with { X = Bar.Value };

    private void Shift(Vector2 change) => MoveTo(Hidden - change);

    /// <summary>
    /// Scrolls until this much of the content is hidden to the left and below. In a direction in which the view doesn't scroll, the content stays where it
    /// is. Content that is smaller than the view stays at the upper left.
    /// </summary>
    private void MoveTo(Vector2 hidden)
    {
        if (Content == null)
        {
            return;
        }

        Vector2 room = Room;
        var wanted = new Vector2(
            room.X <= 0 ? 0 : Math.Clamp(hidden.X, 0, room.X),
            room.Y <= 0 ? room.Y : Math.Clamp(hidden.Y, 0, room.Y));
        Vector2 step = Hidden - wanted;
        if (!Horizontal)
        {
            step.X = 0;
        }

        if (!Vertical)
        {
            step.Y = 0;
        }

        if (step != Vector2.Zero)
        {
            Content.LocalPosition += step;
        }
    }
}
