using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tints all sprites of an object.</summary>
public sealed class Tov_SpriteColor : Component
{
    [State]
    public List<SpriteView> spriteMesh = [];

    /// <summary>The first sprite's colour; white without any.</summary>
    public Colour GetSpriteColor()
    {
        foreach (SpriteView sprite in spriteMesh)
        {
            if (sprite.Exists())
            {
                return sprite.Colour;
            }
        }

        return Colour.White;
    }

    public void SetSpriteColor(Colour colour)
    {
        foreach (SpriteView sprite in spriteMesh)
        {
            sprite.Colour = colour;
        }
    }

    public void SetSpriteAlpha(float a)
    {
        foreach (SpriteView sprite in spriteMesh)
        {
            sprite.Colour = sprite.Colour.WithAlpha(a);
        }
    }

    public void SetGrayScale() => SetGrey(true);

    public void ResetShader() => SetGrey(false);

    protected override void OnStarted() => spriteMesh = Node.GetAllBelow<SpriteView>(inactiveToo: true);

    private void SetGrey(bool grey)
    {
        foreach (SpriteView sprite in spriteMesh)
        {
            sprite.IsGrey = grey;
        }
    }
}
