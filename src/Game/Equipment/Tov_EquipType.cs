namespace Hollin.TovRPG;

/// <summary>The kinds of equipment. The first four are also a hero's slots; as a filter, Other means all kinds.</summary>
public enum Tov_EquipType
{
    Sword,
    Armor,
    Helm,
    Ring,
    Other,
}
