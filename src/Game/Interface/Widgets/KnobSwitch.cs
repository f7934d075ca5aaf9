using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Moves a switch's knob to the side that tells its state. Its template is <c>interface/knob-switch</c>.</summary>
public sealed class KnobSwitch : Component
{
    /// <summary>The distance of the knob from the middle of the track.</summary>
    private const float KnobDistance = 15;

    public Node knob;

    /// <summary>The area that takes presses. It is a child of the knob but must not move, so it moves back by as much as the knob moves.</summary>
    public Node pressArea;

    /// <summary>The distance of that area's middle from the middle of the track.</summary>
    public float pressMiddle;

    /// <summary>The look of the track while the switch is on.</summary>
    public Node on;

    public void Show(bool isOn)
    {
        on.SetActive(isOn);
        float shift = isOn ? KnobDistance : -KnobDistance;
        knob.UsePlace().Position = new Vector2(shift, 0);
        pressArea.UsePlace().Position = new Vector2(pressMiddle - shift, 0);
    }
}
