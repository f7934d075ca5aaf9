using Stagecraft;
using WarNews = Hollin.TovRPG.Tov_GuildWarLog.ActionType;

namespace Hollin.TovRPG;

/// <summary>Puts the news of guild and war into words, as lines of the chat. It also shortens messages for places that show only a single line.</summary>
internal static class ChatTexts
{
    /// <summary>Tells a piece of the guild's news.</summary>
    /// <param name="notice">What happened.</param>
    /// <param name="isLive">It has just happened, rather than being read from the guild's history.</param>
    public static Tov_Chat_Message Of(Tov_Chat_Guild_Notice notice, bool isLive) => News(notice.pid, notice.Time(), (GuildNews)notice.type switch
    {
        // The text of a founding has room for one name: the guild's when it has just happened, and the founder's in the history.
        GuildNews.Founded when isLive => GuildText(notice.type, notice.param_name),
        GuildNews.Founded or GuildNews.Joined or GuildNews.Left or GuildNews.Buff => GuildText(notice.type, notice.act_user_name),
        GuildNews.NewMaster => GuildText(notice.type, notice.target_user_name),

        // The whole guild reads this, so it doesn't say that somebody was sent away.
        GuildNews.Removed => GuildText((int)GuildNews.Left, notice.target_user_name),
        GuildNews.Grade => Tov_Language.STR($"value_chat_guild_{notice.type}_{notice.next_grade}", notice.target_user_name),
        _ => GuildText(notice.type, ""),
    });

    /// <summary>Tells a piece of news of the guild war.</summary>
    public static Tov_Chat_Message Of(Tov_Chat_War_Notice notice) => News(notice.pid, notice.Time(), (WarNews)notice.type switch
    {
        WarNews.battle_win => Tov_Language.STR("value_chat_war_win", notice.act_name, notice.target_name),
        WarNews.battle_lose => Tov_Language.STR("value_chat_war_lose", notice.act_name, notice.target_name),
        WarNews.get_event_all => Tov_Language.STR("value_chat_war_event", notice.act_name, CardName(notice.target_tid)),
        _ => "",
    });

    /// <summary>Writes "[name] words" in one line. The end of a long line is left out: the chat's panel has the rest.</summary>
    /// <param name="line">The text that shows it.</param>
    /// <param name="message">What was said, and by whom.</param>
    /// <param name="nameColour">As in "#53c3f2"; without one the name looks like the words.</param>
    public static void ShowLine(Text line, Tov_Chat_Message message, string? nameColour = null)
    {
        string name = $"[{Text.Escape(message.name)}]", words = message.msg.ReplaceLineEndings(" ");
        string start = nameColour == null ? $"{name} " : $"<color={nameColour}>{name}</color> ";
        line.Value = start + Text.Escape(words);
        for (int length = words.Length - 1; line.Overflows && length > 0; length--)
        {
            // Signs such as emoji take two chars, which must not be parted.
            if (!char.IsHighSurrogate(words[length - 1]))
            {
                line.Value = start + Text.Escape(words[..length].TrimEnd()) + "…";
            }
        }
    }

    /// <param name="news">The number of the <see cref="GuildNews"/>.</param>
    /// <param name="name">Whom it is about. Not all news are about somebody.</param>
    private static string GuildText(int news, string name) => Tov_Language.STR_Optional($"value_chat_guild_{news}", name);

    private static string CardName(int card) => Tov_Language.STR_Data(Tov_Data.Instance.GetGuildWarEventData(card)?.name ?? "");

    private static Tov_Chat_Message News(int pid, DateTime time, string text) =>
        new() { pid = pid, time = time, msg = text, name = Tov_Language.STR("value_chat_notice") };
}
