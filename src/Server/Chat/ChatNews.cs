using LogKind = Hollin.TovRPG.Tov_GuildWarLog.ActionType;
using MessageType = Hollin.TovRPG.Tov_ChatSystem.MessageType;

namespace Hollin.TovRPG.Server;

/// <summary>
/// The news for one player: the residents' small talk and great draws, a tip now and then, and the new lines in the logs of guild and war. The
/// residents speak at certain times and never answer.
/// </summary>
/// <param name="arrival">When the player came in. What players say later reaches them at once.</param>
internal sealed class ChatNews(DateTime arrival)
{
    // How many texts there are of each kind.
    private const int TownLines = 24, GuildLines = 12, Tips = 3;

    // The chance that something happens in a given minute.
    private const double TownChance = 0.15, GuildChance = 0.08, DrawChance = 0.05;

    /// <summary>The minute of each hour at which a tip comes.</summary>
    private const int TipMinute = 30;

    /// <summary>A player who comes in gets what was said in so many minutes before, and at most so many new lines of a log.</summary>
    private const int MinutesBack = 45, MostLogLines = 5;

    /// <summary>The lines that fit only some hours of the day, with the first hour and the one at which they end.</summary>
    private static readonly Dictionary<string, (int From, int Until)> Hours = new()
    {
        ["chat_town_7"] = (18, 24),
        ["chat_town_13"] = (19, 24),
        ["chat_town_22"] = (15, 24),
        ["chat_guild_1"] = (6, 12),
        ["chat_guild_2"] = (15, 24),
    };

    /// <summary>What can happen in a minute.</summary>
    private enum Happening
    {
        Nothing,
        TownTalk,
        GuildTalk,
        Draw,
    }

    /// <summary>What is decided by chance in each minute. Each has random numbers of its own.</summary>
    private enum Chance
    {
        Speaker,
        Happening,
        Text,
    }

    /// <summary>The last minute whose talk the player has heard.</summary>
    private long heardMinute;

    /// <summary>The guild whose logs were read last, and their lines.</summary>
    private (int Guild, HashSet<string> Lines) read = (0, []);

    /// <summary>Whether the player has got what was said in a guild before.</summary>
    public bool HasHistoryOf(Guild guild) => read.Guild == guild.key;

    /// <summary>Gives the lines that have come since the last time.</summary>
    public List<Tov_Socket_Recive> Collect(Call call)
    {
        Guild? guild = GuildHall.GuildOf(call);
        long thisMinute = call.Now.Ticks / TimeSpan.TicksPerMinute;

        // This asks what was heard and read before, so it comes before both change.
        List<Tov_Socket_Recive> news = [.. Remembered(guild, call)];
        for (long minute = Math.Max(heardMinute, thisMinute - MinutesBack) + 1; minute <= thisMinute; minute++)
        {
            news.AddRange(Talk(minute, isNow: minute == thisMinute, guild, call));
        }

        heardMinute = thisMinute;
        (string Key, Tov_Socket_Recive Line)[] logs = guild == null ? [] : [.. Logs(guild, call).Select(static line => (Wire.WriteLine(line), line))];
        if (guild?.key == read.Guild)
        {
            news.AddRange(logs.Where(entry => !read.Lines.Contains(entry.Key)).Select(static entry => entry.Line).TakeLast(MostLogLines));
        }

        read = (guild?.key ?? 0, [.. logs.Select(static entry => entry.Key)]);
        return news;
    }

    /// <summary>
    /// What was said and fought in the last day, for a player who has just come in or joined a guild. New lines of the war are remembered here, since its
    /// log ends with it.
    /// </summary>
    private IEnumerable<Tov_Socket_Recive> Remembered(Guild? guild, Call call)
    {
        ChatHistory history = call.Shared<ChatHistory>();
        IEnumerable<Tov_Socket_Recive> town = heardMinute == 0 ? history.Before(arrival, guild: 0, call) : [];
        if (guild == null)
        {
            return town;
        }

        foreach (Tov_SocketWarNotice line in Logs(guild, call).OfType<Tov_SocketWarNotice>())
        {
            history.Add(line, guild.key, Wire.ReadTime(line.data!.time));
        }

        return guild.key == read.Guild ? town : town.Concat(history.Before(call.Now, guild.key, call));
    }

