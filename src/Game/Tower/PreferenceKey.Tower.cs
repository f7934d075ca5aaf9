namespace Hollin.TovRPG;

public static partial class PreferenceKey
{
    public const string TowerSpeed = "top_speed";
    public const string TowerAuto = "top_auto";

    /// <summary>At 1 the next fight in a tower begins paused, for a guide to talk, and sets it to 2. No guide asks for that at present.</summary>
    public const string TowerPause = "tower_tuto";
}
