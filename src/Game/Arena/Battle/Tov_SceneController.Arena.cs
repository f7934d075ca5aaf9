namespace Hollin.TovRPG;

public partial class Tov_SceneController
{
    /// <summary>The screen of a fight in the arena, or null in every other battle. Reserved: nothing asks for it.</summary>
    public Tov_PvpUI? PvpUI => gameUI as Tov_PvpUI;
}
