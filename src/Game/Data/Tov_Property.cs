namespace Hollin.TovRPG;

/// <summary>
/// Everything that can be owned, paid with or won, by its item id. Not every item is given away. The one item without a name here is
/// <see cref="ItemData.PaperLantern"/>. Players don't own it: the festival only counts how many they have won.
/// </summary>
/// <remarks>
/// In the names, Treasure is equipment, Gotcha is a draw, and Coupon is a box. Chu, Wei, Wu and Other are the elements fire, light, water and dark, as in
/// <see cref="Tov_Nation"/>. Ranks go from D (0) to S (4), and S+ has no names of its own. Tickets, Coupon and ClearTicket open a range, and share their
/// number with its first member.
/// </remarks>
public enum Tov_Property
{
    // Currencies, chances and bundles.

    /// <summary>Real money, as a price.</summary>
    Cash = 0,
    GoldCoin = 1,
    Gem = 2,

    /// <summary>Pays for stages of the campaign and for expeditions.</summary>
    Ticket = 3,

    /// <summary>Nobody gets it.</summary>
    RedGem = 4,

    /// <summary>A box of five random heroes.</summary>
    RandomHero11 = 5,

    /// <summary>A box with one random hero.</summary>
    RandomHero1 = 6,

    /// <summary>A box with one random piece of equipment.</summary>
    RandomTreasure11 = 7,

    /// <summary>A heart, which friends send each other. Hearts pay for a draw.</summary>
    Heart = 8,

    /// <summary>Any hero. The table of draws names only the kind of thing that comes out.</summary>
    Hero = 9,

    /// <summary>Any piece of equipment.</summary>
    Treasure = 10,

    /// <summary>Any material for equipment. Nobody gets it: the materials have numbers of their own, from <see cref="Equip_Material_0"/> on.</summary>
    TreasureMaterial = 11,

    /// <summary>Banners that would bring more gold or experience for a day. Nobody gets them.</summary>
    GoldBuster = 12,
    ExpBuster = 13,
    GoldBusterPlus = 14,
    ExpBusterPlus = 15,

    /// <summary>A pouch with elixir or stones of one element. The second one holds more.</summary>
    RandomUpgrade = 16,
    RandomPrimiumUpgrade = 17,

    /// <summary>A pouch with materials for the smith. Those in the second one are of higher ranks.</summary>
    RandomMaterialBox = 18,
    RandomPrimiumMaterialBox = 19,

    /// <summary>A stamp, which players earn by paying for draws and spend in the shop. The gauges that draws fill are called mileage too.</summary>
    Mileage = 20,

    /// <summary>Experience, which raises the player's own level. The second one is a bonus on top of a reward.</summary>
    UserEXP = 21,
    UserEXP_Plus = 22,

    /// <summary>A guild coin.</summary>
    GuildPoint = 23,

    /// <summary>An airship point, which pays for the lanterns.</summary>
    Rice = 24,

    /// <summary>Fuel for the guild war.</summary>
    DragonGem = 25,

    // Tickets of the arena, the week dungeons and the guild raid.
    Tickets = 30,
    Ticket_PVP = 30,
    Ticket_Week = 31,
    Ticket_Power = 32,

    // Materials: elixirs, stones of the elements, tickets for draws, and what the smith needs.
    Material = 100,

    /// <summary>Elixir, which raises heroes. The other four are flasks that hold more of it.</summary>
    Upgrade_1 = 101,
    Upgrade_2 = 102,
    Upgrade_3 = 103,
    Upgrade_4 = 104,
    Upgrade_5 = 105,

    /// <summary>The stone of fire. Those of light, water and dark follow.</summary>
    Promotion_1 = 106,
    Promotion_2 = 107,
    Promotion_3 = 108,
    Promotion_4 = 109,

    /// <summary>The prism stone, which turns into one stone of each element.</summary>
    Promotion_5 = 110,

