namespace ContentBuilder.Tables.Design;

/// <summary>A floor of a tower.</summary>
public sealed class FloorRow
{
    /// <summary>0 is the tower that admits every hero. Those of fire, light, water and dark follow.</summary>
    public int tower;

    /// <summary>The floor, from 1.</summary>
    public int floor;

    /// <summary>
    /// Factor on the enemies' attack and health that makes up for how well these five fight together. "bench -- towers --tune" finds it.
    /// </summary>
    public float tuning = 1;

    /// <summary>The ids of the five enemies. The next three lists have an entry for each of them.</summary>
    public int[] enemy = [];

    /// <summary>
    /// Levels and grades, both from 1, and steps of overpower. A hero without a star has grade 1 here. Some names are written large, as in the game's own
    /// table.
    /// </summary>
    public int[] level = [];
    public int[] Grade = [];
    public int[] Overpower = [];

    /// <summary>The items that a victory brings, and how many of each.</summary>
    public int[] reward = [];
    public int[] rewardcount = [];

    /// <summary>A further reward, and how many; 0 for none.</summary>
    public int bonus;
    public int bonuscount;

    /// <summary>The price in gems of a fight after the day's free ones; 0 in the elements' towers, which sell none.</summary>
    public int gem;

    /// <inheritdoc cref="StageRow.rules"/>
    public string[] rules = [];
}
