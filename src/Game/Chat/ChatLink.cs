using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Connects the chat client with a chat panel for as long as its scene lives, and reconnects when the line drops.</summary>
public sealed partial class ChatLink : Component
{
    /// <summary>The seconds before each attempt to connect, also before the first one.</summary>
    private const float ReconnectTime = 5;

    /// <summary>
    /// Whether an attempt begins as soon as there is no connection. It is off from then until the server has told the chat's address, or has failed to.
    /// </summary>
    private bool connectServer;

    /// <summary>The chat panel, once <see cref="Open"/> has made it.</summary>
    public Tov_ChatPanelUI Panel { get; private set; }

    private static Tov_ChatSystem Chat => Tov_ChatSystem.Instance;

    /// <summary>Makes the panel and starts listening.</summary>
    public void Open()
    {
        Panel = Tov_AssetLoader.Instance.InstantiateFromFile("menuui", "ChatPanel")!.GetBelow<Tov_ChatPanelUI>(inactiveToo: true)!;
        Chat.ForgetFormerGuild();
        if (Chat.serverEnable)
        {
            Listen();
            connectServer = true;
        }
    }

    protected override void OnUpdate()
    {
        if (connectServer && Chat is { isConnected: false, connecting: false })
        {
            connectServer = false;
            After(ReconnectTime, GetChatServer);
        }
    }

    /// <summary>Asks for the chat server's address and connects. Without an answer it tries again.</summary>
    public void GetChatServer() =>
        this.Ask(new Tov_NetGetChatServer(), busy: false, quiet: true, show: ResultGetChatServer, failed: _ => connectServer = true);

    private void ResultGetChatServer(Tov_NetGetChatServer.ResultInfo answer)
    {
        Chat.ip = answer.ip;
        Chat.port = answer.port;
        Chat.ConnectToServer();
        connectServer = true;
    }
}
