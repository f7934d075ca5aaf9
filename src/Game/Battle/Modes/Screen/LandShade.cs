using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Darkens the land behind the units as if all its sprites were tinted. It is a black sheet between the two, and the darker the tint, the less can be
/// seen through it.
/// </summary>
public sealed class LandShade : Component
{
    public SpriteView shade;

    /// <summary>The tint of the land. White leaves it as it is. Tints are grey, so red, green and blue are equal.</summary>
    public Colour Tint
    {
        get
        {
            float light = 1 - shade.Colour.A;
            return new Colour(light, light, light);
        }

        set => shade.Colour = Colour.Black.WithAlpha(1 - value.R);
    }
}
