using ContentBuilder.Building;
using Stagecraft;

namespace ContentBuilder.Puppets;

/// <summary>The unit in which puppets are drawn, against those of the game. In puppet units y goes down.</summary>
internal static class Measures
{
    /// <summary>Puppet units in a world unit: somebody with a hat is 440 of them high.</summary>
    public const float World = 253;

    /// <summary>Window units in a puppet unit. Sprites are measured in them.</summary>
    public const float Window = Sprite.UnitsPerWorldUnit / World;

    /// <summary>Pixels of a sprite in a puppet unit.</summary>
    public const float Pixels = Window * SpriteSource.PixelsPerUnit;
}
