using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the gifts at the end of the main guide.</summary>
public sealed class Tov_Popup_TutorialEnd : Tov_Popup
{
    public Text line, ribbon;
    public RewardCell hearts;

    public override void SetPopup()
    {
        // The guide ends with the first battle, or when the player skips it. Whoever hasn't won yet reads that the new hero comes to help.
        bool hasWon = Tov_UserInfo.Instance.scenarioManager.CurOpenStage > 0;
        if (!hasWon)
        {
            ribbon.Value = Tov_Language.STR("value_tutorial_help");
        }

        string sentence = hasWon ? "value_tutorial_end" : "value_tutorial_end_lost";
        line.Value = Tov_Language.STR(sentence, HeroPortrait.Name(Tov_TutorialManager.RewardHero));
        hearts.Show(Tov_Property.Heart, Tov_TutorialManager.RewardHearts);
    }
}
