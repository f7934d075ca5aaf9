using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Connects the chat client with the chat panel and the lobby for one visit of the main scene, and reconnects when the line drops. Messages are
/// passed on in the next frame; of several of one kind only the last one is.
/// </summary>
public sealed class ChatLink : Component
{
    private const float ReconnectTime = 5;

    private Tov_Chat_Message? chatMessage;
    private Tov_Chat_Guild_Notice? guildNotice;
    private Tov_Chat_War_Notice? warNotice;

    /// <summary>The client is connected, or was in the last frame.</summary>
    private bool connectServer;

    private bool isReconnecting;

    /// <summary>The chat panel, once <see cref="Open"/> has made it.</summary>
    public IChatPanel? Panel { get; private set; }

    private static Tov_ChatSystem Chat => Tov_ChatSystem.Instance;

    private static IChatTicker? ChatTicker => Tov_MainUI.InstanceOrNone?.curMenu as IChatTicker;

    /// <summary>Makes the panel and starts listening.</summary>
    public void Open()
    {
        if (Tov_AssetLoader.Instance.Find<Node>("menuui", "ChatPanel") is { } panel)
        {
            Panel = Stage.Copy(panel).GetBelow<IChatPanel>(inactiveToo: true);
        }

        if (!Chat.serverEnable)
        {
            return;
        }

        if (Chat.isConnected)
        {
            ListenToChat();
            connectServer = true;
        }
        else
        {
            Reconnect();
        }
    }

    /// <summary>Asks for the chat server's address and connects. If the game server refuses, the chat stays off until the next visit.</summary>
    public void GetChatServer() => this.Ask(new Tov_NetGetChatServer(), busy: false, quiet: true, show: answer =>
    {
        isReconnecting = false;
        Chat.ip = answer.ip;
        Chat.port = answer.port;
        Chat.ConnectToServer();
        connectServer = true;
    });

    /// <summary>Tells the lobby of an announcement, or of a hero that somebody drew.</summary>
    public static void Announce(Tov_Chat_Message message)
    {
        if (message.pid != (int)Tov_ChatSystem.MessageType.Gotcha)
        {
            ChatTicker?.ReciveNoticeMessage(Text.Escape(message.msg));
        }
        else if (Tov_Data.Instance.GetHeroParam(message.tid) is { } hero)
        {
            ChatTicker?.ReciveNoticeMessage(Tov_Language.STR(
                "value_chat_get_hero", Text.Escape(message.name), $"{Tov_Language.STR("value_worth_4")} {Tov_Language.STR_Data(hero.name)}"));
        }
    }

    protected override void OnUpdate() => PassChatOn();

    private void Reconnect()
    {
        if (!isReconnecting)
        {
            isReconnecting = true;
            After(ReconnectTime, () =>
            {
                ListenToChat();
                GetChatServer();
            });
        }
    }

    private void ListenToChat()
    {
        Chat.actionConnect = () => Greet(Tov_Language.STR("ToastMessage_32", $"{Chat.channel}"));
        Chat.recieveAction = message => chatMessage = message;
        Chat.recieveGuildAction = notice => guildNotice = notice;
        Chat.recieveWarAction = notice => warNotice = notice;
        Chat.recieveNoticeAction = notice => Panel?.SetNotice(notice);
        Chat.recieveBlockAction = seconds => Panel?.RecieveBlockMessage(seconds);
    }

    private void Greet(string text)
    {
        Popups.Toast(text);
        Panel?.SetNotice(text);
    }

    private void PassChatOn()
    {
        if (!connectServer)
        {
            return;
        }

        if (Chat is { isConnected: false, connecting: false })
        {
            connectServer = false;
            Reconnect();
            return;
        }

        if (Take(ref chatMessage) is { } message)
        {
            PassOn(message);
        }

        if (Take(ref guildNotice) is { pid: (int)Tov_ChatSystem.MessageType.GuildNotice } guild)
        {
            Panel?.RecieveChatMessage(guild);
        }

        if (Take(ref warNotice) is { pid: (int)Tov_ChatSystem.MessageType.GuildWarNotice } war)
        {
            Panel?.RecieveChatMessage(war);
        }
    }

    private void PassOn(Tov_Chat_Message message)
    {
        if (message.pid == (int)Tov_ChatSystem.MessageType.Gotcha)
        {
            Announce(message);
            return;
        }

        Panel?.RecieveChatMessage(message);
        if (message.pid == (int)Tov_ChatSystem.MessageType.NormalChat)
        {
            ChatTicker?.ReciveChatMessage(message.name, message.msg);
        }
    }

    private static T? Take<T>(ref T? waiting)
        where T : class => Interlocked.Exchange(ref waiting, null);
}
