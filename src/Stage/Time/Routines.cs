/*
 * Keeps the routines of a stage and drives them by its clock. A new routine takes its first step
 * at once; after that, each call of Run steps those whose wait is over. Stopped or finished
 * routines only count as done and stay listed until Run ends, so indexes hold while routines start
 * or stop others.
 */
namespace Stagecraft;

/// <summary>All routines of a stage, in the order in which they started.</summary>
internal sealed class Routines(Stage stage)
{
    private readonly List<Routine> running = [];

    public Routine Start(Component owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(owner, steps);
        if (!owner.Node.IsActive || owner.IsDestroyed)
        {
            Log.Warn($"{owner.GetType().Name} on {owner.Node.Path} is not active and can't start a routine.");
            routine.Stop();
            return routine;
        }

        // Listed before its first step, so that a StopAll during that step finds it too.
        running.Add(routine);
        StepGuarded(routine, stage.Clock);
        return routine;
    }

    public void StopAll(Component owner)
    {
        // Counts by index, since stopping disposes of the steps, whose finally blocks may start
        // routines and lengthen the list.
        for (int i = 0; i < running.Count; i++)
        {
            if (running[i].Owner == owner)
            {
                running[i].Stop();
            }
        }
    }

    public void Run()
    {
        // Routines that start meanwhile have taken their first step, and go on in the next frame.
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            Routine routine = running[i];
            if (routine.IsDone)
            {
                continue;
            }

            bool due;
            try
            {
                due = routine.IsDue(stage.Clock);
            }
            catch (Exception fault)
            {
                // A condition is a caller's function and may throw; that ends its own routine, not
                // the frame.
                Guard.Report(routine.Owner, fault);
                routine.Stop();
                continue;
            }

            if (due)
            {
                StepGuarded(routine, stage.Clock);
            }
        }

        running.RemoveAll(static routine => routine.IsDone);
    }

    internal static void StepGuarded(Routine routine, Clock clock)
    {
        try
        {
            routine.Step(clock);
        }
        catch (Exception fault)
        {
            Guard.Report(routine.Owner, fault);
            routine.Stop();
        }
    }
}
