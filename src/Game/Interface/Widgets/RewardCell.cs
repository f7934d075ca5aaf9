using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>What the player can do with a reward.</summary>
public enum RewardState
{
    /// <summary>It only shows, and there is nothing to claim.</summary>
    Plain,

    /// <summary>It can be claimed now.</summary>
    Ready,
    Claimed,
    Locked,
}

/// <summary>An item with its count, in a frame. Its template is <c>interface/reward</c>.</summary>
public sealed class RewardCell : Component
{
    private static readonly Colour LockedGround = Colour.Parse("#EBDCC0");

    public Picture ground, icon;
    public Text count;
    public Text? itemName;

    /// <summary>The looks of a reward that can be claimed, was claimed or is locked.</summary>
    public Node ready, claimed, locked;

    private Tov_Property shownItem;
    private int shownAmount;

    /// <param name="item">The item's id.</param>
    /// <param name="amount">The amount. For 0 the cell shows no number.</param>
    /// <param name="state">Whether it can be claimed, was claimed or is locked.</param>
    public void Show(Tov_Property item, int amount, RewardState state = RewardState.Plain)
    {
        shownItem = item;
        shownAmount = amount;
        ground.Colour = state == RewardState.Locked ? LockedGround : ItemIcon.Ground(item);
        icon.Sprite = ItemIcon.Sprite(item);
        icon.IsGrey = state == RewardState.Locked;
        count.Value = amount > 0 ? ItemIcon.Amount(item, amount) : "";
        itemName?.Value = ItemIcon.Name((int)item);
        ready.SetActive(state == RewardState.Ready);
        claimed.SetActive(state == RewardState.Claimed);
        locked.SetActive(state == RewardState.Locked);
    }

    /// <summary>Answers a press with the item's name and amount.</summary>
    public void Tell() =>
        Popups.Toast(shownAmount > 0 ? ItemIcon.Counted((int)shownItem, shownAmount) : ItemIcon.Name((int)shownItem));

    /// <summary>Writes the amount as "+4".</summary>
    public void ShowGain(Tov_Property item, int amount, RewardState state = RewardState.Plain)
    {
        Show(item, amount, state);
        count.Value = Format.Gain(amount);
    }
}
