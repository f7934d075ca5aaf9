using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One length of a chapter's expedition: its time, what it brings and what it costs. Its template is <c>menuui/explore-offer</c>.</summary>
public sealed class ExpeditionOffer : Component
{
    public Text remainTime;
    public RewardCell[] items = [];
    public PriceButton goButton;

    /// <summary>Tells the price while there is no button to tell it.</summary>
    public Text useTicket;

    /// <summary>Takes presses until the heroes are chosen.</summary>
    public Node ask;

    /// <param name="expedition">The table's row.</param>
    /// <param name="mayLeave">Three heroes wait to go.</param>
    /// <param name="isLocked">The chapter is closed, so all this is still far away.</param>
    public void Show(ExploreData.Param expedition, bool mayLeave, bool isLocked)
    {
        remainTime.Value = ExpeditionLook.Duration(expedition);
        foreach ((int i, RewardCell cell) in items.Index())
        {
            cell.Node.SetActive(i < expedition.reward.Length);
            if (i < expedition.reward.Length)
            {
                cell.Show((Tov_Property)expedition.reward[i], amount: 0, isLocked ? RewardState.Locked : RewardState.Plain);
                cell.locked.SetActive(false);
            }
        }

        goButton.Node.SetActive(mayLeave);
        ask.SetActive(!mayLeave && !isLocked);
        goButton.Show(Tov_Property.Ticket, expedition.ticket);
        useTicket.Node.SetActive(!mayLeave);
        useTicket.Value = Format.Number(expedition.ticket);
    }
}
