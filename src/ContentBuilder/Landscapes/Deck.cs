namespace ContentBuilder.Landscapes;

/// <summary>Deals every card once before any returns, and avoids the same card twice in a row.</summary>
internal sealed class Deck(IReadOnlyList<string> cards, Dice dice)
{
    private readonly List<string> left = [];
    private string? last;

    public string Deal()
    {
        if (left.Count == 0)
        {
            left.AddRange(cards);
        }

        int pick = dice.Pick(left.Count);
        if (left[pick] == last)
        {
            pick = (pick + 1) % left.Count;
        }

        last = left[pick];
        left.RemoveAt(pick);
        return last;
    }
}
