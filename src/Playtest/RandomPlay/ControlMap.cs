using System.Text.RegularExpressions;

namespace Playtest;

/// <summary>What a random player has learned about the game: how often each control was pressed, and what could be pressed afterwards.</summary>
/// <param name="liking">A pattern for the names of the controls that appeal more than others.</param>
internal sealed class ControlMap(string? liking)
{
    private const float Liked = 6;

    /// <summary>What a control is worth when it is one press further away.</summary>
    private const float Discount = 0.85f;

    /// <summary>Passes over all moves before each choice. What doesn't spread in these does so at the next choices.</summary>
    private const int Passes = 4;

    private readonly Dictionary<string, Tally> tallies = [];
    private readonly Dictionary<(string Place, string Control), Move> moves = [];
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

    public void Press(string place, Choice choice)
    {
        last = MoveOf(place, choice);
        last.Tally.Presses += 1f / choice.Variety;
    }

    /// <summary>What the screen shows next is not the work of the last press.</summary>
    public void Interrupt() => last = null;

    private Move MoveOf(string place, Choice choice)
    {
        if (!moves.TryGetValue((place, choice.Name), out Move? move))
        {
            bool isLiked = liking != null && Regex.IsMatch(choice.Name, liking);
            tallies.TryAdd(choice.Name, new Tally(isLiked ? Liked * choice.Appeal : choice.Appeal));
            moves[(place, choice.Name)] = move = new Move(tallies[choice.Name]);
        }

        return move;
    }

    /// <summary>A control, wherever it shows.</summary>
    private sealed class Tally(float appeal)
    {
        public float Presses { get; set; }

        public float Novelty => appeal / ((1 + Presses) * (1 + Presses));
    }

    /// <summary>A control in one place. The same back button leads somewhere else from each page of its menu.</summary>
    private sealed class Move(Tally tally)
    {
        public Tally Tally => tally;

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
