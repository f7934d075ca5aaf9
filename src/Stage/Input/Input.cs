using System.Numerics;

namespace Stagecraft;

/// <summary>Pointer, keys and typed text of the current frame. The window fills it, or a test.</summary>
public sealed class Input(Stage stage)
{
    /// <summary>On the screen, in units of a window 720 high, y up.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>The pointer in the world, as the main camera sees it.</summary>
    public Vector2 PointerInWorld => stage.Screen.MainCamera?.ScreenToWorld(Pointer) ?? Vector2.Zero;

    public bool WentDown { get; private set; }

    public bool IsHeld { get; private set; }

    public bool WentUp { get; private set; }

    /// <summary>The back key (Escape) went down in this frame.</summary>
    public bool Back { get; private set; }

    /// <summary>The widget that was pressed last, if it can be selected.</summary>
    public Node? Selected { get; set; }

    internal void Dispatch()
    {
    }

    internal void EndFrame()
    {
        WentDown = WentUp = Back = false;
    }
}
