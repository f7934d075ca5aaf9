using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows the squad after a defeat (the piece "interface/lost-curtain"). The hero who fell last is in the light, and the others stand in the shade.
/// </summary>
public static class LostCompany
{
    private static readonly Colour Shade = Colour.Parse("#A096A6");

    /// <param name="heroes">The ids of the heroes by slot. 0 is an empty one.</param>
    /// <param name="result">The battle's result. If it doesn't say who fell last, the first hero is in the light.</param>
    /// <param name="places">The places of the figures. The first one is in the light.</param>
    /// <param name="advice">The text that says why the fight was lost.</param>
    public static void Stand(int[] heroes, Tov_ResultInfo result, Node[] places, Text advice)
    {
        int[] lastFirst = [.. heroes.Where(static hero => hero > 0).OrderByDescending(hero => hero == result.lastHero)];
        HeroPortrait.Stand(lastFirst, places, "idle");
        foreach (SpriteView view in places.Skip(1).SelectMany(static place => place.GetAllBelow<SpriteView>(inactiveToo: true)))
        {
            view.Colour = view.Colour.InLight(Shade);
        }

        advice.Value = DefeatAdvice.For(LostFight.Of(result.record, heroes));

        // The plate with the text is hidden after a victory.
        advice.Node.Parent!.SetActive(true);
    }
}
