using System.Numerics;

namespace Stagecraft;

public enum CanvasKind
{
    /// <summary>Laid over the screen.</summary>
    Overlay,

    /// <summary>Placed before the main camera, among the world's sprites: models may stand in front of it.</summary>
    Camera,
}

/// <summary>The root of a screen's widgets: 1280 by 720 units at first, scaled to the window.</summary>
public sealed class Canvas : Component
{
    [Field]
    public CanvasKind Kind { get; set; }

    [Field]
    public Vector2 DesignSize { get; set; } = new(1280, 720);

    /// <summary>0 keeps the design's width, 1 its height, between them a mixture.</summary>
    [Field]
    public float Match { get; set; } = 1;

    /// <summary>A higher one lies above.</summary>
    [Field]
    public int Order { get; set; }

    /// <summary>For a camera canvas: its sorting layer.</summary>
    [Field]
    public SortingLayer Layer { get; set; }
}
