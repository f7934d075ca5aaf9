using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The company after a defeat (the piece "interface/lost-curtain"): the one who stood longest is in the light, the others wait in the shade.</summary>
public static class LostCompany
{
    private static readonly Colour Shade = Colour.Parse("#A096A6");

    /// <param name="heroes">By slot; 0 is an empty one.</param>
    /// <param name="last">Who fell last. Without one the first hero is in the light.</param>
    /// <param name="places">The one in the light first.</param>
    public static void Stand(int[] heroes, int last, Node[] places)
    {
        HeroPortrait.Stand([.. heroes.Where(static hero => hero > 0).OrderByDescending(hero => hero == last)], places, "idle");
        foreach (SpriteView view in places.Skip(1).SelectMany(static place => place.GetAllBelow<SpriteView>(inactiveToo: true)))
        {
            view.Colour = view.Colour.InLight(Shade);
        }
    }
}
