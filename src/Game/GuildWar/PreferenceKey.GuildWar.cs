namespace Hollin.TovRPG;

public static partial class PreferenceKey
{
    public const string WarSpeed = "war_speed";

    /// <summary>The <see cref="MapSide"/> that the player's ship faces.</summary>
    public const string ShipDirection = "shipdir";

    /// <summary>1 after a victory, until the map has celebrated it.</summary>
    public const string WarBattleWon = "war_battle_win";
}
