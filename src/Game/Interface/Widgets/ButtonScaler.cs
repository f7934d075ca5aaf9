using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets a button jump when it is pressed. A toggle stays large with every second press, a choice until somebody takes it back.</summary>
public sealed class ButtonScaler : Component
{
    /// <summary>Growth aims beyond its end, and a jump back below 1, so that they arrive.</summary>
    private const float Beyond = 0.1f;

    private const float Pace = 10;

    public bool toggleButton;
    public bool selectButton;

    /// <summary>Takes the size at once, and keeps it.</summary>
    public bool oneFrame;

    public float scale = 1.2f;

    [Field]
    public Signal ScaleUpEvent { get; set; } = new();

    [Field]
    public Signal ScaleDownEvent { get; set; } = new();

    [State]
    public Button? btn;

    [State]
    public bool pressed, selected;

    private bool Stays => toggleButton || selectButton;

    /// <summary>Sets a toggle or a choice by code.</summary>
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
        // A press that turns into a drag of the list below ends like any other.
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

        selected = toggleButton ? !selected : selectButton;
        if (!toggleButton || selected)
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
        for (float size = scale; size > 1.01f;)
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
