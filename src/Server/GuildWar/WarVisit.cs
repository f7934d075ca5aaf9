namespace Hollin.TovRPG.Server;

/// <summary>An attack on a player's ship.</summary>
internal sealed class WarVisit
{
    public string attacker = "";

    /// <summary>Whether the ship was sunk. Otherwise the attacker's was.</summary>
    public bool sank;
}
