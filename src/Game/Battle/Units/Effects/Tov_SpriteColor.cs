using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Tints all sprites of its object, which is a thing of the map or the model below a unit. The unit's gauges and the disc under its feet only become darker
/// and fade, since their colour tells the side.
/// </summary>
public sealed class Tov_SpriteColor : Component
{
    /// <summary>The tint that all soldiers have, so that heroes stand out.</summary>
    private static readonly Colour SoldierTint = new(0.89f, 0.87f, 0.87f);

    [State]
    public List<SpriteView> spriteMesh = [];

    /// <summary>The sprites of gauges and discs.</summary>
    private List<SpriteView> signs = [];

    /// <summary>The shadow of a soldier. It can fade, but always stays as dark as it is drawn.</summary>
    private SpriteView? shadow;

    /// <summary>The tint that the unit always has. It is mixed with the one that is set.</summary>
    private Colour ownTint = Colour.White;

    private Colour tint = Colour.White;
    private bool isGrey;

    /// <summary>The tint that was set last.</summary>
    public Colour GetSpriteColor() => tint;

    /// <summary>Tints all sprites. A tint that the template has given to one of them is lost.</summary>
    public void SetSpriteColor(Colour colour)
    {
        tint = colour;
        Colour mixed = colour.InLight(ownTint);
        foreach (SpriteView sprite in spriteMesh)
        {
            sprite.Colour = mixed;
        }

        float brightness = Math.Max(colour.R, Math.Max(colour.G, colour.B));
        foreach (SpriteView sign in signs)
        {
            sign.Colour = new Colour(brightness, brightness, brightness, colour.A);
        }

        shadow?.Colour = shadow.Colour.WithAlpha(colour.A);
    }

    public void SetSpriteAlpha(float a)
    {
        tint = tint.WithAlpha(a);
        foreach (SpriteView sprite in spriteMesh.Concat(signs))
        {
            sprite.Colour = sprite.Colour.WithAlpha(a);
        }

        shadow?.Colour = shadow.Colour.WithAlpha(a);
    }

    public void SetGrayScale() => SetGrey(true);

    /// <summary>Ends <see cref="SetGrayScale"/>.</summary>
    public void ResetShader() => SetGrey(false);

    /// <summary>Looks from now on like the model that the unit had until now, which conditions may have tinted or turned grey.</summary>
    public void TakeOver(Tov_SpriteColor from)
    {
        if (tint != from.tint)
        {
            SetSpriteColor(from.tint);
        }

        if (isGrey != from.isGrey)
        {
            SetGrey(from.isGrey);
        }
    }

    protected override void OnStarted()
    {
        spriteMesh = Node.GetAllBelow<SpriteView>(inactiveToo: true);
        IEnumerable<Node> gauges = Node.GetAllBelow<Tov_InGameUI>(inactiveToo: true).Select(static ui => ui.Node);
        IEnumerable<Node> discs = Node.Parent?.Get<Tov_UnitUIManager>()?.Discs ?? [];
        signs = [.. gauges.Concat(discs).SelectMany(static sign => sign.GetAllBelow<SpriteView>(inactiveToo: true))];
        spriteMesh.RemoveAll(signs.Contains);
        if (Node.Parent?.Get<Tov_Soldier>() is { unit.unitType: Tov_UnitType.SOLDIER })
        {
            shadow = spriteMesh.Find(static sprite => sprite.Node.Name == "character_shadow");
            if (shadow != null)
            {
                spriteMesh.Remove(shadow);
            }

            ownTint = SoldierTint;
        }

        // These may have been set before the sprites were known. Without a tint the sprites keep the colours that they are drawn with.
        if (tint != Colour.White || ownTint != Colour.White)
        {
            SetSpriteColor(tint);
        }

        if (isGrey)
        {
            SetGrey(true);
        }
    }

    private void SetGrey(bool grey)
    {
        isGrey = grey;
        foreach (SpriteView sprite in spriteMesh)
        {
            sprite.IsGrey = grey;
        }
    }
}
