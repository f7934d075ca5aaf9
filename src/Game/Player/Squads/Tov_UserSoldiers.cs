using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One troop of soldiers.</summary>
[Record]
public sealed class Tov_UserSoldierData
{
    /// <summary>Reserved: nothing uses it.</summary>
    public int idx;

    /// <summary>0 swords, 1 spears, 2 archers.</summary>
    public int type;

    /// <summary>The unit that the troop is made of.</summary>
    public int soldierId;

    /// <summary>
    /// The troop's level: a row of <see cref="SoldierUpData"/>, in which 0 gives as much as 1. It becomes -1 when the troop has lost all its soldiers.
    /// </summary>
    public int level;

    public int count;

    /// <summary>What training one soldier costs, and the seconds it takes. Reserved: nothing reads them, since no soldiers are trained.</summary>
    public int cost;
    public float time;

    /// <summary>
    /// What the troop's level gives its soldiers: <see cref="Attack"/>, <see cref="Health"/>, a value that nothing reads, and the id of the unit.
    /// </summary>
    public int[] optionValue = new int[4];

    /// <summary>The soldiers' further attack.</summary>
    public int Attack => optionValue[0];

    /// <summary>The soldiers' further health.</summary>
    public int Health => optionValue[1];
}

/// <summary>The three troops of a player. Each stands at the place that its <see cref="Tov_UserSoldierData.type"/> names.</summary>
[Record]
public sealed class Tov_UserSoldiers
{
    public Tov_UserSoldierData[] soldiers =
    [
        new() { type = 0, soldierId = 11001 },
        new() { type = 1, soldierId = 12001 },
        new() { type = 2, soldierId = 13001 },
    ];

    public Tov_UserSoldierData GetUserSoldier(int type) => soldiers[type];

    /// <summary>Puts a troop on a level, with all that the tables know of it. A level below 0 counts as 0, and one that is too high changes nothing.</summary>
    public void SetSoldierOption(int type, int level)
    {
        level = Math.Max(level, 0);
        Tov_UserSoldierData troop = soldiers[type];
        if (Tov_Data.Instance.GetSoldierUpData(level, type) is not { } row)
        {
            return;
        }

        troop.level = level;

        // option[i] says where value[i] goes: to the first place of optionValue with 1, to the second with 2, and nowhere with 0.
        for (int i = 0; i < row.option.Length; i++)
        {
            int place = row.option[i];
            if (place != 0)
            {
                troop.optionValue[place - 1] = row.value[i];
            }
        }

        // The third value is always the unit, whatever place the row names for it.
        troop.soldierId = row.value[2];
        troop.optionValue[3] = troop.soldierId;
        if (Tov_Data.Instance.GetSoldierProductData(level) is { } product)
        {
            troop.cost = product.cost[type];
            troop.time = product.time[type];
        }
    }

    /// <summary>Sets how many soldiers a troop has. Without any, its level is gone too.</summary>
    public void SetSoldierCount(int type, int count)
    {
        soldiers[type].count = count;
        if (count == 0)
        {
            soldiers[type].level = -1;
        }
    }
}
