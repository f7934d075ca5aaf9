using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// One length to choose for a chapter's expedition, with its time, its rewards and its price. Its template is <c>menuui/explore-offer</c>.
/// </summary>
public sealed class ExpeditionOffer : Component
{
    public Text remainTime;
    public RewardCell[] items = [];
    public PriceButton goButton;

    /// <summary>The price in tickets, which shows while there is no button with it.</summary>
    public Text useTicket;

    /// <summary>Lies over the offer until the heroes are chosen. A press on it tells that they are missing.</summary>
    public Node ask;

    /// <param name="expedition">The table's row.</param>
    /// <param name="mayLeave">Whether the chapter is open and three heroes have been chosen.</param>
    /// <param name="isLocked">Whether the chapter is still locked.</param>
    public void Show(ExploreData.Param expedition, bool mayLeave, bool isLocked)
    {
        remainTime.Value = ExpeditionLook.Duration(expedition);
        foreach ((int i, RewardCell cell) in items.Index())
        {
            cell.Node.SetActive(i < expedition.reward.Length);
            if (i < expedition.reward.Length)
            {
                cell.Show((Tov_Property)expedition.reward[i], expedition.rewardCount[i], isLocked ? RewardState.Locked : RewardState.Plain);

                // What a locked chapter brings is enough to know. A press tells how much.
                cell.count.Node.SetActive(!isLocked);
            }
        }

        goButton.Node.SetActive(mayLeave);
        ask.SetActive(!mayLeave && !isLocked);
        goButton.Show(Tov_Property.Ticket, expedition.ticket);
        goButton.WhenShort = static () =>
        {
            Tov_SoundManager.Play(SoundId.Refuse);
            Tov_MainUI.Instance.ShortagePopup((int)Tov_Property.Ticket);
        };
        useTicket.Node.SetActive(!mayLeave);
        useTicket.Value = Format.Number(expedition.ticket);
    }
}
