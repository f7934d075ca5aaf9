namespace Hollin.TovRPG;

/// <summary>The numbers of the player's squads, by which client and server name them.</summary>
public static class SquadNumber
{
    public const int Campaign1 = 1;
    public const int Campaign2 = 2;
    public const int Campaign3 = 3;
    public const int Arena = 10;

    /// <summary>The squad of a second arena, to which no screen leads.</summary>
    public const int LimitBattle = 11;
    public const int WeekDungeon = 12;
    public const int GuildRaid = 13;

    /// <summary>The squad of the first tower. Those of the element towers follow in the towers' order, so a tower's number can be added to this.</summary>
    public const int Tower = 14;
    public const int FireTower = 15;
    public const int LightTower = 16;
    public const int WaterTower = 17;
    public const int DarkTower = 18;
    public const int GuildWar = 19;
}
