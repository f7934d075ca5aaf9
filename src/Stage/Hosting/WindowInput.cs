using Microsoft.Xna.Framework.Input;

namespace Stagecraft;

/// <summary>Takes mouse and keys from the window to the stage's input.</summary>
internal sealed class WindowInput : IDisposable
{
    private readonly StageWindow window;
    private readonly Queue<string> typed = new();
    private readonly Queue<EditKey> edits = new();
    private readonly CompositionWatch composition = new();
    private MouseState last;
    private KeyboardState lastKeys;

    public WindowInput(StageWindow window)
    {
        this.window = window;
        window.Window.TextInput += (_, e) => typed.Enqueue(e.Character.ToString());
        window.Window.KeyDown += (_, e) => Edit(e.Key);
    }

    public void Read(Stage stage, bool active)
    {
        while (composition.TryTake(out string? letters))
        {
            stage.Input.Compose(letters);
        }

        while (typed.TryDequeue(out string? letters))
        {
            stage.Input.Type(letters);
        }

        while (edits.TryDequeue(out EditKey key))
        {
            stage.Input.Press(key);
        }

        MouseState mouse = Mouse.GetState(window.Window);
        KeyboardState keys = Keyboard.GetState();
        if (active)
        {
            ReadMouse(stage.Input, mouse);
            ReadKeys(stage.Input, keys);
        }

        last = mouse;
        lastKeys = keys;
    }

    public void Dispose() => composition.Dispose();

    private void ReadMouse(Input input, MouseState mouse)
    {
        System.Numerics.Vector2 point = window.ToScreen(mouse.Position);
        if (mouse.Position != last.Position)
        {
            input.PointerMove(point);
        }

        bool inside = mouse.X >= 0 && mouse.Y >= 0 && mouse.X < window.Window.ClientBounds.Width && mouse.Y < window.Window.ClientBounds.Height;
        if (mouse.LeftButton == ButtonState.Pressed && last.LeftButton == ButtonState.Released && inside)
        {
            input.PointerDown(point);
        }
        else if (mouse.LeftButton == ButtonState.Released && last.LeftButton == ButtonState.Pressed)
        {
            input.PointerUp(point);
        }

        if (mouse.ScrollWheelValue != last.ScrollWheelValue)
        {
            input.Wheel((mouse.ScrollWheelValue - last.ScrollWheelValue) / 120f);
        }
    }

    private void ReadKeys(Input input, KeyboardState keys)
    {
        if (keys.IsKeyDown(Keys.Escape) && lastKeys.IsKeyUp(Keys.Escape))
        {
            input.PressBack();
        }

        if (keys.IsKeyDown(Keys.F11) && lastKeys.IsKeyUp(Keys.F11))
        {
            window.ToggleFullScreen();
        }

        input.Keys.Clear();
        foreach (Keys key in keys.GetPressedKeys())
        {
            input.Keys.Add(key.ToString());
        }
    }

    private void Edit(Keys key)
    {
        EditKey? edit = key switch
        {
            Keys.Enter => EditKey.Enter,
            Keys.Back => EditKey.Back,
            Keys.Delete => EditKey.Delete,
            Keys.Left => EditKey.Left,
            Keys.Right => EditKey.Right,
            Keys.Home => EditKey.Home,
            Keys.End => EditKey.End,
            _ => null,
        };
        if (edit is { } found)
        {
            edits.Enqueue(found);
        }
    }
}
