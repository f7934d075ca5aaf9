using System.Numerics;

namespace Stagecraft;

/// <summary>Follows one press from going down to letting go, and tells the widgets under it.</summary>
internal sealed class PointerPress(Stage stage)
{
    private Control? pressed;
    private Control? dragged;
    private Vector2 start;

    /// <summary>The widget on which the pointer went down.</summary>
    public Graphic? Target { get; private set; }

    public void Down(Vector2 point)
    {
        Target = WidgetFinder.At(stage, point);
        start = point;
        dragged = null;
        pressed = Target == null ? null : WidgetFinder.ControlAbove(Target.Node, static control => control is not ScrollView);
        Control? scroll = Target == null ? null : WidgetFinder.ControlAbove(Target.Node, static control => control is ScrollView);

        // A list stops when it is touched.
        if (scroll is { IsUsable: true })
        {
            scroll.PointerDown(point);
        }

        // Who only scrolls, as to read older lines of a chat, goes on typing.
        bool scrolls = pressed == null ? scroll != null : pressed is Scrollbar;
        if (stage.Input.Typing is { } typing && typing != pressed && !scrolls)
        {
            typing.FinishEdit();
        }

        stage.Input.Selected = pressed?.Node ?? scroll?.Node ?? Target?.Node;
        if (pressed is { IsUsable: true })
        {
            pressed.PointerDown(point);
        }
        else
        {
            pressed = null;
        }
    }

    public void Move(Vector2 point, Vector2 change)
    {
        if (dragged == null && Target.Exists())
        {
            // The way that was too short until now counts too.
            change = point - start;
            dragged = WidgetFinder.ControlAbove(Target.Node, control => control.IsUsable && control.FollowsDrag(change));

            // What was pressed is let go without a click when the list under it moves.
            if (dragged != null && pressed != null && dragged != pressed)
            {
                pressed.PointerUp(point, inside: false);
                pressed = null;
            }
        }

        if (dragged.Exists() && dragged.IsUsable)
        {
            dragged.PointerMoved(point, change);
        }
    }

    public void Up(Vector2 point, bool clicks)
    {
        Control? released = pressed;
        Control? moved = dragged;
        pressed = dragged = null;
        Target = null;
        if (moved.Exists() && moved != released)
        {
            moved.PointerUp(point, inside: false);
        }

        if (released.Exists())
        {
            released.PointerUp(point, inside: clicks && WidgetFinder.ControlAt(stage, point) == released);
        }
    }

    /// <summary>Lets go without a click.</summary>
    public void End() => Up(stage.Input.Pointer, clicks: false);

    /// <summary>Scrolls the list under the pointer, or the one whose scrollbar is there.</summary>
    public void Wheel(Vector2 point, float turns)
    {
        if (WidgetFinder.At(stage, point) is { } target)
        {
            Control? control = WidgetFinder.ControlAbove(target.Node, static control => control is (ScrollView or Scrollbar) and { IsUsable: true });
            ScrollView? view = control is Scrollbar bar ? bar.View : control as ScrollView;
            view?.Wheel(turns);
        }
    }
}
