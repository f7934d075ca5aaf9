namespace Playtest;

// What happens to a player unasked: the clock jumps, the server goes away, an answer is lost, the window is put aside or closed.
internal sealed partial class RandomPlayer
{
    /// <summary>The longest time between two disturbances, in seconds.</summary>
    private const int LongestCalm = 150;

    /// <summary>The seconds in which the client must have noticed a jump of the clock. Until then it isn't compared with the server.</summary>
    private const float NoticingJump = 3;

    /// <summary>The clock's jumps in minutes, the small ones first. It goes back by an hour when summer time ends.</summary>
    private static readonly int[] Jumps = [10, -60, 60, 5 * 60, 24 * 60, 3 * 24 * 60, 7 * 24 * 60];

    /// <summary>One in so many answers of the server never arrives.</summary>
    private const int AnswersPerLoss = 50;

    /// <summary>Decides which answers get lost.</summary>
    private readonly Random line = new(seed);

    private float nextDisturbance = LongestCalm / 2;

    /// <summary>Whether an answer has been lost and the client may still complain about it.</summary>
    private bool losesAnswer;

    /// <summary>When the server comes back, in seconds of play, or null while it is there.</summary>
    private float? serverReturns;

    /// <summary>Whether the player has closed the game.</summary>
    private bool hasQuit;

    public int ClockJumps { get; private set; }

    public int Outages { get; private set; }

    /// <summary>
    /// Lets something happen if it is time: mostly the clock jumps, sometimes the server goes away, and now and then the program starts again.
    /// </summary>
    private void Disturb()
    {
        if (Time >= serverReturns)
        {
            BringServerBack();
        }

        if (Time < nextDisturbance || serverReturns != null)
        {
            return;
        }

        nextDisturbance = Time + random.Next(LongestCalm);
        memory.ForgetLastPress();
        switch (random.Next(10))
        {
            case < 6:
                // At first only small jumps happen, so that a war at the start isn't over at once. After a third of the play all of them do.
                const int PossibleAtFirst = 3;
                const float AllPossibleFrom = 1 / 3f;
                int further = (int)((Jumps.Length - PossibleAtFirst) * Math.Min(1, Progress / AllPossibleFrom));
                JumpClock(Any(Jumps[..(PossibleAtFirst + further)]));
                break;
            case < 9:
                Note("the server goes");
                game.EndServer();
                serverReturns = Time + Any([1, 3, 8, 20]);
                Outages++;
                break;
            default:
                StartAgain();
                break;
        }
    }

    /// <summary>Sets the clock of client and server. Half of the time this happens while the window is put aside, as when a computer sleeps.</summary>
    private void JumpClock(int minutes)
    {
        bool sleeps = OneIn(2);
        Note($"the clock jumps by {minutes} minutes{(sleeps ? " in the background" : "")}");
        if (sleeps)
        {
            game.Stage.SetBackground(true);
        }

        // What the game has sent on its way into the background must arrive before the jump. Otherwise the machine's speed would decide which time the server
        // reads.
        game.Stage.Outside.Wait();
        game.Now += TimeSpan.FromMinutes(minutes);
        if (sleeps)
        {
            game.Stage.SetBackground(false);
        }

        if (minutes >= 24 * 60)
        {
            // On another day a control may do something else.
            memory.RenewInterest();
        }

        nextComparison = Time + NoticingJump;
        ClockJumps++;
    }

    /// <summary>Whether the answer to a request gets lost. The client must agree with the server all the same, as soon as the player is back in the town.</summary>
    private bool LoseAnswer(string page)
    {
        bool isLost = line.Next(AnswersPerLoss) == 0;
        if (isLost)
        {
            Note($"the answer of {page} gets lost");
            losesAnswer = true;
        }

        return isLost;
    }

    /// <summary>Tells the game, now and then, that no browser has opened.</summary>
    private void FailToOpen(string address)
    {
        if (OneIn(4))
        {
            game.Stage.Device.ReportFailedAddress(address);
        }
    }

    private void BringServerBack()
    {
        if (serverReturns != null)
        {
            // The answer to a request that has just failed still has to be handed over.
            game.Stage.RunFrame();
            game.Stage.Outside.Wait();
            Note("the server is back");
            game.StartServer();
            game.ServerStage.Logged += Findings.NoteWarning;
            game.Stage.RunFrame();
            game.Stage.Outside.Wait();
            Findings.ReadLog(isServerAway: true);
            serverReturns = null;
        }
    }

    /// <summary>Opens the program again, as the same player.</summary>
    private void StartAgain()
    {
        BringServerBack();
        Note("the program starts again");
        memory.ForgetLastPress();
        hasQuit = false;
        game.Restart(Any(["ko", "en"]));
        WatchClient();
    }
}
