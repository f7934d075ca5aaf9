using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Tells an open screen when to load again: at midnight, or sooner if something that it shows ends before.</summary>
public sealed class Renewal
{
    /// <summary>The time of the next load. Before the first one nothing is due.</summary>
    private DateTime due = DateTime.MaxValue;

    public bool IsDue => Stage.Current.Clock.Now >= due;

    /// <summary>
    /// Sets the next load to midnight. Screens call it when they ask the server, and not when it answers: an answer that comes after midnight is still that of
    /// yesterday.
    /// </summary>
    public void Restart() => due = Stage.Current.Clock.Now.Date.AddDays(1);

    /// <summary>Sets the next load to the end of something on the screen, if that is sooner. A time that has passed doesn't count.</summary>
    public void ComeSooner(DateTime end) => due = end > Stage.Current.Clock.Now && end < due ? end : due;
}
