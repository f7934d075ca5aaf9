namespace Hollin.TovRPG;

public partial class Tov_SceneController
{
    /// <summary>The screen of a campaign's stage, or of the battle in the opening. In every other mode it is null.</summary>
    public Tov_ScenarioUI? ScenarioUI => sceneGameType is Tov_SceneGameType.Scenario or Tov_SceneGameType.Intro ? gameUI as Tov_ScenarioUI : null;
}
