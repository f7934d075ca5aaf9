using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Where the chat shows.</summary>
public interface IChatPanel
{
    void OpenChatPanel(int tab);

    void RecieveChatMessage(Tov_Chat_Message message);

    void RecieveChatMessage(Tov_Chat_Guild_Notice notice);

    void RecieveChatMessage(Tov_Chat_War_Notice notice);

    void RecieveBlockMessage(int seconds);

    /// <summary>Writes the line above both channels.</summary>
    void SetNotice(string text);
}

/// <summary>The menu that shows the latest of the chat, while it shows itself.</summary>
public interface IChatTicker
{
    void ReciveNoticeMessage(string msg);

    void ReciveChatMessage(string name, string msg);
}

// Brings chat client, chat panel and lobby together. The client's messages wait here for the next frame; of several of one kind the last one counts.
public sealed partial class Tov_MainUI
{
    private const float ReconnectTime = 5;

    private Tov_Chat_Message? chatMessage;
    private Tov_Chat_Guild_Notice? guildNotice;
    private Tov_Chat_War_Notice? warNotice;

    /// <summary>The client is connected, or was in the last frame.</summary>
    private bool connectServer;

    private bool isReconnecting;

    [State]
    public IChatPanel? chatPanelUi;

    public IChatPanel? ChatPanelUI => chatPanelUi;

    private static Tov_ChatSystem Chat => Tov_ChatSystem.Instance;

    private IChatTicker? ChatTicker => menus.GetValueOrDefault(Tov_MenuType.Lobby) is { Node.IsActive: true } lobby ? lobby as IChatTicker : null;

    public void OnChatPanel()
    {
        if (chatPanelUi != null)
        {
            chatPanelUi.OpenChatPanel(0);
        }
        else
        {
            ShowNotOpen();
        }
    }

    public void GetChatServer()
    {
        var request = new Tov_NetGetChatServer();
        request.ResultEvent(success =>
        {
            isReconnecting = false;

            // Refused, the chat stays off until the next visit.
            if (success && !IsDestroyed)
            {
                Chat.ip = request.resultInfo.ip;
                Chat.port = request.resultInfo.port;
                Chat.ConnectToServer();
                connectServer = true;
            }
        });
        request.Request(Player.userKey);
    }

    /// <summary>Tells the lobby of an announcement, or of a hero that somebody drew.</summary>
    public void ReceiveNoticeMessage(Tov_Chat_Message message)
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

    private void OpenChat()
    {
        if (Tov_AssetLoader.Instance.GetObjectFromFile("menuui", "ChatPanel") is { } panel)
        {
            chatPanelUi = Stage.Copy(panel).GetBelow<IChatPanel>(inactiveToo: true);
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
        Chat.recieveNoticeAction = notice => chatPanelUi?.SetNotice(notice);
        Chat.recieveBlockAction = seconds => chatPanelUi?.RecieveBlockMessage(seconds);
    }

    private void Greet(string text)
    {
        Tov_MessageManager.Instance.ShowToast(text, 0);
        chatPanelUi?.SetNotice(text);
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
            chatPanelUi?.RecieveChatMessage(guild);
        }

        if (Take(ref warNotice) is { pid: (int)Tov_ChatSystem.MessageType.GuildWarNotice } war)
        {
            chatPanelUi?.RecieveChatMessage(war);
        }
    }

    private void PassOn(Tov_Chat_Message message)
    {
        if (message.pid == (int)Tov_ChatSystem.MessageType.Gotcha)
        {
            ReceiveNoticeMessage(message);
            return;
        }

        chatPanelUi?.RecieveChatMessage(message);
        if (message.pid == (int)Tov_ChatSystem.MessageType.NormalChat)
        {
            ChatTicker?.ReciveChatMessage(message.name, message.msg);
        }
    }

    private static T? Take<T>(ref T? waiting)
        where T : class => Interlocked.Exchange(ref waiting, null);
}
