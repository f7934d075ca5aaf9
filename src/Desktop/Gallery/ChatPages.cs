/*
 * Fills the chat with made-up lines and opens its panel on one of two tabs, for three gallery
 * pages. Open puts the lines into Tov_ChatSystem first and only then opens the panel of the main
 * UI. The guild page also marks the player as a guild member before that, and hands a war notice
 * to the open panel afterwards.
 */
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The chat's panel with sample lines.</summary>
internal sealed class ChatPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("chat") { Open = static () => Open(Tov_ChatPanelUI.AllTab), Seconds = 2 },
        new GamePage("chat-no-guild") { Open = static () => Open(Tov_ChatPanelUI.GuildTab), Seconds = 2 },
        new GamePage("chat-guild") { Open = OpenWithGuild, Seconds = 2 },
    ];

    private static void OpenWithGuild()
    {
        // Set before the panel opens. The page "chat-no-guild" opens the same tab but leaves this
        // flag alone.
        Tov_UserInfo.Instance.guildManager.isGuild = true;
        Open(Tov_ChatPanelUI.GuildTab);
        Tov_MainUI.Instance.ChatPanelUI.RecieveChatMessage(new Tov_Chat_War_Notice
        {
            pid = (int)Tov_ChatSystem.MessageType.GuildWarNotice,
            type = (int)Tov_GuildWarLog.ActionType.battle_win,
            act_name = "Marda",
            target_name = "Olvi",
            time = Wire.WriteTime(Stage.Current.Clock.Now),
        });
    }

    /// <summary>Opens a tab whose history has sample lines, every third of them the player's own.</summary>
    private static void Open(int tab)
    {
        // The times run from 150 minutes ago, at i = 0, up to now, at i = 6.
        const int Lines = 7, MinutesBetween = 25;
        Tov_ChatSystem.MessageType kind = tab == Tov_ChatPanelUI.AllTab ? Tov_ChatSystem.MessageType.NormalChat : Tov_ChatSystem.MessageType.GuildChat;
        string[] names = ["Marda", "Quinlen", "Tamsse", "Elgo"];
        for (int i = 0; i < Lines; i++)
        {
            // True for i = 2 and 5. The other lines pick their name by i, so Marda speaks at 0 and
            // 4, and Tamsse at 6.
            bool isOwn = i % 3 == 2;
            Tov_ChatSystem.Instance.SetMessageList(new Tov_Chat_Message
            {
                pid = (int)kind,
                user_key = isOwn ? Tov_UserInfo.Instance.userKey : -1,
                name = isOwn ? Tov_UserInfo.Instance.nickName : names[i % names.Length],
                profile = (i % 3) + 1,
                msg = Tov_Language.STR(tab == Tov_ChatPanelUI.AllTab ? $"chat_town_{i + 1}" : $"chat_guild_{i + 1}"),
                time = Stage.Current.Clock.Now.AddMinutes(MinutesBetween * (i - (Lines - 1))),
            });
        }

        Tov_MainUI.Instance.ChatPanelUI.OpenChatPanel(tab);
    }
}
