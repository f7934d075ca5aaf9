using static Hollin.TovRPG.Tov_Property;

namespace Hollin.TovRPG;

/// <summary>The gifts that are opened instead of taken. They must agree with the server's table of box contents.</summary>
public static class Boxes
{
    /// <summary>The number of heroes in the box <see cref="RandomHero11"/>. The 11 in its name doesn't count them.</summary>
    private const int HeroesInLargeBox = 5;

    /// <summary>Whether a gift has to be opened: a box with heroes or equipment, or a pouch.</summary>
    public static bool IsBox(Tov_Property item)
    {
        // From the first premium coupon up to the tickets there are only boxes, and numbers that no gift has.
        bool holdsHeroesOrEquipment = item
            is (>= RandomHero11 and <= RandomTreasure11)
            or (>= HeroCoupon_0 and <= TreasureCoupon_4)
            or (>= HeroPremiumCoupon and < ClearTicket);
        return holdsHeroesOrEquipment || IsPouch(item);
    }

    /// <summary>Whether a gift is a pouch, which holds items that need no slot in an inventory.</summary>
    public static bool IsPouch(Tov_Property item) => item is >= RandomUpgrade and <= RandomPrimiumMaterialBox;

    /// <summary>The number of heroes who come out of one box. For a box of anything else it is 0.</summary>
    public static int HeroesIn(Tov_Property box) => box switch
    {
        RandomHero11 => HeroesInLargeBox,
        RandomHero1 => 1,
        >= HeroCoupon_0 and <= HeroCoupon_4 => 1,
        >= HeroPremiumCoupon and <= HeroOtherCoupon => 1,
        >= HeroPremiumWeiCoupon and <= HeroPremiumOtherCoupon => 1,
        >= HeroFire_CB and <= HeroDark_S => 1,
        _ => 0,
    };
}
