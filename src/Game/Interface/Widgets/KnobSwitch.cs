using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Moves a switch's knob to the side that tells its state. Its template is <c>interface/knob-switch</c>.</summary>
public sealed class KnobSwitch : Component
{
    /// <summary>The distance of the knob from the middle of the track.</summary>
    private const float Way = 15;

    public Node knob;

    /// <summary>The area that takes presses. It lies below the knob, but doesn't move with it.</summary>
    public Node line;

    /// <summary>The distance of that area's middle from the middle of the track.</summary>
    public float lineMiddle;

    /// <summary>The look of the track while the switch is on.</summary>
    public Node on;

    public void Show(bool isOn)
    {
        on.SetActive(isOn);
        float shift = isOn ? Way : -Way;
        knob.UsePlace().Position = new Vector2(shift, 0);
        line.UsePlace().Position = new Vector2(lineMiddle - shift, 0);
    }
}
