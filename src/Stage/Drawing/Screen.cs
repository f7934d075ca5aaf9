using System.Numerics;

namespace Stagecraft;

/// <summary>The window as the game sees it: always 720 high, as wide as its shape says.</summary>
public sealed class Screen
{
    /// <summary>The last frame that was drawn with all its pictures: -1 before the first, and null where nobody draws.</summary>
    private long? wholeFrame;

    /// <summary>The width and height in units of a window that is 720 high.</summary>
    public Vector2 Size { get; private set; } = new(1280, 720);

    public float Width => Size.X;

    public float Height => Size.Y;

    public float Aspect => Size.X / Size.Y;

    /// <summary>Pixels in a unit.</summary>
    public float PixelScale { get; private set; } = 1;

    public Camera? MainCamera { get; private set; }

    /// <summary>Units by which the world is drawn further to the right while the window shakes. The interface stands still.</summary>
    internal float Jolt { get; set; }

    /// <summary>Everything that draws in the world or over it, from back to front.</summary>
    internal SortedSights Sights { get; } = new();

    internal List<Camera> Cameras { get; } = [];

    /// <summary>
    /// Whether a frame from that one on was drawn without leaving out large pictures that are still on their way to the graphics card.
    /// True where nobody draws, and in a script, which counts frames.
    /// </summary>
    public bool HasDrawnAll(long since) => wholeFrame is not { } last || last >= since;

    /// <summary>Takes the window's size in pixels. One narrower than 4 to 3 shows bars above and below.</summary>
    public void Resize(int width, int height)
    {
        PixelScale = Math.Min(height / 720f, width / 960f);
        Size = new Vector2(Math.Max(width / PixelScale, 960), 720);
    }

    internal void Add(Camera camera)
    {
        Cameras.Add(camera);
        ChooseMain();
    }

    internal void Remove(Camera camera)
    {
        Cameras.Remove(camera);
        ChooseMain();
    }

    internal void Add(ISorted sight) => Sights.Add(sight);

    internal void Remove(ISorted sight) => Sights.Remove(sight);

    internal IEnumerable<Canvas> CanvasesFromTop() => Sights.OfType<Canvas>()
        .Select(static (canvas, i) => (canvas, i))
        .OrderByDescending(static entry => entry.canvas.Kind == CanvasKind.Overlay)
        .ThenByDescending(static entry => entry.canvas.Kind == CanvasKind.Overlay ? SortingLayer.Default : entry.canvas.Layer)
        .ThenByDescending(static entry => entry.canvas.Order)
        .ThenByDescending(static entry => entry.i)
        .Select(static entry => entry.canvas)
        .ToList();

    internal void TellDrawn(long frame, bool whole) => wholeFrame = whole ? frame : wholeFrame ?? -1;

    private void ChooseMain() => MainCamera = Cameras.Count == 0 ? null : Cameras.MaxBy(static camera => camera.Depth);
}

/// <summary>Something with a place in the order of drawing.</summary>
internal interface ISorted
{
    SortingLayer Layer { get; }

    int Order { get; }
}
