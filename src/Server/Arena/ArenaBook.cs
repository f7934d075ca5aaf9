namespace Hollin.TovRPG.Server;

[Stored("arena tickets")]
internal sealed class ArenaTickets() : ModeTickets(most: 10, every: TimeSpan.FromHours(1));

[Stored("limit battle tickets")]
internal sealed class LimitTickets() : ModeTickets(most: 10, every: TimeSpan.FromHours(1));

/// <summary>How the player stands in the arena and in the limit battle. Both pay fame, and only the arena has upgrades for it.</summary>
[Stored("arena")]
internal sealed class ArenaBook : IPlayerState
{
    public ArenaStanding arena = new();

    public ArenaStanding limit = new();

    /// <summary>The levels of the arena's twelve upgrades, which make the squad and its soldiers stronger there.</summary>
    public int[] upgrades = new int[12];

    /// <summary>The fame, which pays for the upgrades.</summary>
    public int points;

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call) =>
        user.pvp_point = points;
}
