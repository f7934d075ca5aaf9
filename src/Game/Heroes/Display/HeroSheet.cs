namespace Hollin.TovRPG;

/// <summary>
/// The numbers that the hero's page shows: the table's values for the level, and beside them what equipment and old friends add. Overpower and the
/// airship are not among them; they count in the hero's power and in battle.
/// </summary>
public sealed class HeroSheet
{
    /// <summary>What the hero's equipment adds, by option.</summary>
    private readonly Dictionary<EquipOption, float> optionSums = [];

    public HeroSheet(Tov_InvenHeroData hero)
        : this(hero, WornBy(hero))
    {
    }

    /// <summary>The page as it would be if the hero wore these pieces.</summary>
    private HeroSheet(Tov_InvenHeroData hero, IEnumerable<Tov_InvenEquipData> pieces)
    {
        Row = Tov_Data.Instance.GetHeroParam(hero.heroId)!;

        // The table has values for each band of levels, and what every further level in it adds.
        (int band, int levelsInBand) = HeroStatistics.ShownBand(hero, Row);
        Attack = Whole(Row.attack[band] + (Row.attackPlus[band] * levelsInBand));
        Health = Whole(Row.health[band] + (Row.healthPlus[band] * levelsInBand));
        Defence = Row.defence[band] + (Row.defencePlus[band] * levelsInBand);

        foreach ((EquipOption option, float amount) in pieces.SelectMany(piece => Gifts(piece, hero.element)))
        {
            optionSums[option] = optionSums.GetValueOrDefault(option) + amount;
        }

        // Equipment adds points to attack and health, but a fraction to defence and agility. Old friends add a fraction to each.
        OldFriend[] friends = [.. OldFriend.Of(hero).Where(static friend => friend.Copy != null)];
        AttackBonus = Whole(FromFriends(FriendGift.Attack) * Attack) + Whole(Worn(EquipOption.Attack));
        HealthBonus = Whole(FromFriends(FriendGift.Health) * Health) + Whole(Worn(EquipOption.Health));

        // Rounded as the page writes them, so that its totals are the sums of what stands in its table.
        DefenceBonus = MathF.Round(Defence * (FromFriends(FriendGift.Defence) + Worn(EquipOption.Defence)), 3, MidpointRounding.AwayFromZero);
        AgilityBonus = MathF.Round(Row.agility * (FromFriends(FriendGift.Agility) + Worn(EquipOption.Agility)), 2, MidpointRounding.AwayFromZero);

        float FromFriends(FriendGift gift) => friends.Where(friend => friend.Gift == gift).Sum(static friend => friend.Bonus);
    }

    /// <summary>The hero's row of the table.</summary>
    public CharacterData.Param Row { get; }

    public int Attack { get; }

    public int AttackBonus { get; }

    public int Health { get; }

    public int HealthBonus { get; }

    /// <summary>The part of each hit that the hero's defence takes away.</summary>
    public float Defence { get; }

    public float DefenceBonus { get; }

    /// <summary>The seconds by which the hero's equipment and friends shorten the time between two attacks.</summary>
    public float AgilityBonus { get; }

    /// <summary>
    /// By how much a piece raises the attack and the health on the hero's page, compared with an empty slot. The page cuts the decimals off the sum of all
    /// pieces, so the same piece can bring one point more to a hero who wears others.
    /// </summary>
    public static (int Attack, int Health) Gain(Tov_InvenEquipData piece, Tov_InvenHeroData hero)
    {
        Tov_InvenEquipData[] others = [.. WornBy(hero).Where(worn => worn.type != piece.type)];
        var without = new HeroSheet(hero, others);
        var with = new HeroSheet(hero, [.. others, piece]);
        return (with.AttackBonus - without.AttackBonus, with.HealthBonus - without.HealthBonus);
    }

    /// <summary>The sum of an option over all that the hero wears. A sum below 0 counts as 0.</summary>
    public float Worn(EquipOption option) => Math.Max(0, optionSums.GetValueOrDefault(option));

    private static IEnumerable<Tov_InvenEquipData> WornBy(Tov_InvenHeroData hero) =>
        hero.equipInvenKey.Select(Tov_UserInfo.Instance.equipInven.GetItem).OfType<Tov_InvenEquipData>();

    /// <summary>
    /// What a piece gives to a hero of an element, option by option. Its base options grow with its level, and the others open with every second level.
    /// </summary>
    private static IEnumerable<(EquipOption Option, float Amount)> Gifts(Tov_InvenEquipData piece, int element)
    {
        float elementFactor = piece.element == element ? 1 + HeroStatistics.OwnElementBonus : 1;
        int options = Math.Min(piece.option.Length, piece.value.Length);
        for (int i = 0; i < options; i++)
        {
            float amount = 0;
            if (i < Tov_InvenEquipData.BaseOptions)
            {
                amount = (piece.value[i] + (piece.level * piece.levelPlus.ElementAtOrDefault(i))) * elementFactor;
            }
            else if (piece.IsOpen(i))
            {
                amount = piece.value[i];
            }

            yield return ((EquipOption)piece.option[i], amount);
        }
    }

    /// <summary>Cuts the decimals off. Rounding to two places comes first, because single precision writes 188.99998 for 189.</summary>
    private static int Whole(float value) => (int)Math.Round(value, 2);
}
