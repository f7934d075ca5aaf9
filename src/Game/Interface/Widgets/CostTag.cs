using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// A cost beside a button, alone or among others. It is red if the player has too little at the moment of <see cref="Show"/>. Its template is
/// <c>menuui/hero-cost</c>.
/// </summary>
public sealed class CostTag : Component
{
    public Picture icon;
    public Text amount;
    public Colour shortColour;

    public Tov_Property Item { get; private set; }

    public int Count { get; private set; }

    public bool CanAfford => Tov_UserInfo.Instance.Amount(Item) >= Count;

    public void Show(Tov_Property item, int count)
    {
        Item = item;
        Count = count;
        icon.Sprite = ItemIcon.Sprite(item);
        amount.Value = Format.Number(count);

        // Clear stands for the colour of the text's own style.
        amount.Colour = CanAfford ? Colour.Clear : shortColour;
    }
}
