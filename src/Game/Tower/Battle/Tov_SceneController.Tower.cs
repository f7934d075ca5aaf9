namespace Hollin.TovRPG;

// The conductor itself names no mode, so this stands with the tower.
public partial class Tov_SceneController
{
    /// <summary>The screen of a fight for a tower's floor, or null in every other battle. Reserved: nothing asks for it.</summary>
    public Tov_TopGameUI? TopUI => gameUI as Tov_TopGameUI;
}
