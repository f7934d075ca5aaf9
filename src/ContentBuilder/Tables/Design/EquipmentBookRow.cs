namespace ContentBuilder.Tables.Design;

/// <summary>What the collection pays for each entry of equipment of a grade, once the player has had the piece.</summary>
public sealed class EquipmentBookRow
{
    /// <summary>The grade, which is the rarity of equipment: from 0 for D to 5 for S+.</summary>
    public int grade;

    public int gold;
}
