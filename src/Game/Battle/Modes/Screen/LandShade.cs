using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Darkens the land behind the units as if all its sprites were tinted: a black sheet between the two, as thick as the tint is dark.</summary>
public sealed class LandShade : Component
{
    public SpriteView shade;

    /// <summary>White leaves the land as it is. A tint has one brightness for all colours.</summary>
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
