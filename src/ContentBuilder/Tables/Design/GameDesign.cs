using Hollin.TovRPG;

namespace ContentBuilder.Tables.Design;

/// <summary>
/// The game's design, from which the tables are made that follow a formula. Each row is a line of a CSV file, whose columns fill the fields of their names.
/// Other steps of the build that need a hero's or a stage's design read it here, too.
/// </summary>
internal sealed class GameDesign
{
    public const string Folder = $"{TablesStep.Folder}/design";

    public GameDesign(RowReader reader)
    {
        Reader = reader;
        Roles = Read<Role>("roles");
        Heroes = Read<HeroRow>("heroes");
        Bosses = Read<BossRow>("bosses");
        ActiveSkills = Read<ActiveSkillRow>("activeskills");
        Bands = Read<Band>("bands");
        Rarities = Read<Rarity>("rarities");

        // The game finds the table of a soldier by its way to fight, so the first of each way stand at the beginning.
        List<SoldierRow> soldiers = Read<SoldierRow>("soldiers");
        SoldierRow[] first = [.. soldiers.DistinctBy(static soldier => soldier.fightsLike).OrderBy(static soldier => soldier.fightsLike)];
        Soldiers = [.. first, .. soldiers.Except(first)];

        Stages = Read<StageRow>("stages");
        Chapters = Read<ChapterRow>("chapters");
        Floors = Read<FloorRow>("towers");
        WeekDungeons = Read<WeekDungeonRow>("weekdungeons");
        Airship = Read<FlyShipSkillData.Param>("airship");
        EquipmentBook = Read<EquipmentBookRow>("equipmentbook");
    }

    public RowReader Reader { get; }

    public List<Role> Roles { get; }

    public List<HeroRow> Heroes { get; }

    public List<BossRow> Bosses { get; }

    public List<ActiveSkillRow> ActiveSkills { get; }

    public List<Band> Bands { get; }

    /// <summary>The rarities, from the lowest on.</summary>
    public List<Rarity> Rarities { get; }

    /// <summary>The soldiers in the order of <see cref="SoldierUpData"/>: the first of each way to fight, and then all others.</summary>
    public List<SoldierRow> Soldiers { get; }

    public List<StageRow> Stages { get; }

    public List<ChapterRow> Chapters { get; }

    public List<FloorRow> Floors { get; }

    public List<WeekDungeonRow> WeekDungeons { get; }

    /// <summary>The levels of the airship's lanterns. It has one for each element, and all grow alike.</summary>
    public List<FlyShipSkillData.Param> Airship { get; }

    public List<EquipmentBookRow> EquipmentBook { get; }

    public Role RoleOf(HeroRow hero) => Find(Roles, role => role.role == hero.role, hero, $"role {hero.role}");

    /// <summary>The hero's rarity, counted from 0.</summary>
    public int WorthOf(HeroRow hero) => Rarities.IndexOf(Find(Rarities, rarity => rarity.name == hero.rarity, hero, $"rarity {hero.rarity}"));

    /// <summary>The soldier that a letter stands for.</summary>
    /// <param name="source">The row with the letter, for complaints.</param>
    public SoldierRow Soldier(char letter, object source) => Find(Soldiers, soldier => soldier.letter == letter, source, $"soldier {letter}");

    /// <summary>The gold that the collection pays for a piece of equipment.</summary>
    public int BookGoldOf(TreasureData.Param piece) =>
        Find(EquipmentBook, row => row.grade == piece.grade, piece, $"row in equipmentbook.csv for grade {piece.grade}").gold;

    /// <summary>Makes a table's row from each row of the design. If one turns out to be wrong later, the fault is told with the place in the design.</summary>
    public List<TRow> MakeRows<TSource, TRow>(IEnumerable<TSource> sources, Func<TSource, TRow> make)
        where TSource : class
        where TRow : class => [.. sources.Select(source => Reader.WithPlaceOf(source, make(source)))];

    private List<T> Read<T>(string name)
        where T : class, new() => Reader.Read<T>($"{Folder}/{name}.csv");

    /// <summary>The row that fits, or the first one and a problem.</summary>
    private T Find<T>(List<T> rows, Predicate<T> fits, object source, string what)
        where T : class
    {
        if (rows.Find(fits) is { } found)
        {
            return found;
        }

        Reader.Problem($"{Reader.Place(source)}: there is no {what}");
        return rows[0];
    }
}
