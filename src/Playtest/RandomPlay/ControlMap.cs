using System.Text.RegularExpressions;

namespace Playtest;

/// <summary>What a random player has learned about the game: how often each control was pressed, and what could be pressed afterwards.</summary>
/// <param name="liking">A pattern for the names of the controls that appeal more than others.</param>
internal sealed class ControlMap(string? liking)
{
    /// <summary>
    /// A control that the player likes appeals this many times as much. It also takes this many times as many presses until the player tires of it.
    /// </summary>
    private const float Liked = 3;

    /// <summary>The factor on a control's worth for each press that it is further away.</summary>
    private const float Discount = 0.85f;

    /// <summary>The part of its presses that a control still counts on another day.</summary>
    private const float Remembered = 0.7f;

    /// <summary>
    /// How often all moves are gone through before each choice. Each time a move learns what the moves after it promise, so a distant control is noticed after
    /// a few choices.
    /// </summary>
    private const int Passes = 4;

    private readonly Dictionary<string, Tally> tallies = [];
    private readonly Dictionary<(string Place, string Control), Move> moves = [];

    /// <summary>The last press, whose outcome isn't known yet.</summary>
    private Move? last;

    /// <summary>Notes what can be pressed now, as the outcome of the last press, and gives the promise of each choice.</summary>
    public float[] Rate(string place, IEnumerable<Choice> choices)
    {
        Move[] offered = [.. choices.Select(choice => MoveOf(place, choice))];
        last?.Next = offered;
        last = null;
        for (int pass = 0; pass < Passes; pass++)
        {
            foreach (Move move in moves.Values)
            {
                move.Update();
            }
        }

        return [.. offered.Select(static move => move.Promise)];
    }

    /// <summary>Notes a press.</summary>
    public void Press(string place, Choice choice)
    {
        last = MoveOf(place, choice);

        // A list with several entries takes several presses until it is as well known as a single button after one.
        last.Tally.Presses += 1f / choice.Variety;
    }

    /// <summary>Says that the next screen doesn't come from the last press.</summary>
    public void ForgetLastPress() => last = null;

    /// <summary>Lets all controls become a little new again.</summary>
    public void RenewInterest()
    {
        foreach (Tally tally in tallies.Values)
        {
            tally.Presses *= Remembered;
        }
    }

    private Move MoveOf(string place, Choice choice)
    {
        if (!moves.TryGetValue((place, choice.Name), out Move? move))
        {
            bool isLiked = liking != null && Regex.IsMatch(choice.Name, liking);
            tallies.TryAdd(choice.Name, new Tally(choice.Appeal, isLiked ? Liked : 1));
            moves[(place, choice.Name)] = move = new Move(tallies[choice.Name]);
        }

        return move;
    }

    /// <summary>A control, wherever it shows.</summary>
    /// <param name="favour">1, or <see cref="Liked"/> for a control that the player likes.</param>
    private sealed class Tally(float appeal, float favour)
    {
        public float Presses { get; set; }

        /// <summary>What the control promises by itself. It falls with every press.</summary>
        public float Novelty => appeal * favour / (Wear * Wear);

        private float Wear => 1 + (Presses / favour);
    }

    /// <summary>A control in one place. The same back button leads somewhere else from each page of its menu.</summary>
    private sealed class Move(Tally tally)
    {
        public Tally Tally => tally;

        /// <summary>What could be pressed after it the last time.</summary>
        public Move[] Next { get; set; } = [];

        /// <summary>The greatest novelty that can be reached from here, less the way to it.</summary>
        public float Promise { get; private set; }

        public void Update()
        {
            float promise = tally.Novelty;
            foreach (Move next in Next)
            {
                promise = Math.Max(promise, Discount * next.Promise);
            }

            Promise = promise;
        }
    }
}
