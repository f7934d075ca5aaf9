namespace Hollin.TovRPG;

public static partial class PreferenceKey
{
    /// <summary>1 if the player has speeded up the fights of the guild war, and otherwise 0.</summary>
    public const string WarSpeed = "war_speed";

    /// <summary>The <see cref="MapSide"/> that the player's ship faces.</summary>
    public const string ShipDirection = "shipdir";

    /// <summary>
    /// How often the map has pointed an arrow at the player's ship. A visit to the guild's hub shortly before a war sets it back to 0.
    /// </summary>
    public const string GuideArrows = "ship_select";

    /// <summary>Meant for the moves of the player's ship. It is set back together with <see cref="GuideArrows"/>, but nothing counts or reads it.</summary>
    public const string ShipMoved = "warMove";

    /// <summary>1 after a victory, until the map has celebrated it.</summary>
    public const string WarBattleWon = "war_battle_win";
}
