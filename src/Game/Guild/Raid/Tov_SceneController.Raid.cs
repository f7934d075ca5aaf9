namespace Hollin.TovRPG;

public partial class Tov_SceneController
{
    /// <summary>The screen of a guild raid, or null in every other battle. Reserved: nothing asks for it.</summary>
    public Tov_RaidGameUI? raidUI => gameUI as Tov_RaidGameUI;
}
