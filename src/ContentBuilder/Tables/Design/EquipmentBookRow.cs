namespace ContentBuilder.Tables.Design;

/// <summary>What the collection pays for each entry of equipment of a grade, once the player has had the piece.</summary>
public sealed class EquipmentBookRow
{
    public int grade;
    public int gold;
}
