using System.Numerics;

namespace Stagecraft;

/// <summary>The root of a screen's widgets, which lie over the world. Its design is scaled so that the window shows all of it.</summary>
public sealed class Canvas : Component, ISorted
{
    /// <summary>The size for which all screens are designed.</summary>
    private static readonly Vector2 DesignSize = new(1280, 720);

    /// <summary>The place in the order of drawing. A canvas with a higher one lies above.</summary>
    [Field]
    public int Order { get; set; }

    /// <summary>All canvases lie above the sprites, so only their order counts.</summary>
    SortingLayer ISorted.Layer => SortingLayer.Default;

    /// <summary>The screen units in a unit of the design.</summary>
    public float ScaleFactor
    {
        get
        {
            Vector2 ratio = Stage.Screen.Size / DesignSize;
            return Math.Min(ratio.X, ratio.Y);
        }
    }

    /// <summary>Fits the root to the window now; otherwise it happens at the end of each frame.</summary>
    public void Fit()
    {
        float scale = ScaleFactor;
        Place place = Node.UsePlace();
        place.AnchorMin = place.AnchorMax = place.Pivot = new Vector2(0.5f);
        place.Size = Stage.Screen.Size / scale;
        place.Position = Stage.Screen.Size / 2;
        Node.LocalScale = new Vector2(scale);
    }

    protected internal override void OnEnabled()
    {
        Fit();
        Stage.Screen.Add(this);
    }

    protected internal override void OnDisabled() => Stage.Screen.Remove(this);

    protected internal override void OnLateUpdate() => Fit();
}
