namespace Bench.Town;

/// <summary>How a player spends the days.</summary>
/// <param name="Fights">Whether the player fights in wars, raids and the arena. Otherwise they only look in.</param>
/// <param name="StaysAway">Whether the player stays away for a month.</param>
/// <param name="Founds">Whether the player founds a guild, instead of joining the one that is recommended first.</param>
internal sealed record Lifestyle(string Name, bool Fights, bool StaysAway = false, bool Founds = false);

/// <summary>A war of the player's guild.</summary>
/// <param name="Season">The war's number.</param>
/// <param name="Day">The player's day on which it was seen first.</param>
/// <param name="Rivals">The power of the middle one of the player's rivals, as a part of the player's. It is 0 for a player without rivals.</param>
internal sealed record WarRecord(int Season, int Day, double Rivals)
{
    public bool IsWon { get; set; }

    /// <summary>The player's attacks, and whether each was won.</summary>
    public List<bool> Fights { get; } = [];
}

/// <summary>A contest of the player's guild, and the day on which the player heard how it had ended.</summary>
internal sealed record ContestRecord(int Day, bool IsWon);

/// <summary>A fight in the arena.</summary>
/// <param name="Day">The player's day.</param>
/// <param name="IsEven">Whether the opponent would count as equal if heroes did no better or worse in duels than their power tells.</param>
internal sealed record DuelRecord(int Day, bool IsEven, bool IsWon);
