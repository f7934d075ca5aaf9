using System.Numerics;

namespace Stagecraft;

public enum CanvasKind
{
    /// <summary>Laid over the screen.</summary>
    Overlay,

    /// <summary>Placed before the main camera, among the world's sprites: models may stand in front of it.</summary>
    Camera,
}

/// <summary>The root of a screen's widgets. Its design, of 1280 by 720 units if the template names no other size, is scaled to the window.</summary>
public sealed class Canvas : Component, ISorted
{
    [Field]
    public CanvasKind Kind { get; set; }

    [Field]
    public Vector2 DesignSize { get; set; } = new(1280, 720);

    /// <summary>How the design is scaled: 0 keeps its width, 1 its height, and between them lies a mixture. With null the whole design shows.</summary>
    [Field]
    public float? Match { get; set; }

    /// <summary>The place in the order of drawing. A canvas with a higher one lies above.</summary>
    [Field]
    public int Order { get; set; }

    /// <summary>The sorting layer of a camera canvas.</summary>
    [Field]
    public SortingLayer Layer { get; set; }

    /// <summary>The screen units in a unit of the design.</summary>
    public float ScaleFactor
    {
        get
        {
            Vector2 ratio = Stage.Screen.Size / DesignSize;
            if (Match is not { } match)
            {
                return Math.Min(ratio.X, ratio.Y);
            }

            // The two ratios are mixed by their logarithms, so that half-way between half the size and twice the size lies the size itself.
            float mixed = (MathF.Log2(ratio.X) * (1 - match)) + (MathF.Log2(ratio.Y) * match);
            return MathF.Pow(2, mixed);
        }
    }

    /// <summary>Fits the root to the window now; otherwise it happens at the end of each frame.</summary>
    public void Fit()
    {
        float scale = ScaleFactor;
        Vector2 centre = Stage.Screen.Size / 2;

        // A camera canvas lies in the world, where a unit of the screen has another size.
        float screenUnit = 1;
        if (Kind == CanvasKind.Camera && Stage.Screen.MainCamera is { } camera)
        {
            screenUnit = camera.Size * 2 / Stage.Screen.Height;
            centre = camera.Node.Position;
        }

        Place place = Node.UsePlace();
        place.AnchorMin = place.AnchorMax = place.Pivot = new Vector2(0.5f);
        place.Size = Stage.Screen.Size / scale;
        place.Position = centre;
        Node.LocalScale = new Vector2(scale * screenUnit);
    }

    protected internal override void OnEnabled()
    {
        Fit();
        Stage.Screen.Add(this);
    }

    protected internal override void OnDisabled() => Stage.Screen.Remove(this);

    protected internal override void OnLateUpdate() => Fit();
}
