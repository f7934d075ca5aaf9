namespace Hollin.TovRPG.Server;

/// <summary>An attack on a player's ship.</summary>
internal sealed class WarVisit
{
    /// <summary>The name of the player who attacked.</summary>
    public string attacker = "";

    /// <summary>Whether the ship was sunk. Otherwise the attacker's was.</summary>
    public bool sank;
}
