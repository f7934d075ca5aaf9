namespace Hollin.TovRPG;

public static partial class PreferenceKey
{
    public const string TowerSpeed = "top_speed";
    public const string TowerAuto = "top_auto";

    /// <summary>
    /// 1 if the next fight in a tower begins paused, so that a guide can talk. The fight then sets it to 2. No guide uses it at present.
    /// </summary>
    public const string TowerPause = "tower_tuto";
}
