using ContentBuilder.Building;
using Stagecraft;

namespace ContentBuilder.Paper;

/// <summary>How large the pieces are drawn.</summary>
internal static class Scale
{
    /// <summary>SVG units of a piece in a world unit.</summary>
    public const float World = 100;

    /// <summary>Pixels of a sprite in an SVG unit.</summary>
    public const float Pixels = Sprite.UnitsPerWorldUnit * SpriteSource.PixelsPerUnit / World;
}
