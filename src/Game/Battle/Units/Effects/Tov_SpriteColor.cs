using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tints all sprites of an object. The gauges of a unit only go dark and fade with it, since their hue tells whose they are.</summary>
public sealed class Tov_SpriteColor : Component
{
    [State]
    public List<SpriteView> spriteMesh = [];

    private List<SpriteView> gauges = [];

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

        float light = Math.Max(colour.R, Math.Max(colour.G, colour.B));
        foreach (SpriteView gauge in gauges)
        {
            gauge.Colour = new Colour(light, light, light, colour.A);
        }
    }

    public void SetSpriteAlpha(float a)
    {
        foreach (SpriteView sprite in spriteMesh.Concat(gauges))
        {
            sprite.Colour = sprite.Colour.WithAlpha(a);
        }
    }

    public void SetGrayScale() => SetGrey(true);

    public void ResetShader() => SetGrey(false);

    protected override void OnStarted()
    {
        spriteMesh = Node.GetAllBelow<SpriteView>(inactiveToo: true);
        gauges = [.. Node.GetAllBelow<Tov_InGameUI>(inactiveToo: true).SelectMany(static ui => ui.Node.GetAllBelow<SpriteView>(inactiveToo: true))];
        spriteMesh.RemoveAll(gauges.Contains);
    }

    private void SetGrey(bool grey)
    {
        foreach (SpriteView sprite in spriteMesh)
        {
            sprite.IsGrey = grey;
        }
    }
}
