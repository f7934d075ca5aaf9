using System.Numerics;

namespace Stagecraft;

/// <summary>The window as the game sees it: always 720 high, as wide as its shape says.</summary>
public sealed class Screen
{
    private const float UnitsHigh = 720;

    /// <summary>The width of a screen of 4 to 3. A window of a narrower shape shows bars above and below.</summary>
    private const float LeastUnitsWide = 960;

    /// <summary>Whether a window tells what it has drawn.</summary>
    private bool isTold;

    /// <summary>The last frame that the window has drawn with all its pictures, or -1 before the first one.</summary>
    private long wholeFrame = -1;

    /// <summary>The width and height in units. The height is always 720.</summary>
    public Vector2 Size { get; private set; } = new(1280, UnitsHigh);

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

    /// <summary>The active cameras in the order in which they draw, which is that of their depths.</summary>
    internal List<Camera> Cameras { get; } = [];

    /// <summary>
    /// Whether a frame has been drawn with all its pictures, a certain one or any after it. Large pictures are left out at first, while they are on their way to
    /// the graphics card. It is always true where nobody tells what was drawn.
    /// </summary>
    public bool HasDrawnAll(long since) => !isTold || wholeFrame >= since;

    /// <summary>Takes the window's size in pixels.</summary>
    public void Resize(int width, int height)
    {
        PixelScale = Math.Min(height / UnitsHigh, width / LeastUnitsWide);
        Size = new Vector2(Math.Max(width / PixelScale, LeastUnitsWide), UnitsHigh);
    }

    /// <summary>
    /// Says that a window will tell what it has drawn. It must be known before the first frame, since a busy machine plays many frames before it draws one.
    /// </summary>
    internal void ExpectPictures() => isTold = true;

    internal void Add(Camera camera)
    {
        Cameras.Insert(Cameras.FindLastIndex(other => other.Depth <= camera.Depth) + 1, camera);
        ChooseMain();
    }

    internal void Remove(Camera camera)
    {
        Cameras.Remove(camera);
        ChooseMain();
    }

    internal void Add(ISorted sight) => Sights.Add(sight);

    internal void Remove(ISorted sight) => Sights.Remove(sight);

    /// <summary>The canvases by their order, the highest first. Among equals the one that came last lies on top.</summary>
    internal IEnumerable<Canvas> CanvasesFromTop() => Sights.OfType<Canvas>()
        .Select(static (canvas, i) => (canvas, i))
        .OrderByDescending(static entry => entry.canvas.Order)
        .ThenByDescending(static entry => entry.i)
        .Select(static entry => entry.canvas)
        .ToList();

    /// <summary>To be called by the window after each frame that it has drawn.</summary>
    /// <param name="frame">The frame.</param>
    /// <param name="whole">Whether all its pictures were there.</param>
    internal void TellDrawn(long frame, bool whole) => wholeFrame = whole ? frame : wholeFrame;

    private void ChooseMain() => MainCamera = Cameras.Count == 0 ? null : Cameras.MaxBy(static camera => camera.Depth);
}

/// <summary>Something with a place in the order of drawing.</summary>
internal interface ISorted
{
    SortingLayer Layer { get; }

    int Order { get; }
}
