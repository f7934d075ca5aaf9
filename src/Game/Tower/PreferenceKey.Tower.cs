namespace Hollin.TovRPG;

public static partial class PreferenceKey
{
    /// <summary>1 if the player has speeded up the fights in the towers, and otherwise 0.</summary>
    public const string TowerSpeed = "top_speed";

    /// <summary>1 if the heroes cast by themselves there, and otherwise 0.</summary>
    public const string TowerAuto = "top_auto";

    /// <summary>1 if the next fight in a tower begins paused, so that a guide can talk. The fight then sets it to 2. Reserved: no guide uses it.</summary>
    public const string TowerPause = "tower_tuto";
}
