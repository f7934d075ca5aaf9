namespace Hollin.TovRPG.Server;

/// <summary>
/// Works out how strong heroes of a player are. Equipment makes a hero stronger, and so do old friends: certain other heroes, if the player has them. The
/// calculator notes both when it is made. It stays right while heroes gain levels, but new heroes or other equipment need a new one.
/// </summary>
internal sealed class PowerCalculator
{
    private static readonly int[] Nothing = new int[EquipBook.Types];

    private readonly Tov_Data tables;
    private readonly BattlePoints points;
    private readonly Dictionary<int, HeroCopy> heroes = [];

    /// <summary>The best copy of each hero, by the hero's id.</summary>
    private readonly Dictionary<int, HeroCopy> best = [];

    /// <summary>The keys of the pieces that each hero wears, by type.</summary>
    private readonly Dictionary<int, int[]> worn = [];

    private readonly Dictionary<int, Tov_InvenEquipData> pieces = [];

    /// <summary>The record through which the heroes are measured, one after the other.</summary>
    private readonly Tov_InvenHeroData data = new();

    /// <param name="lanterns">The levels of the airship's lanterns, by element.</param>
    public PowerCalculator(IEnumerable<HeroCopy> copies, IEnumerable<UserEquipData> equipment, int[] lanterns, Call call)
    {
        tables = call.Data;
        points = new BattlePoints(new HeroOwner { Equipment = pieces.GetValueOrDefault, Lanterns = lanterns, FriendBand = BandOf });
        foreach (HeroCopy copy in copies)
        {
            AddHero(copy);
        }

        foreach (UserEquipData row in equipment.Where(static row => EquipBook.Wearer(row) > 0))
        {
            AddWornPiece(row);
        }
    }

    public static PowerCalculator Of(int player, Call call) =>
        new(call.Of<HeroBook>(player).list, call.Of<EquipBook>(player).list, call.Of<Airship>(player).lanterns, call);

    /// <summary>The keys of the pieces that a hero wears, by type; 0 for none.</summary>
    public int[] WornBy(HeroCopy copy) => worn.GetValueOrDefault(copy.key) ?? Nothing;

    /// <summary>
    /// How far a hero's old friends have come, which decides how much they help: the band of each one's level, or -1 for one whom the player lacks.
    /// </summary>
    public int[] FriendBands(HeroCopy copy) =>
        [.. FriendsOf(copy).Select(friend => friend == null ? -1 : tables.HeroLevelGrade(friend.level))];

    /// <summary>How strong a hero is, in battle points; see <see cref="BattlePoints"/>.</summary>
    public int Power(HeroCopy copy) => Power(copy, bonus: null);

    /// <summary>How strong a hero is with what a mode of play adds.</summary>
    public int Power(HeroCopy copy, IHeroBonus? bonus)
    {
        if (tables.GetHeroParam(copy.hero) is not { } hero)
        {
            return 0;
        }

        data.invenKey = copy.key;
        data.heroId = copy.hero;
        data.level = copy.level;
        data.grade = copy.grade;
        data.overpower = copy.overpower;
        data.element = hero.Element;
        data.equipInvenKey = WornBy(copy);
        Array.Clear(data.relationShip);
        FriendsOf(copy).Select(static friend => friend?.key ?? 0).ToArray().CopyTo(data.relationShip, 0);
        return points.Of(data, bonus);
    }

    /// <summary>How strong some heroes are together, by their keys.</summary>
    public int Power(IEnumerable<int> squad) => squad.Sum(key => heroes.TryGetValue(key, out HeroCopy? copy) ? Power(copy) : 0);

    private void AddHero(HeroCopy copy)
    {
        heroes[copy.key] = copy;

        // Of several copies of a hero, the one with the most stars and overpower steps together counts as the old friend.
        if (!best.TryGetValue(copy.hero, out HeroCopy? other)
            || Tov_Inventory_Hero.IsBetterFriend(copy.grade, copy.overpower, earlier: other.grade + other.overpower))
        {
            best[copy.hero] = copy;
        }
    }

    private void AddWornPiece(UserEquipData row)
    {
        var piece = Tov_InvenEquipData.From(row);
        if (!piece.SetData() || piece.type is < 0 or >= EquipBook.Types)
        {
            return;
        }

        pieces[row.idx] = piece;
        int wearer = EquipBook.Wearer(row);
        if (!worn.TryGetValue(wearer, out int[]? keys))
        {
            keys = new int[EquipBook.Types];
            worn[wearer] = keys;
        }

        keys[piece.type] = row.idx;
    }

    /// <summary>The best copies of a hero's old friends, in the table's order; null for a friend whom the player doesn't have.</summary>
    private IEnumerable<HeroCopy?> FriendsOf(HeroCopy copy) =>
        (tables.GetRelationData(copy.hero)?.relationId ?? []).Take(data.relationShip.Length).Select(best.GetValueOrDefault);

    private int? BandOf(int key) => heroes.TryGetValue(key, out HeroCopy? friend) ? tables.HeroLevelGrade(friend.level) : null;
}
