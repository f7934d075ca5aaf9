namespace Hollin.TovRPG;

/// <summary>One piece of equipment.</summary>
public sealed class Tov_InvenEquipData : Tov_InvenData
{
    /// <summary>The highest level of a piece whose options aren't ended by a 0. Otherwise each extra option allows two levels.</summary>
    private const int FullLevel = 10;

    public int equipId;
    public int level;

    /// <summary>Weapon, armour, helmet, ring, from 0; also the slot that takes it.</summary>
    public int type;

    public int grade;
    public int element;
    public string name = "";

    /// <summary>The only hero who may wear it, by id; 0 for anybody.</summary>
    public int privateHero;

    public int[] levelPlus = [];
    public int[] option = [];

    /// <summary>Two base values, then five of the extra options.</summary>
    public float[] value = new float[7];

    public bool isEquiped;

    /// <summary>Key of the hero who wears it.</summary>
    public int equipHero;

    public int maxLevel;

    public static Tov_InvenEquipData From(UserEquipData row) => new()
    {
        invenKey = row.idx,
        equipId = row.equip_tid,
        level = row.reinforce,
        element = row.element,
        isLock = row.is_lock > 0,
        isEquiped = row.is_slot > 0,
        equipHero = row.is_slot,
        value = [row.option_basic, row.option_basic2, row.option_01, row.option_02, row.option_03, row.option_04, row.option_05],
        isNew = row.is_new > 0,
    };

    /// <summary>Takes over what the table says, the base values included. False when the table has no such piece.</summary>
    public bool SetData()
    {
        if (Tov_Data.Instance.GetTreasureData(equipId) is not { } row)
        {
            return false;
        }

        name = row.name;
        grade = row.grade;
        privateHero = row.hero;
        type = row.type - 1;
        option = [.. row.option];
        levelPlus = [.. row.levelPlus];
        for (int i = 0; i < Math.Min(2, row.defaultvalue.Length); i++)
        {
            value[i] = row.defaultvalue[i];
        }

        int end = Array.IndexOf(option, 0, Math.Min(2, option.Length));
        maxLevel = end < 0 ? FullLevel : 2 * (end - 2);
        return true;
    }

    /// <summary>Pieces that nobody wears come first.</summary>
    public override int CompareTo(Tov_InvenData? other) => other is Tov_InvenEquipData piece ? Order.CompareTo(piece.Order) : base.CompareTo(other);

    private (bool, int, int, int, int) Order => (isEquiped, grade, level, type, invenKey);
}
