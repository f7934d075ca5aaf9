using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Lets a button jump when it is pressed. A toggle stays large with every second press, a choice until somebody takes it back. No template has it at
/// present.
/// </summary>
public sealed class ButtonScaler : Component
{
    /// <summary>A size that approaches its goal would never reach it, so it aims beyond the goal by this much.</summary>
    private const float Beyond = 0.1f;

    /// <summary>How fast a size approaches its aim. A frame of a sixtieth of a second covers a sixth of what is left.</summary>
    private const float Pace = 10;

    /// <summary>A shrinking button that is no larger than this gets its usual size.</summary>
    private const float NearlyUsual = 1.01f;

    /// <summary>Whether the button stays large with every second press.</summary>
    public bool toggleButton;

    /// <summary>Whether the button stays large from a press until <see cref="ToggleSelect"/> takes it back. A toggle can't be such a choice too.</summary>
    public bool selectButton;

    /// <summary>Whether a pressed button has its full size at once instead of growing. A toggle then keeps that size for good.</summary>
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

    protected override void OnStarted()
    {
        btn = Get<Button>();
        selectButton &= !toggleButton;
    }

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
        if (selectButton && selected)
        {
            return;
        }

        selected = Stays && !selected;
        bool isTakenBack = toggleButton && !selected;
        if (!isTakenBack)
        {
            ScaleUpEvent.Raise();
        }

        if (oneFrame)
        {
            SetScale(scale);
        }
        else if (Stays)
        {
            StartRoutine(selected ? Grow() : Shrink());
        }
        else
        {
            StartRoutine(Jump());
        }
    }

    private void Up()
    {
        if (!Stays)
        {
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
