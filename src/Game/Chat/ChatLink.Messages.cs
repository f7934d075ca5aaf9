using Stagecraft;

namespace Hollin.TovRPG;

// What happens with the lines and the news that the chat client has read.
public sealed partial class ChatLink
{
    /// <summary>Runs after the panel has taken a line or a piece of news.</summary>
    public Action? Received { get; set; }

    private static Tov_LobbyUI? Lobby => Tov_MainUI.InstanceOrNone?.curMenu as Tov_LobbyUI;

    /// <summary>Tells the lobby of an announcement, or of a hero that somebody drew.</summary>
    public static void Announce(Tov_Chat_Message message)
    {
        if (message.pid != (int)Tov_ChatSystem.MessageType.Gotcha)
        {
            Lobby?.ReciveNoticeMessage(Text.Escape(message.msg));
        }
        else if (Tov_Data.Instance.GetHeroParam(message.tid) is { } hero)
        {
            // Only heroes of the ranks S and S+ are announced. The line calls both of them S-rank.
            string drawn = $"{Tov_Language.STR("value_worth_4")} {Tov_Language.STR_Data(hero.name)}";
            Lobby?.ReciveNoticeMessage(Tov_Language.STR("value_chat_get_hero", Text.Escape(message.name), drawn));
        }
    }

    private void Listen()
    {
        Chat.actionConnect = ReceiveChattingConnect;
        Chat.recieveAction = ReceiveChattingMessage;
        Chat.recieveGuildAction = CheckGuildRecievMessage;
        Chat.recieveWarAction = CheckWarRecievMessage;
        Chat.recieveNoticeAction = ReceiveNoticeMessage;
        Chat.recieveBlockAction = Panel.TakeRefusal;
    }

    private void ReceiveChattingConnect()
    {
        string text = Tov_Language.STR(MessageKey.JoinedChannel, $"{Chat.channel}");
        Popups.Toast(text);
        Panel.SetNotice(text);
    }

    private void ReceiveNoticeMessage(string message) => Panel.SetNotice(Text.Escape(message));

    private void ReceiveChattingMessage(Tov_Chat_Message message)
    {
        if (message.pid == (int)Tov_ChatSystem.MessageType.Gotcha)
        {
            Announce(message);
            return;
        }

        Panel.RecieveChatMessage(message);
        ReceiveChatMessageToLobby(message);
        Received?.Invoke();
    }

    /// <summary>Passes a piece of the guild's news on to the panel. The next method does the same with the war's news.</summary>
    private void CheckGuildRecievMessage(Tov_Chat_Guild_Notice notice)
    {
        Panel.RecieveChatMessage(notice);
        Received?.Invoke();
    }

    private void CheckWarRecievMessage(Tov_Chat_War_Notice notice)
    {
        Panel.RecieveChatMessage(notice);
        Received?.Invoke();
    }

    private static void ReceiveChatMessageToLobby(Tov_Chat_Message message)
    {
        if (message.pid == (int)Tov_ChatSystem.MessageType.NormalChat)
        {
            Lobby?.ReciveChatMessage(message.name, message.msg);
        }
    }

    /// <summary>
    /// While there is no panel, as during a battle, the chat client itself keeps what is said, and the next panel shows it. The guild's news isn't kept,
    /// since the next panel loads the guild's history.
    /// </summary>
    protected override void OnDestroyed()
    {
        if (Tov_ChatSystem.InstanceOrNone is { serverEnable: true } chat)
        {
            chat.actionConnect = null;
            chat.recieveGuildAction = null;
            chat.recieveNoticeAction = null;
            chat.recieveBlockAction = null;
            chat.recieveWarAction = notice => chat.SetMessageList(ChatTexts.Of(notice));
            chat.recieveAction = message =>
            {
                // Drawn heroes are news for an open lobby only.
                if (message.pid != (int)Tov_ChatSystem.MessageType.Gotcha)
                {
                    chat.SetMessageList(message);
                }
            };
        }
    }
}
