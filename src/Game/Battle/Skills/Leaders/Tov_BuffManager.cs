using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The buffs of one side, offered to each unit that comes into play.</summary>
public sealed class Tov_BuffManager
{
    /// <summary>The buffs by their ids.</summary>
    public Dictionary<int, Tov_BuffInfo> buffList = [];

    /// <summary>
    /// Keeps a buff, and returns whether it is a new one. If it is there already, their values are added. Units that come later get the sum, while those
    /// that have the buff already keep a copy with the old value.
    /// </summary>
    public bool AddBuff(Tov_BuffInfo buff)
    {
        if (buffList.TryAdd(buff.buffId, buff))
        {
            return true;
        }

        buffList[buff.buffId].buffValue += buff.buffValue;
        return false;
    }

    /// <summary>Checks which buffs are meant for a unit, and gives it those.</summary>
    public void CheckBuff(Node unit)
    {
        if (unit.Get<Tov_Soldier>() is not { } soldier)
        {
            return;
        }

        foreach (Tov_BuffInfo buff in buffList.Values)
        {
            if (IsFor(buff.buffTarget, soldier.unit))
            {
                soldier.AddBuff(buff);
            }
        }
    }

    /// <summary>The ids of all buffs.</summary>
    public int[] GetBuffIdList() => [.. buffList.Keys];

    /// <summary>Reserved: nothing calls it. Units that have the buff would keep it.</summary>
    public void RemoveBuff(int id) => buffList.Remove(id);

    public void Clear() => buffList.Clear();

    /// <summary>Whether heroes of an element and a gender are among those who get a buff.</summary>
    public static bool IsFor(Tov_BuffTarget target, Tov_Nation nation, Tov_Gender gender) => target switch
    {
        Tov_BuffTarget.All or Tov_BuffTarget.All_Hero => true,
        Tov_BuffTarget.CHU_Hero => nation == Tov_Nation.CHU,
        Tov_BuffTarget.WEI_Hero => nation == Tov_Nation.WEI,
        Tov_BuffTarget.WU_Hero => nation == Tov_Nation.WU,
        Tov_BuffTarget.OTHER_Hero => nation == Tov_Nation.OTHER,
        Tov_BuffTarget.FUTURE_Hero => nation == Tov_Nation.FUTURE,
        Tov_BuffTarget.HERO_Hero => nation == Tov_Nation.HERO,
        Tov_BuffTarget.Male_Hero => gender == Tov_Gender.MALE,
        Tov_BuffTarget.Female_Hero => gender == Tov_Gender.FEMALE,
        _ => false,
    };

    /// <summary>Whether a unit is among those who get a buff. Soldiers only get buffs that are for all.</summary>
    private static bool IsFor(Tov_BuffTarget target, Tov_Unit unit) =>
        unit.unitType == Tov_UnitType.HERO ? IsFor(target, unit.nation, unit.gender) : target == Tov_BuffTarget.All;
}
