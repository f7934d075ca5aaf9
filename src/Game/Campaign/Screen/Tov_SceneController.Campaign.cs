namespace Hollin.TovRPG;

public partial class Tov_SceneController
{
    /// <summary>The screen of a campaign's stage, or null in every other battle. It is null in the opening too, which has a screen of its own.</summary>
    public Tov_ScenarioUI? ScenarioUI => sceneGameType is Tov_SceneGameType.Scenario or Tov_SceneGameType.Intro ? gameUI as Tov_ScenarioUI : null;
}
