using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Shows the rewards of a floor. The last one may be the bonus, which has a light behind it. The template is <c>interface/tower-rewards</c>.
/// </summary>
public sealed class FloorRewards : Component
{
    public RewardCell[] rewardObject = [];

    /// <summary>The lights, one behind each place. Only that of the bonus shows.</summary>
    public Picture[] glows = [];

    public Colour bonusColor = new(0.96f, 1, 0, 1);

    public void Show(TopInfo.Param floor, RewardState state)
    {
        IEnumerable<(int Item, int Count)> all = floor.reward.Zip(floor.rewardcount).Append((floor.bonus, floor.bonuscount));
        (int Item, int Count)[] rewards = [.. all.Where(static reward => reward.Item > 0)];
        foreach ((int i, RewardCell cell) in rewardObject.Index())
        {
            // The parent holds the cell and the light behind it.
            cell.Node.Parent!.SetActive(i < rewards.Length);
            if (i < rewards.Length)
            {
                cell.ShowGain((Tov_Property)rewards[i].Item, rewards[i].Count, state);
                glows[i].Node.SetActive(floor.bonus > 0 && i == rewards.Length - 1);
                glows[i].Colour = bonusColor;
            }
        }
    }
}
