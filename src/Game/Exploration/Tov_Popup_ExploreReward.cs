/*
 * Pairs each cell with the reward at the same index and passes over type 0, once to fill the cells
 * on opening and again for the mailbox flourish on OK.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows what an expedition has brought. The goods come by letter.</summary>
public sealed class Tov_Popup_ExploreReward : Tov_Popup
{
    public RewardCell[] rewardObject = [];

    /// <summary>
    /// Must be set before SetPopup, which reads its rewards.
    /// </summary>
    [State]
    public Tov_ExploreInfo exploreInfo;

    /// <summary>The rewards that aren't empty, each with its cell.</summary>
    private IEnumerable<(RewardCell Cell, Tov_ExploreInfo.Reward Reward)> Finds =>
        rewardObject.Zip(exploreInfo.rewards).Where(static find => find.Second.type != 0);

    public override void SetPopup()
    {
        // The loop only switches cells on. With types 5, 0, 7 the middle cell stays hidden.
        Array.ForEach(rewardObject, static cell => cell.Node.SetActive(false));
        foreach ((RewardCell cell, Tov_ExploreInfo.Reward reward) in Finds)
        {
            cell.Node.SetActive(true);
            cell.Show((Tov_Property)reward.type, reward.count);
        }
    }

    protected override void PressOk()
    {
        foreach ((RewardCell cell, Tov_ExploreInfo.Reward reward) in Finds)
        {
            Flourish.ToMailbox(cell.Node, (Tov_Property)reward.type, reward.count);
        }

        base.PressOk();
    }
}
