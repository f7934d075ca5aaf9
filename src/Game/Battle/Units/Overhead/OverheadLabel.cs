using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A number, word or bubble that floats over a unit. Its owner anchors it at the unit; the <see cref="OverheadLayout"/> above it finds it a free place near by.</summary>
public sealed class OverheadLabel : Component
{
    /// <summary>Where it would like to stand, seen from its anchor.</summary>
    public Vector2 home;

    /// <summary>Gives the width, if there is one; otherwise the label is as wide as its object.</summary>
    public Text? text;

    /// <summary>Width that it takes beside the text's.</summary>
    public float margin;

    /// <summary>The place that it was given, seen from its anchor; null while it has none.</summary>
    internal Vector2? Offset { get; set; }

    /// <summary>Game time before which it doesn't look for another place.</summary>
    internal float SettledUntil { get; set; }

    /// <summary>What it covers around its own place.</summary>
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
