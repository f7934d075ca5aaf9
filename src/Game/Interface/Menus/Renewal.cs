using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells an open screen when to load again: at midnight, or sooner if something that it shows ends before.</summary>
public sealed class Renewal
{
    /// <summary>The time of the next load. Before the first one nothing is due.</summary>
    private DateTime due = DateTime.MaxValue;

    public bool IsDue => Stage.Current.Clock.Now >= due;

    /// <summary>Sets the time of the next load. Screens call it with every load.</summary>
    /// <param name="end">The time at which something on the screen ends. One that has passed doesn't count.</param>
    public void Restart(DateTime end = default)
    {
        DateTime now = Stage.Current.Clock.Now, midnight = now.Date.AddDays(1);
        due = end > now && end < midnight ? end : midnight;
    }
}
