namespace Hollin.TovRPG;

/// <summary>One piece of equipment.</summary>
public sealed class Tov_InvenEquipData : Tov_InvenData
{
    /// <summary>The highest level of a piece whose options aren't ended by a 0. Otherwise each extra option allows two levels.</summary>
    private const int FullLevel = 10;

    public int equipId;
    public int level;

    /// <summary>The kind, which is also the slot that takes it: 0 weapon, 1 armour, 2 helmet, 3 ring.</summary>
    public int type;

    public int grade;
    public int element;
    public string name = "";

    /// <summary>The id of the only hero who may wear it; 0 for all heroes.</summary>
    public int privateHero;

    public int[] levelPlus = [];
    public int[] option = [];

    /// <summary>The values of the two base options, and then those of the five extra ones.</summary>
    public float[] value = new float[7];

    public bool isEquiped;

    /// <summary>The key of the hero who wears it.</summary>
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

    /// <summary>Takes over what the table says of the piece, the base values included. Returns false if the table doesn't have it.</summary>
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

    /// <summary>Sorts pieces that nobody wears before the others.</summary>
    public override int CompareTo(Tov_InvenData? other) => other is Tov_InvenEquipData piece ? Order.CompareTo(piece.Order) : base.CompareTo(other);

    private (bool, int, int, int, int) Order => (isEquiped, grade, level, type, invenKey);
}
