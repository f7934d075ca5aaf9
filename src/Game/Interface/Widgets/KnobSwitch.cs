using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lays a switch's knob to the side that tells its state. Its template is <c>interface/knob-switch</c>.</summary>
public sealed class KnobSwitch : Component
{
    /// <summary>Units from the middle of the track.</summary>
    private const float Way = 15;

    public Node knob;

    /// <summary>The press area, which belongs to the knob but stays where it is.</summary>
    public Node line;

    /// <summary>Where the middle of the press area lies, seen from the middle of the track.</summary>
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
