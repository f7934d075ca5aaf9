namespace Hollin.TovRPG;

// What all battles share uses no screen of a single mode, so this stands with the weekday dungeons.
public partial class Tov_SceneController
{
    /// <summary>The screen of a fight in the weekday dungeon, or null in every other battle.</summary>
    public Tov_WeekDungeonGameUI? weekUI => gameUI as Tov_WeekDungeonGameUI;
}
