namespace Hollin.TovRPG;

/// <summary>A row of a tower's ranking.</summary>
public sealed class Tov_TopRankUser
{
    public int userKey;

    /// <summary>The player's place, counted from 1.</summary>
    public int rank;

    public string name = "";
    public string guildName = "";

    /// <summary>The highest cleared floor.</summary>
    public int floor;

    /// <summary>The date on which that floor was cleared, as the server writes dates.</summary>
    public string clearTime = "";
}
