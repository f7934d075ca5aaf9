namespace Hollin.TovRPG;

public partial class Tov_SceneController
{
    /// <summary>The screen of a battle in the guild war, or null in every other battle. Reserved: nothing asks for it.</summary>
    public Tov_WarBattleUI? WarUI => gameUI as Tov_WarBattleUI;
}
