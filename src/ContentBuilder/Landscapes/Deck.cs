namespace ContentBuilder.Landscapes;

/// <summary>
/// Chooses among names as if they were cards: all are dealt before any comes again. None comes twice in a row, unless it is the only one or is among the cards
/// several times.
/// </summary>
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