    /// <summary>What the residents say in a minute. Most minutes are silent.</summary>
    private static IEnumerable<Tov_Socket_Recive> Talk(long minute, bool isNow, Guild? guild, Call call)
    {
        Random dice = Dice(minute, Chance.Speaker);
        var time = new DateTime(minute * TimeSpan.TicksPerMinute);
        List<Resident> town = Town.Of(call).residents;
        var speaker = PublicProfile.Of(town[dice.Next(town.Count)], call);
        Happening happening = HappeningIn(minute);
        if (happening == Happening.TownTalk && Remark(minute) is { } townRemark)
        {
            yield return ChatRoom.Line(MessageType.NormalChat, speaker, call.Text(townRemark), time);
        }
        else if (happening == Happening.Draw && isNow)
        {
            // A great draw is told only in the minute in which it happens.
            CollectionBookData.Param[] great =
                [.. call.Data.GetCollectionBookData(CollectionBookData.Heroes).Where(static hero => hero.worth >= HeroBook.SpecialWorth)];
            yield return ChatRoom.Line(MessageType.Gotcha, speaker, "", time, great[dice.Next(great.Length)].id);
        }
        else if (happening == Happening.GuildTalk && guild != null)
        {
            // A member who is a real player says nothing here.
            GuildMember mate = guild.members[dice.Next(guild.members.Count)];
            if (Town.Of(call).Find(mate.key) is { } resident && Remark(minute) is { } remark)
            {
                yield return ChatRoom.Line(MessageType.GuildChat, PublicProfile.Of(resident, call), call.Text(remark), time);
            }
        }

        if (isNow && time.Minute == TipMinute)
        {
            int tip = (time.Hour % Tips) + 1;
            yield return new Tov_SocketNotice { pid = (int)MessageType.OneLineNotice, data = new() { msg = call.Text($"chat_tip_{tip}") } };
        }
    }

    private static Random Dice(long minute, Chance use) =>
        new(BitConverter.ToInt32(System.Security.Cryptography.SHA256.HashData([.. BitConverter.GetBytes(minute), (byte)use])));

    private static Happening HappeningIn(long minute) => Dice(minute, Chance.Happening).NextDouble() switch
    {
        < TownChance => Happening.TownTalk,
        < TownChance + DrawChance => Happening.Draw,
        < TownChance + DrawChance + GuildChance => Happening.GuildTalk,
        _ => Happening.Nothing,
    };

    /// <summary>The key of the text that chance gives to a minute, or null if nobody talks then.</summary>
    private static string? TextOf(long minute)
    {
        return HappeningIn(minute) switch
        {
            Happening.TownTalk => $"chat_town_{Number(TownLines)}",
            Happening.GuildTalk => $"chat_guild_{Number(GuildLines)}",
            _ => null,
        };

        int Number(int texts) => Dice(minute, Chance.Text).Next(texts) + 1;
    }

    /// <summary>The key of what a resident says in a minute, or null if nobody talks, if the text doesn't fit the hour, or if it was said just before.</summary>
    private static string? Remark(long minute)
    {
        if (TextOf(minute) is not { } text || !Fits(text, new DateTime(minute * TimeSpan.TicksPerMinute).Hour))
        {
            return null;
        }

        // Whoever comes in hears the last minutes at once, so no text may come twice in them.
        bool wasSaid = Enumerable.Range(1, MinutesBack).Any(back => TextOf(minute - back) == text && Remark(minute - back) != null);
        return wasSaid ? null : text;
    }

    private static bool Fits(string text, int hour) => !Hours.TryGetValue(text, out (int From, int Until) hours) || (hour >= hours.From && hour < hours.Until);

    /// <summary>The lines of the guild's history and those of its fleet's fights and cards, the oldest first.</summary>
    private static IEnumerable<Tov_Socket_Recive> Logs(Guild guild, Call call)
    {
        foreach (Tov_NetGuildNoticeList.LogData line in guild.log)
        {
            var notice = new Tov_Chat_Guild_Notice();
            notice.SetChatMessage(line);
            yield return new Tov_SocketGuildNotice { pid = notice.pid, data = notice };
        }

        War? war = WarOffice.Update(call).wars.GetValueOrDefault(guild.key);
        foreach (Tov_NetGuildWarFieldInfo.LogData line in Enumerable.Reverse(war?.log ?? []))
        {
            // Of the war's log, the chat tells the victories, the defeats and the guild's cards.
            bool isNews = (LogKind)line.action_type is LogKind.battle_win or LogKind.battle_lose or LogKind.get_event_all;
            if (isNews && war!.ours.Find(line.act_user_key) != null)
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
