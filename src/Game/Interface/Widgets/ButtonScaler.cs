using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Makes a button larger when it is pressed. Reserved: no template has it.</summary>
/// <remarks>
/// There are three kinds. A plain button grows and shrinks again at once. A toggle (<see cref="toggleButton"/>) grows at one press and shrinks at the next. A
/// choice (<see cref="selectButton"/>) grows at a press, and stays large until <see cref="ToggleSelect"/> takes it back.
/// </remarks>
public sealed class ButtonScaler : Component
{
    /// <summary>A size that approaches its goal would never reach it, so it aims beyond the goal by this much.</summary>
    private const float Beyond = 0.1f;

    /// <summary>How fast a size approaches its aim. A frame of a sixtieth of a second covers a sixth of what is left.</summary>
    private const float Pace = 10;

    /// <summary>A shrinking button that is no larger than this gets its usual size.</summary>
    private const float NearlyUsual = 1.01f;

    /// <summary>Whether the button is a toggle, and whether it is a choice. A toggle can't be a choice too.</summary>
    public bool toggleButton, selectButton;

    /// <summary>Whether a pressed button has its full size at once instead of growing. A toggle then keeps that size when it is pressed again.</summary>
    public bool oneFrame;

    /// <summary>The size of a pressed button.</summary>
    public float scale = 1.2f;

    /// <summary>Raised at each press that makes the button large.</summary>
    [Field]
    public Signal ScaleUpEvent { get; set; } = new();

    /// <summary>Raised when a press ends, whether or not the button stays large.</summary>
    [Field]
    public Signal ScaleDownEvent { get; set; } = new();

    [State]
    public Button? btn;

    /// <summary>Whether the button is being pressed, and whether a toggle or a choice is large.</summary>
    [State]
    public bool pressed, selected;

    private bool Stays => toggleButton || selectButton;

    /// <summary>Sets a toggle or a choice from code.</summary>
    public void ToggleSelect(bool toggle)
    {
        if (Stays && btn is { IsUsable: true } && selected != toggle)
        {
            selected = toggle;
            StartRoutine(selected ? Grow() : Shrink());
        }
    }

    protected override void OnStarted() => btn = Get<Button>();

    protected override void OnUpdate()
    {
        // The state of the button is watched, because a press that turns into a drag of the list below ends without a click.
        if (btn != null && btn.IsPressed != pressed)
        {
            pressed = btn.IsPressed;
            if (pressed)
            {
                Down();
            }
            else
            {
                Up();
            }
        }
    }

    private void Down()
    {
        if (toggleButton)
        {
            selected = !selected;
            Press(selected ? Grow() : Shrink(), isRaised: selected);
        }
        else if (!selectButton)
        {
            Press(Jump(), isRaised: true);
        }
        else if (!selected)
        {
            selected = true;
            Press(Grow(), isRaised: true);
        }
    }

    /// <summary>Changes the button's size.</summary>
    /// <param name="movement">How it does so, unless it gets its full size in one frame.</param>
    /// <param name="isRaised">Whether the press makes the button large.</param>
    private void Press(IEnumerator<Wait> movement, bool isRaised)
    {
        if (isRaised)
        {
            ScaleUpEvent.Raise();
        }

        if (oneFrame)
        {
            SetScale(scale);
        }
        else
        {
            StartRoutine(movement);
        }
    }

    private void Up()
    {
        if (!Stays)
        {
            // A button that still grows or shrinks goes on with that in the next frame.
            SetScale(1);
        }

        ScaleDownEvent.Raise();
    }

    private IEnumerator<Wait> Grow()
    {
        for (float size = 1; size < scale;)
        {
            size = Towards(size, scale + Beyond);
            SetScale(size);
            yield return Wait.Frame;
        }

        SetScale(scale);
    }

    private IEnumerator<Wait> Shrink()
    {
        // Each frame takes half of what is left.
        for (float size = scale; size > NearlyUsual;)
        {
            size = float.Lerp(size, 1, 0.5f);
            SetScale(size);
            yield return Wait.Frame;
        }

        SetScale(1);
    }

    private IEnumerator<Wait> Jump()
    {
        float size = 1;
        while (size < scale)
        {
            size = Towards(size, scale + Beyond);
            SetScale(size);
            yield return Wait.Frame;
        }

        while (size > 1)
        {
            size = Towards(size, 1 - Beyond);
            SetScale(size);
            yield return Wait.Frame;
        }

        SetScale(1);
    }

    private float Towards(float size, float aim) => float.Lerp(size, aim, Stage.Clock.Delta * Pace);

    private void SetScale(float size) => Node.LocalScale = new Vector2(size);
}
