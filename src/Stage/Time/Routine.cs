namespace Stagecraft;

/// <summary>A running routine: the handle by which it is watched and stopped.</summary>
public sealed class Routine
{
    private readonly IEnumerator<Wait> steps;
    private Wait wait;

    /// <summary>The game time at which a wait of some seconds is over.</summary>
    private double due;

    /// <summary>The frame in which the wait began.</summary>
    private long since;

    /// <summary>The routines that wait for the end of this one.</summary>
    private List<Routine>? followers;
    private bool isStepping;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps = steps;
    }

    /// <summary>Whether the routine has come to its end or was stopped.</summary>
    public bool IsDone { get; private set; }

    internal Component Owner { get; }

    /// <summary>Breaks the routine off. Those that wait for it end too, since they would go on only after its own end.</summary>
    public void Stop()
    {
        if (IsDone)
        {
            return;
        }

        End();
        if (followers != null)
        {
            foreach (Routine follower in followers)
            {
                follower.Stop();
            }
        }
    }

    internal bool IsDue(Clock clock) => clock.Frame > since && wait.Why switch
    {
        Wait.Reason.Frame => true,
        Wait.Reason.Seconds => clock.ExactTime >= due,
        Wait.Reason.Condition => ((Func<bool>)wait.What!)(),
        _ => false, // the other routine continues this one when it ends
    };

    /// <summary>Runs the routine up to its next wait. If it waits for another routine that has already ended, it goes on at once.</summary>
    internal void Step(Clock clock)
    {
        try
        {
            isStepping = true;
            while (!IsDone)
            {
                if (!steps.MoveNext())
                {
                    Finish(clock);
                    return;
                }

                wait = steps.Current;
                since = clock.Frame;

                // A hair less than asked, so that ten waits of a tenth make a second in spite of rounding.
                due = clock.ExactTime + wait.Time - 1e-5;
                if (wait.Why != Wait.Reason.Routine)
                {
                    return;
                }

                var other = (Routine)wait.What!;
                if (!other.IsDone)
                {
                    (other.followers ??= []).Add(this);
                    return;
                }
            }
        }
        finally
        {
            isStepping = false;
            if (IsDone)
            {
                steps.Dispose();
            }
        }
    }

    /// <summary>Ends the routine, and goes on with those that wait for it.</summary>
    private void Finish(Clock clock)
    {
        End();
        if (followers == null)
        {
            return;
        }

        foreach (Routine follower in followers)
        {
            if (!follower.IsDone)
            {
                Routines.StepGuarded(follower, clock);
            }
        }
    }

    private void End()
    {
        IsDone = true;

        // A routine that stops itself is disposed of when its step returns.
        if (!isStepping)
        {
            steps.Dispose();
        }
    }
}
