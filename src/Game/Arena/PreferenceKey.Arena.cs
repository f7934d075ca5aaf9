namespace Hollin.TovRPG;

public static partial class PreferenceKey
{
    /// <summary>1 if the player has speeded up the fights in the arena, and otherwise 0.</summary>
    public const string ArenaSpeed = "pvp_speed";

    /// <summary>1 after a fight that raised the tier and -1 after one that lowered it, until the arena's menu has shown it.</summary>
    public const string TierResult = "tier_result";
}
