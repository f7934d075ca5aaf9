namespace Hollin.TovRPG;

public static partial class PreferenceKey
{
    /// <summary>1 once the player has been in the guild hub. Until then the lobby asks for no news from guilds, unless the player is in one.</summary>
    public const string GuildHubSeen = "guild_hub_seen";

    /// <summary>1 if the player has speeded up the raids, or lets the heroes cast by themselves there, and otherwise 0.</summary>
    public const string RaidSpeed = "raid_speed", RaidAuto = "raid_auto";

    /// <summary>Health and shields of the contest's two guilds, as the player last saw them.</summary>
    public const string ContestOurHealth = "guildbattle_our_hp", ContestOurShield = "guildbattle_our_shield",
        ContestEnemyHealth = "guildbattle_enemy_hp", ContestEnemyShield = "guildbattle_enemy_shield";
}
