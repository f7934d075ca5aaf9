using Stagecraft;

namespace Hollin.TovRPG;

// The box that opens for every few stars.
public sealed partial class Tov_MapMenuUI
{
    /// <summary>The seconds in which a box opens.</summary>
    private const float OpeningTime = 2.2f;

    /// <summary>The states of the box, by their places in <see cref="reward"/>.</summary>
    private const int Closed = 0, Claimable = 1, Opening = 2;

    /// <summary>The text with the stars that the player has, and those that the next box needs.</summary>
    public Text starRewardCount;

    /// <summary>Shows that a box can be claimed.</summary>
    public Node redMark;

    /// <summary>The looks of the box while it is closed, while it can be claimed and while it opens. The fourth one never shows.</summary>
    public Node[] reward = [];

    /// <summary>The picture of the next box while one opens. It shows whether that can be claimed too.</summary>
    public Picture rewardNext;

    /// <summary>The light that shines from the player's press until the box has opened.</summary>
    public Node rewardEffect;

    /// <summary>Whether a box is opening.</summary>
    [State]
    public bool rewardAnim;

    /// <summary>The stars that the player has, and those that the next box needs.</summary>
    [State]
    public int starCount, starRewardMax;

    /// <summary>Ends the present opening when its time is over.</summary>
    private Routine? opening;

    /// <summary>Whether the player can claim a box. While one opens, this is already about the next one.</summary>
    private bool canClaim;

    /// <summary>Whether the player has opened all boxes. The next one would need more stars than all stages have together.</summary>
    private bool AllOpened => starRewardMax > Campaign.scenarioInfos.maxStageNum * Tov_Data.StarsInStage;

    /// <summary>Opens the box, or tells how many stars are missing. While one box opens, a press counts only if the next one can be claimed too.</summary>
    public void OnStarReward()
    {
        if (!bLoadScenario || (rewardAnim && !canClaim))
        {
            return;
        }

        if (rewardAnim)
        {
            EndOpening();
        }

        if (starCount < starRewardMax)
        {
            Popups.Toast(AllOpened
                ? Tov_Language.STR("value_menu_star_boxes_done")
                : Tov_Language.STR("value_menu_star_box", Format.Number(StarBox.Gems), Format.Number(starRewardMax - starCount)));
            return;
        }

        ShowWaiting(true);
        this.Ask(
            new Tov_NetStageStarReward(),
            apply: answer => CreditBoxes(answer.reward_max_star),
            show: EndStarReward,
            failed: _ =>
            {
                ShowWaiting(false);

                // The server may have opened the box all the same. Then the player has its gems, also on other screens.
                this.Ask(new Tov_NetStageList(), show: ShowStars, busy: false, quiet: true);
            },
            quiet: true);
    }

    /// <summary>Shows the light in place of the box while the server is asked.</summary>
    private void ShowWaiting(bool isWaiting)
    {
        rewardEffect.SetActive(isWaiting);
        reward[Claimable].SetActive(!isWaiting);
    }

    /// <summary>Lets the box open, and shows what the next one needs.</summary>
    private void EndStarReward(Tov_NetStageStarReward.ResultInfo answer)
    {
        Popups.Toast(Tov_Language.STR("value_menu_chapter_star_reward", Format.Number(answer.reward_cnt)));
        CountStars(answer.total_star, answer.reward_max_star);
        SetClaimable(answer.is_reward > 0);
        rewardNext.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", canClaim ? "CBook006" : "CBook008");

        // A player who has left the map meanwhile finds the next box there.
        if (!Node.IsActive)
        {
            EndOpening();
            return;
        }

        ShowBox(Opening);
        Flourish.ToPurse(reward[Opening], Tov_Property.Gem, answer.reward_cnt);
        rewardAnim = true;
        opening = After(OpeningTime, EndOpening);
    }

    /// <summary>Finishes a box that is opening when the player leaves the map.</summary>
    protected override void OnDisabled()
    {
        if (rewardAnim)
        {
            EndOpening();
        }
    }

    /// <summary>Shows the next box in place of the one that has opened.</summary>
    private void EndOpening()
    {
        opening?.Stop();
        ShowBox(canClaim ? Claimable : Closed);
        rewardEffect.SetActive(false);
        rewardAnim = false;
    }

    /// <summary>Shows the stars and the box as the server has told them. No box opens meanwhile.</summary>
    private void ShowStars(Tov_NetStageList.ResultInfo answer)
    {
        bool isFirstAnswer = starRewardMax == 0;
        if (!isFirstAnswer)
        {
            CreditBoxes(answer.reward_max_star);
        }

        CountStars(answer.total_star, answer.reward_max_star);
        SetClaimable(answer.is_reward > 0);
        ShowBox(canClaim ? Claimable : Closed);
        rewardEffect.SetActive(false);
    }

    /// <summary>Credits the gems of all boxes that the server has opened since it last told of them. The answer about an earlier one may have been lost.</summary>
    /// <param name="next">The stars that the next box needs now.</param>
    private void CreditBoxes(int next) => Player.Add(Tov_Property.Gem, (next - starRewardMax) / StarBox.Stars * StarBox.Gems);

    private void SetClaimable(bool isReady)
    {
        canClaim = isReady;
        redMark.SetActive(isReady);
    }

    /// <summary>Shows the player's stars, and how many the next box needs.</summary>
    private void CountStars(int stars, int next)
    {
        starCount = stars;
        starRewardMax = next;
        starRewardCount.Value = AllOpened ? Format.Number(stars) : Format.Fraction(Math.Min(stars, next), next);
    }

    private void ShowBox(int state)
    {
        foreach ((int i, Node box) in reward.Index())
        {
            box.SetActive(i == state);
        }
    }
}
