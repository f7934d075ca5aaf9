using System.Security.Cryptography;
using MessageType = Hollin.TovRPG.Tov_ChatSystem.MessageType;

namespace Hollin.TovRPG.Server;

/// <summary>
/// What the residents say in the chat, minute by minute: small talk in the town and in a guild, the news of a great draw, and a tip now and then. Chance
/// decides it from the minute alone, so that all players hear the same and nothing of it needs to be kept.
/// </summary>
internal static class TownTalk
{
    /// <summary>The minutes of earlier talk that players hear when they come in. No text comes twice in that time.</summary>
    public const int MinutesBack = 45;

    // How many texts content/texts has of each kind. A further one is heard only if it is counted here.
    private const int TownLines = 24, GuildLines = 12, Tips = 3;

    // The chance that something happens in a given minute.
    private const double TownChance = 0.15, GuildChance = 0.08, DrawChance = 0.05;

    /// <summary>The minute of each hour at which a tip comes.</summary>
    private const int TipMinute = 30;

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
    private enum Decision
    {
        Speaker,
        Happening,

        /// <summary>The text of a remark, or the hero of a great draw.</summary>
        Text,
    }

    /// <summary>What the residents say in a minute. Most minutes are silent.</summary>
    /// <param name="isNow">Whether it is the present minute. Great draws and tips aren't told afterwards.</param>
    /// <param name="guild">The guild of the player who hears it, or null.</param>
    public static IEnumerable<Tov_Socket_Recive> In(long minute, bool isNow, Guild? guild, Call call)
    {
        var time = new DateTime(minute * TimeSpan.TicksPerMinute);
        Happening happening = HappeningIn(minute);
        if (happening == Happening.TownTalk && Remark(minute) is { } townRemark && Speaker(Town.UpToDate(call).residents) is { } neighbour)
        {
            yield return ChatRoom.Line(MessageType.NormalChat, neighbour, call.Text(townRemark), time);
        }
        else if (happening == Happening.Draw && isNow && Speaker(Town.UpToDate(call).residents) is { } winner)
        {
            CollectionBookData.Param[] great =
                [.. call.Data.GetCollectionBookData(CollectionBookData.Heroes).Where(static hero => hero.worth >= HeroBook.SpecialWorth)];
            yield return ChatRoom.Line(MessageType.Gotcha, winner, "", time, great[Dice(minute, Decision.Text).Next(great.Length)].id);
        }
        else if (happening == Happening.GuildTalk && guild != null && Remark(minute) is { } remark)
        {
            // A member who is a real player says nothing here.
            IEnumerable<Resident> mates =
                guild.members.Where(member => member.joined <= time).Select(member => Town.UpToDate(call).Find(member.key)).OfType<Resident>();
            if (Speaker(mates) is { } mate)
            {
                yield return ChatRoom.Line(MessageType.GuildChat, mate, call.Text(remark), time);
            }
        }

        if (isNow && time.Minute == TipMinute)
        {
            int tip = (time.Hour % Tips) + 1;
            yield return new Tov_SocketNotice { pid = (int)MessageType.OneLineNotice, data = new() { msg = call.Text($"chat_tip_{tip}") } };
        }

        // Only somebody who was online in that minute can have said something. Each of them throws dice, and the highest number speaks. So it is usually
        // still the same one after others have come or gone.
        PublicProfile? Speaker(IEnumerable<Resident> residents)
        {
            int toss = Dice(minute, Decision.Speaker).Next();
            Resident? speaker = residents.Where(resident => resident.IsOnline(time)).MaxBy(resident => Resident.Dice(resident.seed, toss).Next());
            return speaker == null ? null : PublicProfile.Of(speaker, call);
        }
    }

    /// <summary>Random numbers that are the same whenever they are asked for.</summary>
    private static Random Dice(long minute, Decision use)
    {
        byte[] hash = SHA256.HashData([.. BitConverter.GetBytes(minute), (byte)use]);
        return new Random(BitConverter.ToInt32(hash));
    }

    private static Happening HappeningIn(long minute) => Dice(minute, Decision.Happening).NextDouble() switch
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

        int Number(int texts) => Dice(minute, Decision.Text).Next(texts) + 1;
    }

    /// <summary>
    /// The key of what a resident says in a minute, or null if nobody talks, if the text doesn't fit the hour, or if it was said just before.
    /// </summary>
    private static string? Remark(long minute)
    {
        if (TextOf(minute) is not { } text || !Fits(text, new DateTime(minute * TimeSpan.TicksPerMinute).Hour))
        {
            return null;
        }

        // Whoever comes in hears the last minutes at once, so no text may come twice in them. One that was left out itself hasn't been said.
        bool wasSaid = Enumerable.Range(1, MinutesBack).Any(back => TextOf(minute - back) == text && Remark(minute - back) != null);
        return wasSaid ? null : text;
    }

    private static bool Fits(string text, int hour) => !Hours.TryGetValue(text, out (int From, int Until) hours) || (hour >= hours.From && hour < hours.Until);
}
