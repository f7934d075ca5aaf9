using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>How a piece looks as something cut from card: the pale edge that is left around it, and the shadow that it throws.</summary>
/// <param name="Edge">The width of the cut edge, in pixels.</param>
/// <param name="Drop">How far the shadow falls to the right and down, in pixels.</param>
/// <param name="Shadow">The strength of the shadow: 1 right behind the card, and less if much air lies between.</param>
internal sealed record Card(float Edge, SKColor EdgeColour, float Drop = 0, double Shadow = 1)
{
    /// <summary>The full cream edge that units, props and effects have.</summary>
    public static Card Unit(float edge, float drop) => new(edge, Tone.Cream, drop);
}
