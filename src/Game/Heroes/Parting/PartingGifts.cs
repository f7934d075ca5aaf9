using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A row of what retiring heroes leave: elixir and the four stones. Its template is <c>menuui/hero-gifts</c>.</summary>
public sealed class PartingGifts : Component
{
    private static readonly Tov_Property[] Items =
        [Tov_Property.Upgrade_1, Tov_Property.Promotion_1, Tov_Property.Promotion_2, Tov_Property.Promotion_3, Tov_Property.Promotion_4];

    /// <summary>The opacity of an item that isn't among the gifts.</summary>
    private const float MissingAlpha = 0.5f;

    public RewardCell[] cells = [];

    /// <param name="gifts">The gifts. An item may come several times, and its amounts are added.</param>
    /// <param name="received">Whether the player has just got the gifts. Then there is a plus before each amount.</param>
    public void Show((Tov_Property Item, int Count)[] gifts, bool received = false)
    {
        foreach ((RewardCell cell, Tov_Property item) in cells.Zip(Items))
        {
            int count = gifts.Where(gift => gift.Item == item).Sum(static gift => gift.Count);
            cell.Show(item, count);
            cell.count.Value = (received && count > 0 ? "+" : "") + Format.Number(count);
            cell.Get<FadeGroup>()!.Alpha = count > 0 ? 1 : MissingAlpha;
        }
    }
}
