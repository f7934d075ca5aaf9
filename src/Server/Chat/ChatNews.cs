using LogKind = Hollin.TovRPG.Tov_GuildWarLog.ActionType;
using MessageType = Hollin.TovRPG.Tov_ChatSystem.MessageType;

namespace Hollin.TovRPG.Server;

/// <summary>
/// What one player hasn't heard yet: the residents' small talk and great draws, a tip now and then, and the new lines in the logs of guild and war.
/// Residents speak by the clock and never answer.
/// </summary>
internal sealed class ChatNews
{
    // How many texts there are of each kind.
    private const int TownLines = 24, GuildLines = 12, Tips = 3;

    // The chance that something happens in a given minute.
    private const double TownChance = 0.12, GuildChance = 0.06, DrawChance = 0.05;

    /// <summary>A player who comes in hears so many minutes of what was said before, and so many new lines of a log.</summary>
    private const int MinutesBack = 45, MostLogLines = 5;

    private long heardMinute;

    /// <summary>The guild whose logs were read last, and their lines.</summary>
    private (int Guild, HashSet<string> Lines) read = (0, []);

    public List<Tov_Socket_Recive> Collect(Call call)
    {
        Guild? guild = GuildHall.GuildOf(call);
        long now = call.Now.Ticks / TimeSpan.TicksPerMinute;
        List<Tov_Socket_Recive> news = [];
        for (long minute = Math.Max(heardMinute, now - MinutesBack) + 1; minute <= now; minute++)
        {
            news.AddRange(Talk(minute, isNow: minute == now, guild, call));
        }

        heardMinute = now;
        (string Key, Tov_Socket_Recive Line)[] logs = guild == null ? [] : [.. Logs(guild, call).Select(static line => (Wire.WriteLine(line), line))];
        if (guild?.key == read.Guild)
        {
            news.AddRange(logs.Where(entry => !read.Lines.Contains(entry.Key)).Select(static entry => entry.Line).TakeLast(MostLogLines));
        }

        read = (guild?.key ?? 0, [.. logs.Select(static entry => entry.Key)]);
        return news;
    }

    private static IEnumerable<Tov_Socket_Recive> Talk(long minute, bool isNow, Guild? guild, Call call)
    {
        var dice = new Random(BitConverter.ToInt32(System.Security.Cryptography.SHA256.HashData(BitConverter.GetBytes(minute))));
        var time = new DateTime(minute * TimeSpan.TicksPerMinute);
        List<Resident> town = Town.Of(call).residents;
        var speaker = PublicProfile.Of(town[dice.Next(town.Count)], call);
        double roll = dice.NextDouble();
        if (roll < TownChance)
        {
            yield return ChatRoom.Line(MessageType.NormalChat, speaker, call.Text($"chat_town_{dice.Next(TownLines) + 1}"), time);
        }
        else if ((roll -= TownChance) < DrawChance && isNow)
        {
            int[] great = [.. call.Data.GetCollectionBookData(CollectionBook.Heroes).Select(static hero => hero.id)
                .Where(id => HeroBook.WorthOf(new HeroCopy { hero = id }, call) >= HeroBook.SpecialWorth)];
            yield return ChatRoom.Line(MessageType.Gotcha, speaker, "", time, great[dice.Next(great.Length)]);
        }
        else if (roll - DrawChance is >= 0 and < GuildChance && guild?.members[dice.Next(guild.members.Count)] is { } mate && Town.Of(call).Find(mate.key) is { } resident)
        {
            yield return ChatRoom.Line(MessageType.GuildChat, PublicProfile.Of(resident, call), call.Text($"chat_guild_{dice.Next(GuildLines) + 1}"), time);
        }

        if (isNow && time.Minute == 30)
        {
            yield return new Tov_SocketNotice { pid = (int)MessageType.OneLineNotice, data = new() { msg = call.Text($"chat_tip_{(time.Hour % Tips) + 1}") } };
        }
    }

    /// <summary>The guild's history, and its fleet's fights and cards; the oldest first.</summary>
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
            // The chat numbers victories, defeats and the guild's cards as the war's log does.
            if ((LogKind)line.action_type is LogKind.battle_win or LogKind.battle_lose or LogKind.get_event_all && war!.ours.Find(line.act_user_key) != null)
            {
                yield return new Tov_SocketWarNotice
                {
                    pid = (int)MessageType.GuildWarNotice,
                    data = new() { type = line.action_type, act_name = line.act_user_name, target_name = line.target_user_name, target_tid = line.action_param, time = line.create_date },
                };
            }
        }
    }
}
