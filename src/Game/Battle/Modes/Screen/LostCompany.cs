using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows the squad after a defeat (the piece "interface/lost-curtain"). The hero who fell last is in the light, and the others stand in the shade.
/// </summary>
public static class LostCompany
{
    private static readonly Colour Shade = Colour.Parse("#A096A6");

    /// <param name="heroes">The ids of the heroes by slot. 0 is an empty one.</param>
    /// <param name="last">The id of the hero who fell last. If it is 0, the first hero is in the light.</param>
    /// <param name="places">The places of the figures. The first one is in the light.</param>
    public static void Stand(int[] heroes, int last, Node[] places)
    {
        int[] lastFirst = [.. heroes.Where(static hero => hero > 0).OrderByDescending(hero => hero == last)];
        HeroPortrait.Stand(lastFirst, places, "idle");
        foreach (SpriteView view in places.Skip(1).SelectMany(static place => place.GetAllBelow<SpriteView>(inactiveToo: true)))
        {
            view.Colour = view.Colour.InLight(Shade);
        }
    }
}
