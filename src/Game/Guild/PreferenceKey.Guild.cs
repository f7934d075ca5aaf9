namespace Hollin.TovRPG;

public static partial class PreferenceKey
{
    /// <summary>How often the war's map has shown its hints; the hub sets them back before each war.</summary>
    public const string ShipSelected = "ship_select", ShipMoved = "warMove";

    public const string GuildHubSeen = "guild_hub_seen";
    public const string RaidSpeed = "raid_speed", RaidAuto = "raid_auto";

    /// <summary>Health and shields of the contest's two guilds, as the player last saw them.</summary>
    public const string ContestOurHealth = "guildbattle_our_hp", ContestOurShield = "guildbattle_our_shield",
        ContestEnemyHealth = "guildbattle_enemy_hp", ContestEnemyShield = "guildbattle_enemy_shield";
}
