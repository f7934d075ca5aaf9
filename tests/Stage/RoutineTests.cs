/*
 * Checks how long routines wait, how they wait for each other, and which changes to their owner
 * end them. The constructor makes one Runner that owns the routines, and the routines write into
 * the shared list of lines what they have reached. The tests then run the stage for a set time and
 * compare that list.
 */
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class RoutineTests : IDisposable
{
    /// <summary>What can happen to the component whose routine runs.</summary>
    public enum Fate
    {
        IsDisabled,
        /// <summary>
        /// Both happen with no frame in between, so the routine must end at the hiding itself.
        /// </summary>
        IsHiddenAndShown,
        IsRemoved,
        NodeIsDestroyed,
        StopsRoutines,
    }

    private readonly Stage stage = new(new StageSetup { Seed = 1 });
    private readonly List<string> lines = [];
    private readonly Runner runner;

    public RoutineTests() => runner = stage.Create("runner").Add<Runner>();

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Waits_last_as_long_as_they_say()
    {
        bool open = false;
        // The routine runs to its first yield within this call, so "begun" is there before any
        // frame.
        runner.StartRoutine(Steps());
        Assert.Equal(["begun"], lines);

        stage.RunFrame();
        Assert.Equal(["begun", "frame"], lines);
        // The half second counts from the frame that wrote "frame". After 0.45 seconds it still
        // waits, and the next 0.05 complete it.
        stage.RunSeconds(0.45f);
        Assert.DoesNotContain("half a second", lines);
        stage.RunSeconds(0.05f);
        Assert.Contains("half a second", lines);

        stage.RunSeconds(1);
        Assert.DoesNotContain("open", lines);
        // The routine's condition reads this same variable, and it is asked again in later frames,
        // so one frame is enough to go on.
        open = true;
        stage.RunFrame();
        Assert.Contains("open", lines);

        IEnumerator<Wait> Steps()
        {
            lines.Add("begun");
            yield return Wait.Frame;
            lines.Add("frame");
            yield return Wait.Seconds(0.5f);
            lines.Add("half a second");
            yield return Wait.Until(() => open);
            lines.Add("open");
        }
    }

    /// <summary>One routine says "inner", and another waits for it to say "outer".</summary>
    [Theory]
    [InlineData(false, false, "inner outer", Label = "neither is stopped")]
    [InlineData(false, true, "inner", Label = "the one that waits is stopped, and the other goes on")]
    [InlineData(true, false, "", Label = "the other one is stopped, and whoever waits for it ends too")]
    public void A_routine_can_wait_for_the_end_of_another(bool stopsInner, bool stopsOuter, string said)
    {
        Routine inner = runner.StartRoutine(Say("inner", 0.1f));
        Routine outer = runner.StartRoutine(SayAfter(inner));
        if (stopsInner)
        {
            // Both are stopped before any frame runs, while the inner one still has its wait of
            // 0.1 seconds ahead.
            inner.Stop();
        }

        if (stopsOuter)
        {
            outer.Stop();
        }

        stage.RunSeconds(0.2f);
        Assert.Equal(said, string.Join(' ', lines));
        // Holds in all three cases: a routine counts as done whether it ran to its end, was
        // stopped, or waited for one that was stopped.
        Assert.True(inner.IsDone && outer.IsDone);

        IEnumerator<Wait> SayAfter(Routine other)
        {
            yield return Wait.For(other);
            lines.Add("outer");
        }
    }

    [Theory]
    [InlineData(Fate.IsDisabled, true)]
    [InlineData(Fate.IsHiddenAndShown, false)]
    [InlineData(Fate.IsRemoved, false)]
    [InlineData(Fate.NodeIsDestroyed, false)]
    [InlineData(Fate.StopsRoutines, false)]
    public void The_owner_decides_how_long_a_routine_lives(Fate fate, bool goesOn)
    {
        runner.StartRoutine(Say("said", 0.1f));
        switch (fate)
        {
            case Fate.IsDisabled:
                // Switching off the component alone doesn't end its routine, unlike hiding its
                // node.
                runner.IsOn = false;
                break;
            case Fate.IsHiddenAndShown:
                runner.Node.SetActive(false);
                runner.Node.SetActive(true);
                break;
            case Fate.IsRemoved:
                runner.Destroy();
                break;
            case Fate.NodeIsDestroyed:
                runner.Node.Destroy();
                break;
            default:
                runner.StopRoutines();
                break;
        }

        // Five times the wait of the routine, so a missing line means that it ended and not that
        // it is late.
        stage.RunSeconds(0.5f);
        Assert.Equal(goesOn, lines.Contains("said"));
    }

    [Fact]
    public void An_inactive_object_starts_none()
    {
        runner.Node.SetActive(false);
        // The caller still gets a routine, but one that is already done.
        Assert.True(runner.StartRoutine(Say("said", 0)).IsDone);
        Assert.Empty(lines);
    }

    /// <summary>
    /// Waits before it writes, so that nothing is said inside StartRoutine and a test can still
    /// stop it in time.
    /// </summary>
    private IEnumerator<Wait> Say(string what, float after)
    {
        yield return Wait.Seconds(after);
        lines.Add(what);
    }

    private sealed class Runner : Component;
}
