using ContentBuilder.Building;
using Stagecraft;

namespace ContentBuilder.Puppets;

/// <summary>Puppet units, y down, against the game's.</summary>
internal static class Measures
{
    /// <summary>Puppet units in a world unit: somebody with a hat is 440 of them high.</summary>
    public const float World = 253;

    /// <summary>Window units, in which sprites are measured, in a puppet unit.</summary>
    public const float Window = Sprite.UnitsPerWorldUnit / World;

    public const float Pixels = Window * SpriteSource.PixelsPerUnit;
}
