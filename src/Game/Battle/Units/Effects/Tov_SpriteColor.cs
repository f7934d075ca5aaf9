using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tints all sprites of a unit.</summary>
public sealed class Tov_SpriteColor : Component
{
    [State]
    public List<SpriteView> spriteMesh = [];

    public Colour GetSpriteColor() => spriteMesh.Count == 0 ? Colour.White : spriteMesh[0].Colour;

    public void SetSpriteColor(Colour colour)
    {
    }

    public void SetSpriteAlpha(float a)
    {
    }

    public void SetGrayScale()
    {
    }

    public void ResetShader()
    {
    }
}
