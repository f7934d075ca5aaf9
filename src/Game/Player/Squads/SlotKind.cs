namespace Hollin.TovRPG;

/// <summary>Whose squads a <see cref="Tov_HeroSlotManager"/> holds, which decides the mark that their heroes bear.</summary>
public static class SlotKind
{
    /// <summary>Both arenas have the same kind.</summary>
    public const int Campaign = 0, Arena = 1, WeekDungeon = 2, Raid = 3, Tower = 4, War = 6;

    /// <summary>For squads that belong to no mode. Their heroes bear no mark.</summary>
    public const int NoMode = 5;
}
