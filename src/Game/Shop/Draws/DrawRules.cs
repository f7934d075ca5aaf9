namespace Hollin.TovRPG;

/// <summary>The rules of the draws that client and server share.</summary>
public static class DrawRules
{
    /// <summary>One draw in this many has the better chances. Only draws of eleven heroes or eleven pieces count.</summary>
    public const int DoubledEvery = 5;

    /// <summary>The number of drawn heroes, or of drawn pieces, that earns a box of rank S.</summary>
    public const int FullGauge = 50;

    /// <summary>That box, for heroes and for equipment.</summary>
    public const Tov_Property HeroBox = Tov_Property.HeroCoupon_4, EquipmentBox = Tov_Property.TreasureCoupon_4;

    /// <summary>The value of <c>is_next_double</c> if the next draw has the better chances. Usually it is 0.</summary>
    public const int NextIsDoubled = 1;

    /// <summary>
    /// The value of <c>is_next_double</c> if no draw will have the better chances. The server never sends it. The client uses it for results that don't mention
    /// them.
    /// </summary>
    public const int NoDoubling = 2;

    /// <summary>
    /// Says how far away the draw with the better chances is, as in "3 more ×11 draws, the last with double chance!". For <see cref="NoDoubling"/> the text
    /// is empty.
    /// </summary>
    /// <param name="count">The draws since the last one with better chances.</param>
    /// <param name="state">The server's <c>is_next_double</c>.</param>
    /// <param name="colour">The colour of the important words.</param>
    public static string DoubleLine(int count, int state, string colour)
    {
        string promise = $" <color={colour}>{Tov_Language.STR("value_menu_gacha_next_2")}</color>";
        return state switch
        {
            NextIsDoubled => Tov_Language.STR("value_menu_gacha_next_1") + promise,
            not NoDoubling when count < DoubledEvery => Tov_Language.STR("value_menu_gacha_next_3", Format.Number(DoubledEvery - count)) + promise,
            _ => "",
        };
    }
}
