namespace Hollin.TovRPG.Server;

[Stored("arena tickets")]
internal sealed class ArenaTickets() : ModeTickets(most: Tov_PvpManager.MostTickets, every: TimeSpan.FromSeconds(Tov_PvpScene.PVP_REF_TICKET_TIME));

[Stored("limit battle tickets")]
internal sealed class LimitTickets() : ModeTickets(most: Tov_PvpManager.MostTickets, every: TimeSpan.FromSeconds(Tov_PvpScene.PVP_REF_TICKET_TIME));

/// <summary>How the player stands in the arena and in the limit battle. Both pay fame, and only the arena has upgrades for it.</summary>
[Stored("arena")]
internal sealed class ArenaBook : IPlayerState
{
    public ArenaStanding arena = new();

    public ArenaStanding limit = new();

    /// <summary>The levels of the arena's twelve upgrades, which make the squad and its soldiers stronger there.</summary>
    public int[] upgrades = new int[Tov_PvpManager.Upgrades];

    /// <summary>The fame, which pays for the upgrades.</summary>
    public int points;

    public void WriteTo(Tov_UserGame.ResultInfo answer, Tov_UserGame.UserData user, Tov_UserGame.UserCharacterData character, Call call) =>
        user.pvp_point = points;
}