    /// <summary>A ticket for a draw. Those for one element follow. Nobody gets them.</summary>
    Gotcha_All = 111,
    Gotcha_Chu = 112,
    Gotcha_Wei = 113,
    Gotcha_Wu = 114,
    Gotcha_Other = 115,

    /// <summary>Glue and solvent for the smith. Nobody gets them.</summary>
    TreasureUP_Stone = 116,
    TreasureDown_Stone = 117,

    /// <summary>What the smith makes equipment of grade 0 from. The other grades follow.</summary>
    Equip_Material_0 = 118,
    Equip_Material_1 = 119,
    Equip_Material_2 = 120,
    Equip_Material_3 = 121,
    Equip_Material_4 = 122,

    // Boxes of heroes, equipment and materials. The number is the rarity that comes out. Of two letters such as CS, the first is the lowest rarity that may come
    // out, and the second the highest. A premium box holds rank B or better.
    Coupon = 200,
    HeroCoupon_0 = 200,
    HeroCoupon_1 = 201,
    HeroCoupon_2 = 202,
    HeroCoupon_3 = 203,
    HeroCoupon_4 = 204,
    TreasureCoupon_0 = 205,
    TreasureCoupon_1 = 206,
    TreasureCoupon_2 = 207,
    TreasureCoupon_3 = 208,
    TreasureCoupon_4 = 209,
    MaterialCoupon_0 = 210,
    MaterialCoupon_1 = 211,
    MaterialCoupon_2 = 212,
    MaterialCoupon_3 = 213,
    MaterialCoupon_4 = 214,
    HeroPremiumCoupon = 215,
    HeroWeiCoupon = 216,
    HeroChuCoupon = 217,
    HeroWuCoupon = 218,
    HeroOtherCoupon = 219,
    TreasurePremiumCoupon = 220,
    HeroPremiumWeiCoupon = 221,
    HeroPremiumChuCoupon = 222,
    HeroPremiumWuCoupon = 223,
    HeroPremiumOtherCoupon = 224,
    EquipCoupon_CB = 236,
    EquipCoupon_BA = 237,
    EquipCoupon_AS = 238,
    HeroFire_CB = 239,
    HeroLight_CB = 240,
    HeroWater_CB = 241,
    HeroDark_CB = 242,
    HeroFire_BA = 243,
    HeroLight_BA = 244,
    HeroWater_BA = 245,
    HeroDark_BA = 246,
    HeroFire_BS = 247,
    HeroLight_BS = 248,
    HeroWater_BS = 249,
    HeroDark_BS = 250,
    Hero_AS = 251,
    HeroFire_AS = 252,
    HeroLight_AS = 253,
    HeroWater_AS = 254,
    HeroDark_AS = 255,
    HeroFire_S = 256,
    HeroLight_S = 257,
    HeroWater_S = 258,
    HeroDark_S = 259,
    EquipWeapon_CS = 260,
    EquipAmor_CS = 261,
    EquipHelm_CS = 262,
    EquipRing_CS = 263,
    EquipWeapon_AS = 264,
    EquipAmor_AS = 265,
    EquipHelm_AS = 266,
    EquipRing_AS = 267,

    // Tickets that would clear a stage without a fight. Nobody gets them.
    ClearTicket = 300,
    ClearTicket_0 = 300,
    ClearTicket_1 = 301,
    ClearTicket_2 = 302,
    ClearTicket_3 = 303,
    ClearTicket_4 = 304,
    ClearTicket_5 = 305,
    ClearTicket_6 = 306,
    ClearTicket_7 = 307,
    ClearTicket_8 = 308,
    ClearTicket_9 = 309,
    ClearTicket_10 = 310,
    ClearTicket_11 = 311,
    ClearTicket_12 = 312,
    ClearTicket_13 = 313,
    ClearTicket_14 = 314,
    ClearTicket_15 = 315,
    ClearTicket_16 = 316,
    ClearTicket_17 = 317,
    ClearTicket_18 = 318,

    /// <summary>No item, but the first number after those above.</summary>
    TypeNum = 319,
}
