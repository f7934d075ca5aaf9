using System.Numerics;

namespace Stagecraft;

/// <summary>A widget that the player can use. It shows its states by itself: pressed and disabled pictures, and a face that sinks with the press.</summary>
public abstract class Control : Component
{
    /// <summary>The body's own picture, once another one has taken its place or it was changed.</summary>
    private Sprite? bodyAtRest;

    /// <summary>Where the face lies when it isn't pressed. It is only known while it is sunk.</summary>
    private Vector2? faceAtRest;
    private bool interactable = true;

    /// <summary>Whether the control takes presses. If not, it shows its disabled look.</summary>
    [Field]
    public bool Interactable
    {
        get => interactable;
        set
        {
            interactable = value;
            ShowState();
        }
    }

    /// <summary>The picture that changes with the state.</summary>
    [Field]
    public Picture? Body { get; set; }

    [Field]
    public Sprite? PressedSprite { get; set; }

    [Field]
    public Sprite? DisabledSprite { get; set; }

    /// <summary>The object that lies on the body and sinks when it is pressed.</summary>
    [Field]
    public Node? Face { get; set; }

    /// <summary>The distance by which the face sinks.</summary>
    [Field]
    public float Sink { get; set; } = 3;

    public bool IsPressed { get; private set; }

    /// <summary>Whether the control is active, switched on and interactable.</summary>
    public bool IsUsable => IsEnabled && Interactable;

    /// <summary>Gives the body other pictures, at rest and pressed.</summary>
    public void ChangeLook(Sprite? rest, Sprite? pressed)
    {
        (bodyAtRest, PressedSprite) = (rest, pressed);
        ShowState();
    }

    // What the pointer does. Points are on the screen.

    internal virtual void PointerDown(Vector2 point) => SetPressed(true);

    internal virtual void PointerMoved(Vector2 point, Vector2 change)
    {
    }

    /// <param name="point">Where it went up.</param>
    /// <param name="inside">The control is still on top there, and nothing was dragged away under it.</param>
    internal virtual void PointerUp(Vector2 point, bool inside) => SetPressed(false);

    /// <summary>The body's picture in the present state, or null at rest.</summary>
    private protected virtual Sprite? StateSprite => !interactable ? DisabledSprite : IsPressed ? PressedSprite : null;

    /// <summary>Whether the control wants the pointer's movements itself, also inside a scroll view.</summary>
    internal virtual bool KeepsDrag => false;

    protected internal override void OnEnabled() => ShowState();

    protected internal override void OnDisabled() => SetPressed(false);

    private void SetPressed(bool pressed)
    {
        IsPressed = pressed;
        ShowState();
    }

    private protected void ShowState()
    {
        // A template's control shows no state, and a new one has no node yet.
        if (Node?.Stage == null)
        {
            return;
        }

        Sprite? shown = StateSprite;
        if (Body != null && (bodyAtRest != null || shown != null))
        {
            bodyAtRest ??= Body.Sprite;
            Body.Sprite = shown ?? bodyAtRest;
        }

        if (Face?.Place is { } place && (IsPressed || faceAtRest != null))
        {
            Vector2 rest = faceAtRest ?? place.Position;
            place.Position = IsPressed ? rest - new Vector2(0, Sink) : rest;
            faceAtRest = IsPressed ? rest : null;
        }
    }
}
