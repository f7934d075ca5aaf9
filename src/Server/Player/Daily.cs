namespace Hollin.TovRPG.Server;

/// <summary>Counts how often a player has done something today.</summary>
internal sealed class Daily
{
    /// <summary>The day to which the count belongs.</summary>
    public DateTime day;

    public int count;

    /// <summary>How often it was today.</summary>
    public int Today(Call call) => day == call.Today ? count : 0;

    public void Add(int more, Call call)
    {
        count = Today(call) + more;
        day = call.Today;
    }
}
