namespace Hollin.TovRPG;

/// <summary>One piece of equipment.</summary>
public sealed class Tov_InvenEquipData : Tov_InvenData
{
    /// <summary>The first two options of a piece grow with its level. The others open one by one and never grow.</summary>
    public const int BaseOptions = 2;

    /// <summary>The most extra options that a piece can have, which stand after the base ones.</summary>
    public const int ExtraOptions = 5;

    /// <summary>The number of levels by which each extra option raises the highest level of a piece.</summary>
    private const int LevelsOfOption = 2;

    /// <summary>The highest level of a piece that has all extra options.</summary>
    private const int FullLevel = LevelsOfOption * ExtraOptions;

    /// <summary>The piece's row in <see cref="TreasureData"/>.</summary>
    public int equipId;
    public int level;

    /// <summary>Weapon, armour, helmet, ring, from 0; also the slot that takes it.</summary>
    public int type;

    /// <summary>The rarity, from 0 (D) to 5 (S+). Players know it as the rank, and for heroes it is called worth.</summary>
    public int grade;

    /// <summary>0 fire, 1 light, 2 water, 3 dark.</summary>
    public int element;

    /// <summary>The key of its name.</summary>
    public string name = "";

    /// <summary>The only hero who may wear it, by id; 0 for anybody.</summary>
    public int privateHero;

    /// <summary>What each level adds to the base options.</summary>
    public int[] levelPlus = [];

    /// <summary>Ids of <see cref="TreasureOption"/>: two base options, the second of which may be 0, then up to five extra ones, which a 0 ends.</summary>
    public int[] option = [];

    /// <summary>How much each of the options does.</summary>
    public float[] value = new float[BaseOptions + ExtraOptions];

    public bool isEquiped;

    /// <summary>The key of the hero who wears it; 0 for nobody.</summary>
    public int equipHero;

    public int maxLevel;

    public static Tov_InvenEquipData From(UserEquipData row) => new()
    {
        invenKey = row.idx,
        equipId = row.equip_tid,
        level = row.reinforce,
        element = row.element,
        isLock = row.is_lock > 0,

        // The answer's is_slot is the key of the hero who wears the piece.
        isEquiped = row.is_slot > 0,
        equipHero = row.is_slot,
        value = [row.option_basic, row.option_basic2, row.option_01, row.option_02, row.option_03, row.option_04, row.option_05],
        isNew = row.is_new > 0,
    };

    /// <summary>The level from which the extra option at an index counts. Each second level opens one, from level 2 on.</summary>
    public static int UnlockLevel(int index) => LevelsOfOption * (index - BaseOptions + 1);

    /// <summary>Whether the option at an index counts. The base options always do.</summary>
    public bool IsOpen(int index) => index < BaseOptions || level >= UnlockLevel(index);

    /// <summary>Takes over what the table says, the base values included. Returns false if the table has no such piece.</summary>
    public bool SetData()
    {
        if (Tov_Data.Instance.GetTreasureData(equipId) is not { } row)
        {
            return false;
        }

        name = row.name;
        grade = row.grade;
        privateHero = row.hero;

        // The table counts the kinds from 1.
        type = row.type - 1;
        option = [.. row.option];
        levelPlus = [.. row.levelPlus];
        for (int i = 0; i < Math.Min(BaseOptions, row.defaultvalue.Length); i++)
        {
            value[i] = row.defaultvalue[i];
        }

        // The first 0 among the extra options ends them.
        int end = Array.IndexOf(option, 0, Math.Min(BaseOptions, option.Length));
        maxLevel = end < 0 ? FullLevel : LevelsOfOption * (end - BaseOptions);
        return true;
    }

    /// <summary>What is worn counts as greater, so the lists that begin with the greatest show it first.</summary>
    public override int CompareTo(Tov_InvenData? other) => other is Tov_InvenEquipData piece ? Order.CompareTo(piece.Order) : base.CompareTo(other);

    /// <summary>What decides the order, the most important first.</summary>
    private (bool, int, int, int, int) Order => (isEquiped, grade, level, type, invenKey);
}
