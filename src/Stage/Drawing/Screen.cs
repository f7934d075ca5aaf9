using System.Numerics;

namespace Stagecraft;

/// <summary>The window as the game sees it: always 720 high, as wide as its shape says.</summary>
public sealed class Screen
{
    /// <summary>Width and height in units of a window 720 high.</summary>
    public Vector2 Size { get; private set; } = new(1280, 720);

    public float Width => Size.X;

    public float Height => Size.Y;

    public float Aspect => Size.X / Size.Y;

    /// <summary>Pixels in a unit.</summary>
    public float PixelScale { get; private set; } = 1;

    public Camera? MainCamera => Cameras.Count == 0 ? null : Cameras.MaxBy(static camera => camera.Depth);

    internal List<Camera> Cameras { get; } = [];

    /// <summary>Takes the window's size in pixels; narrower ones than 4 to 3 count as 4 to 3.</summary>
    public void Resize(int width, int height)
    {
        PixelScale = height / 720f;
        Size = new Vector2(Math.Max(width / PixelScale, 960), 720);
    }
}
