using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A number, a word or a bubble that floats over a unit. Its owner anchors it at the unit, and the <see cref="OverheadLayout"/> above it finds a free
/// place near by.
/// </summary>
public sealed class OverheadLabel : Component
{
    /// <summary>The place where the label should stand if it is free, seen from its anchor.</summary>
    public Vector2 home;

    /// <summary>The text that gives the label's width. Without one the label is as wide as its object.</summary>
    public Text? text;

    /// <summary>The width that the label needs beside its text.</summary>
    public float margin;

    /// <summary>The place that the layout has found, seen from the anchor, or null while there is none.</summary>
    internal Vector2? Offset { get; set; }

    /// <summary>The game time before which the label keeps its place.</summary>
    internal float SettledUntil { get; set; }

    /// <summary>The area that the label covers around its own place.</summary>
    internal Box Area
    {
        get
        {
            Box area = Node.UsePlace().Area;
            return text == null ? area : Box.Around(area.Centre, area.Size with { X = text.TextSize.X + margin });
        }
    }

    protected override void OnDisabled() => Offset = null;
}
