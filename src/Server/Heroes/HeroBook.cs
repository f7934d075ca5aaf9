namespace Hollin.TovRPG.Server;

/// <summary>One of the player's heroes. A player can have several copies of the same hero.</summary>
internal sealed class HeroCopy
{
    /// <summary>Names this copy among the player's heroes.</summary>
    public int key;

    /// <summary>The hero's id in the tables.</summary>
    public int hero;

    /// <summary>The level, counted from 0.</summary>
    public int level;

    /// <summary>All experience since the first level.</summary>
    public int exp;

    /// <summary>The stars, counted from 0.</summary>
    public int grade;

    /// <summary>The overpower steps taken.</summary>
    public int overpower;

    public bool isLocked;
    public bool isNew = true;

    public HeroGrowth Growth(Call call) => new(HeroBook.WorthOf(this, call), grade, overpower, exp);

    /// <summary>Adds experience up to the cap and returns the number of levels gained.</summary>
    public int GainExp(int amount, Call call)
    {
        int before = level;
        HeroGrowth grown = Growth(call).Gain(amount);
        exp = grown.Exp;

        // A hero who got a level under older prices keeps it.
        level = Math.Max(before, grown.Level);
        return level - before;
    }
}

/// <summary>The player's heroes.</summary>
[Stored("heroes")]
internal sealed partial class HeroBook() : InventoryBook<HeroCopy>(firstRoom: InvenUpgradeInfoData.FirstHeroRoom), IPlayerState, IInitializable
{
    /// <summary>The best rarity, counted from 0.</summary>
    public const int TopWorth = RankLook.SPlus;

    /// <summary>The number of elements: fire, light, water and dark.</summary>
    public const int Elements = 4;

    /// <summary>The hero's rarity, counted from 0.</summary>
    public static int WorthOf(HeroCopy copy, Call call) => (call.Data.GetHeroParam(copy.hero)?.worth ?? 1) - 1;

    /// <summary>The hero's element, from 0.</summary>
    public static int ElementOf(HeroCopy copy, Call call) => (call.Data.GetHeroParam(copy.hero)?.nation ?? 1) - 1;

    /// <summary>The stone of the hero's element, which pays for promoting and overpowering.</summary>
    public static Tov_Property StoneOf(HeroCopy copy, Call call) => Tov_Property.Promotion_1 + ElementOf(copy, call);

    public HeroCopy? Of(int key) => list.Find(copy => copy.key == key);

    /// <summary>One of the player's heroes. The request is refused if there is no such hero.</summary>
    public HeroCopy Require(int key) => Of(key) ?? throw Refusal.NotPossible($"there is no hero {key}");

    public HeroCopy Add(int hero)
    {
        var copy = new HeroCopy { key = ++lastKey, hero = hero };
        list.Add(copy);
        AddToCollection();
        return copy;
    }

    /// <summary>
    /// Takes heroes away for good. The request is refused if one of them is locked, busy or named twice. If it is refused later for another reason,
    /// they are back, as after any refusal.
    /// </summary>
    /// <returns>The keys of the equipment that they wore, which nobody wears any more.</returns>
    public int[] Spend(int[] keys, Call call)
    {
        foreach (HeroCopy copy in keys.Select(Require))
        {
            if (!IsFree(copy, call))
            {
                throw Refusal.NotPossible($"hero {copy.key} can't be spared");
            }
        }

        if (keys.Length == 0 || keys.Distinct().Count() < keys.Length)
        {
            throw Refusal.NotPossible("no hero is named, or one is named twice");
        }

        list.RemoveAll(copy => keys.Contains(copy.key));
        return call.Get<EquipBook>().TakeOff(keys);
    }

    /// <summary>
    /// Takes heroes away who retire or are combined. Besides what <see cref="Spend"/> refuses, it refuses those who must stay even when they are free.
    /// </summary>
    /// <returns>The keys of the equipment that they wore, which nobody wears any more.</returns>
    public int[] PartWith(int[] keys, Call call) => keys.Select(Require).FirstOrDefault(copy => MustStay(copy, call)) is { } staying
        ? throw Refusal.NotPossible($"hero {staying.key} is overpowered or of the top rarity")
        : Spend(keys, call);

    /// <summary>The heroes whom the player may retire or combine.</summary>
    public HeroCopy[] Spare(Call call) => [.. list.Where(copy => !MustStay(copy, call) && IsFree(copy, call))];

    public void Initialize(Call call, int owner)
    {
        foreach (StartGift.Param gift in call.Table<StartGift>().Rows().Where(static gift => gift.heroId > 0))
        {
            Add(gift.heroId);
        }
    }

    protected override int TableId(HeroCopy entry) => entry.hero;

    /// <summary>
    /// Whether a hero can't be retired or combined. An overpowered one has used up others, so it stays, and so do those of the top rarity. Clients list only
    /// the others, by <see cref="HeroParting.MayLeave"/>.
    /// </summary>
    private static bool MustStay(HeroCopy copy, Call call) => copy.overpower > 0 || WorthOf(copy, call) > HeroParting.LastRankToLeave;

    /// <summary>Whether nothing keeps a hero: no lock, no squad and no expedition.</summary>
    private static bool IsFree(HeroCopy copy, Call call) =>
        !copy.isLocked && !call.Get<SquadBook>().Has(copy.key) && !call.Get<Expeditions>().IsAway(copy.key);
}
