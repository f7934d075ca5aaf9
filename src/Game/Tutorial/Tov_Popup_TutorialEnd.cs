using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the gifts at the end of the main guide.</summary>
public sealed class Tov_Popup_TutorialEnd : Tov_Popup
{
    public Text line;
    public RewardCell hearts;

    public override void SetPopup()
    {
        line.Value = Tov_Language.STR("value_tutorial_end", HeroPortrait.Name(Tov_TutorialManager.RewardHero));
        hearts.Show(Tov_Property.Heart, Tov_TutorialManager.RewardHearts);
    }
}
