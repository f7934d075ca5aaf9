namespace ContentBuilder.Landscapes;

/// <summary>Chooses among names as if they were cards: each comes once before any comes again, and if there are several, none comes twice in a row.</summary>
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
