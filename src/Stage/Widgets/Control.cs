using System.Numerics;

namespace Stagecraft;

/// <summary>A widget that the player can use. It shows its states by itself: pressed and disabled pictures, and a face that sinks with the press.</summary>
public abstract class Control : Component
{
    private bool interactable = true;

    /// <summary>The body's picture at rest. It is null until a state's picture replaces it for the first time or <see cref="ChangeLook"/> gives another one.</summary>
    private Sprite? bodyAtRest;

    /// <summary>Where the face lies at rest, while a press has sunk it. Otherwise null.</summary>
    private Vector2? faceAtRest;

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

    /// <summary>
    /// The picture that changes with the state. Code that wants another sprite there calls <see cref="ChangeLook"/>, or the next press would bring the old one
    /// back.
    /// </summary>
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

    protected internal override void OnEnabled() => ShowState();

    protected internal override void OnDisabled() => SetPressed(false);

    // What the pointer does with the control. Points are on the screen.

    internal virtual void PointerDown(Vector2 point) => SetPressed(true);

    internal virtual void PointerMoved(Vector2 point, Vector2 change)
    {
    }

    /// <param name="point">Where it went up.</param>
    /// <param name="inside">Whether the control is still on top there. It is false in any case if a scroll view has taken the drag.</param>
    internal virtual void PointerUp(Vector2 point, bool inside) => SetPressed(false);

    /// <summary>Whether the control follows the pointer once it has gone this way since the press. Until then the press can still become a click.</summary>
    internal virtual bool FollowsDrag(Vector2 way) => false;

    // How the control looks.

    /// <summary>The body's picture in the present state, or null at rest.</summary>
    private protected virtual Sprite? StateSprite => !interactable ? DisabledSprite : IsPressed ? PressedSprite : null;

    private protected void ShowState()
    {
        // A template's control shows no state, and a new one has no node yet.
        if (Node?.Stage != null)
        {
            ShowBody();
            ShowFace();
        }
    }

    private void SetPressed(bool pressed)
    {
        IsPressed = pressed;
        ShowState();
    }

    private void ShowBody()
    {
        Sprite? shown = StateSprite;
        bool wasChanged = bodyAtRest != null;
        if (Body != null && (shown != null || wasChanged))
        {
            bodyAtRest ??= Body.Sprite;
            Body.Sprite = shown ?? bodyAtRest;
        }
    }

    /// <summary>Sinks the face with a press, and lifts it afterwards.</summary>
    private void ShowFace()
    {
        if (Face?.Place is not { } place)
        {
            return;
        }

        if (IsPressed)
        {
            faceAtRest ??= place.Position;
            place.Position = faceAtRest.Value - new Vector2(0, Sink);
        }
        else if (faceAtRest is { } rest)
        {
            place.Position = rest;
            faceAtRest = null;
        }
    }
}
