namespace ContentBuilder.Tables.Design;

/// <summary>What the collection pays for the first piece of equipment of a grade.</summary>
public sealed class EquipmentBookRow
{
    public int grade;
    public int gold;
}
