using LogKind = Hollin.TovRPG.Tov_GuildWarLog.ActionType;
using MessageType = Hollin.TovRPG.Tov_ChatSystem.MessageType;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The news for one player: what the residents say, and the new lines in the logs of guild and war. The residents speak at certain times and
/// never answer.
/// </summary>
/// <param name="arrival">When the player came in. What players say later reaches them at once.</param>
internal sealed class ChatNews(DateTime arrival)
{
    /// <summary>How many new lines of both logs together a player gets at once at most.</summary>
    private const int MostLogLines = 5;

    /// <summary>The last minute whose talk the player has heard.</summary>
    private long heardMinute;

    /// <summary>The key of the guild whose logs were read last, or 0 for none.</summary>
    private int knownGuild;

    /// <summary>The lines that its logs had then.</summary>
    private HashSet<string> knownLines = [];

    /// <summary>Whether the player has already got the earlier lines of a guild's chat.</summary>
    public bool HasHistoryOf(Guild guild) => knownGuild == guild.key;

    /// <summary>Gives the lines that have come since the last time: what was said, the oldest first, and then what is new in the logs.</summary>
    public List<Tov_Socket_Recive> Collect(Call call)
    {
        Guild? guild = GuildHall.OwnGuild(call);
        Tov_Socket_Recive[] logs = guild == null ? [] : [.. Logs(guild, call)];
        KeepWarLines(logs, guild?.key ?? 0, call);

        // Which earlier lines are news depends on what the player has heard and read so far, and that changes below.
        List<(DateTime Time, Tov_Socket_Recive Line)> said = [.. EarlierLines(guild, call).Select(static entry => (entry.time, entry.Line))];
        long thisMinute = call.Now.Ticks / TimeSpan.TicksPerMinute;
        for (long minute = Math.Max(heardMinute, thisMinute - TownTalk.MinutesBack) + 1; minute <= thisMinute; minute++)
        {
            var time = new DateTime(minute * TimeSpan.TicksPerMinute);
            said.AddRange(TownTalk.In(minute, isNow: minute == thisMinute, guild, call).Select(line => (time, line)));
        }

        List<Tov_Socket_Recive> news = [.. said.OrderBy(static entry => entry.Time).Select(static entry => entry.Line)];

        heardMinute = thisMinute;
        if (guild != null && HasHistoryOf(guild))
        {
            news.AddRange(logs.Where(line => !knownLines.Contains(Wire.WriteLine(line))).TakeLast(MostLogLines));
        }

        knownGuild = guild?.key ?? 0;
        knownLines = [.. logs.Select(Wire.WriteLine)];
        return news;
    }

    /// <summary>Keeps the lines of the war for members who come later, since the war's own log ends with it.</summary>
    private static void KeepWarLines(Tov_Socket_Recive[] logs, int guild, Call call)
    {
        foreach (Tov_SocketWarNotice line in logs.OfType<Tov_SocketWarNotice>())
        {
            call.Shared<ChatHistory>().Add(line, guild, Wire.ReadTime(line.data!.time));
        }
    }

    /// <summary>What was said and fought in the last day, for a player who has just come in or joined a guild.</summary>
    private IEnumerable<ChatHistory.Entry> EarlierLines(Guild? guild, Call call)
    {
        ChatHistory history = call.Shared<ChatHistory>();
        bool hasJustComeIn = heardMinute == 0;
        IEnumerable<ChatHistory.Entry> town = hasJustComeIn ? history.Before(arrival, guild: 0, call) : [];
        return guild == null || HasHistoryOf(guild) ? town : town.Concat(history.Before(call.Now, guild.key, call));
    }

    /// <summary>The lines of the guild's history, and after them those of its fleet's fights and cards. In both the oldest comes first.</summary>
    private static IEnumerable<Tov_Socket_Recive> Logs(Guild guild, Call call)
    {
        // This also finds the guild an opponent when it is time, which is a piece of news.
        War? war = War.UpToDate(guild, call);
        foreach (Tov_NetGuildNoticeList.LogData line in guild.log)
        {
            var notice = new Tov_Chat_Guild_Notice();
            notice.SetChatMessage(line);
            yield return new Tov_SocketGuildNotice { pid = notice.pid, data = notice };
        }

        foreach (Tov_NetGuildWarFieldInfo.LogData line in Enumerable.Reverse(war?.log ?? []))
        {
            // Of the war's log, the chat tells the victories, the defeats and the guild's cards, and of the enemy's attacks those on players.
            bool isNews = (LogKind)line.action_type is LogKind.battle_win or LogKind.battle_lose or LogKind.get_event_all;
            if (isNews && (war!.ours.Find(line.act_user_key) != null || war.ConcernsPlayer(line)))
            {
                yield return new Tov_SocketWarNotice
                {
                    pid = (int)MessageType.GuildWarNotice,
                    data = new()
                    {
                        type = line.action_type,
                        act_name = line.act_user_name,
                        target_name = line.target_user_name,
                        target_tid = line.action_param,
                        time = line.create_date,
                    },
                };
            }
        }
    }
}
