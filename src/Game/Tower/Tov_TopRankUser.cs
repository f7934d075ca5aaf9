namespace Hollin.TovRPG;

/// <summary>A row of a tower's ranking.</summary>
public sealed class Tov_TopRankUser
{
    public int userKey;

    /// <summary>The player's place, counted from 1.</summary>
    public int rank;

    public string name = "";
    public string guildName = "";

    /// <summary>The highest cleared floor, and the date on which it was cleared.</summary>
    public int floor;

    public string clearTime = "";
}
