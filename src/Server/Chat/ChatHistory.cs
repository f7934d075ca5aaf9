namespace Hollin.TovRPG.Server;

/// <summary>What players have said and what the fleets have done in the last day, for those who come in later.</summary>
[Stored("chat")]
internal sealed class ChatHistory
{
    /// <summary>The most lines that are kept of each kind, so that a busy war doesn't push out what players have said.</summary>
    private const int MostOfKind = 50;

    private static readonly TimeSpan Memory = TimeSpan.FromDays(1);

    public List<Entry> lines = [];

    /// <summary>Keeps a line, unless it is known already.</summary>
    /// <param name="line">A line of a player or of a war.</param>
    /// <param name="guild">The guild that may read it, or 0 for everybody.</param>
    /// <param name="time">When it was said.</param>
    public void Add(Tov_Socket_Recive line, int guild, DateTime time)
    {
        string text = Wire.WriteLine(line);
        if (!lines.Exists(entry => entry.guild == guild && Wire.WriteLine(entry.Line) == text))
        {
            lines.Add(new() { guild = guild, time = time, said = line as Tov_SocketChat, fought = line as Tov_SocketWarNotice });
            foreach (Entry old in lines.Where(entry => entry.Line.GetType() == line.GetType()).SkipLast(MostOfKind).ToArray())
            {
                lines.Remove(old);
            }
        }
    }

    /// <summary>The lines of the last day for everybody (0) or for one guild, the oldest first.</summary>
    public IEnumerable<Tov_Socket_Recive> Of(int guild, DateTime now) =>
        lines.Where(entry => entry.guild == guild && entry.time > now - Memory && entry.time <= now).OrderBy(static entry => entry.time).Select(static entry => entry.Line);

    /// <summary>One line, which is of one of two kinds.</summary>
    public sealed class Entry
    {
        public int guild;
        public DateTime time;
        public Tov_SocketChat? said;
        public Tov_SocketWarNotice? fought;

        internal Tov_Socket_Recive Line => said ?? (Tov_Socket_Recive)fought!;
    }
}
