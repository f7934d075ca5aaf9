namespace Hollin.TovRPG.Server;

/// <summary>What players have said and what the fleets have done in the last day, for those who come in later.</summary>
[Stored("chat")]
internal sealed class ChatHistory
{
    /// <summary>The most lines that are kept of each kind for each guild, so that neither a busy war nor a busy guild pushes out what others have said.</summary>
    private const int MostOfKind = 50;

    private static readonly TimeSpan KeptFor = TimeSpan.FromDays(1);

    public List<Entry> lines = [];

    /// <summary>Keeps a line, unless it is known already.</summary>
    /// <param name="line">A line of a player or of a war.</param>
    /// <param name="guild">The guild that may read it, or 0 for everybody.</param>
    /// <param name="time">When it was said.</param>
    public void Add(Tov_Socket_Recive line, int guild, DateTime time)
    {
        if (!lines.Exists(entry => entry.guild == guild && entry.time == time && Wire.WriteLine(entry.Line) == Wire.WriteLine(line)))
        {
            lines.Add(new() { guild = guild, time = time, said = line as Tov_SocketChat, fought = line as Tov_SocketWarNotice });
            foreach (Entry old in lines.Where(entry => entry.guild == guild && entry.Line.GetType() == line.GetType()).SkipLast(MostOfKind).ToArray())
            {
                lines.Remove(old);
            }
        }
    }

    /// <summary>The lines for everybody (0) or for one guild in the day before a time. Those of deleted accounts are forgotten.</summary>
    public List<Entry> Before(DateTime time, int guild, Call call)
    {
        lines.RemoveAll(entry => entry.said is { data: { } said } && call.Accounts.Of(said.user_key) == null);
        return lines.FindAll(entry => entry.guild == guild && entry.time > time - KeptFor && entry.time <= time);
    }

    /// <summary>One line, which is of one of two kinds.</summary>
    public sealed class Entry
    {
        public int guild;
        public DateTime time;
        public Tov_SocketChat? said;
        public Tov_SocketWarNotice? fought;

        /// <summary>The line, of whichever kind. It is internal because public members are stored.</summary>
        internal Tov_Socket_Recive Line => said ?? (Tov_Socket_Recive)fought!;
    }
}
