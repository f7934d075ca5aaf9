using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>
/// Tries the chat: it connects to the chat's server and shows whether the line stands. A click whispers, which has no effect, because the chat has no whispers.
/// </summary>
public sealed class TestCode : Component
{
    private const int Whisper = 2;

    public Text state;

    private static Tov_ChatSystem Chat => Tov_ChatSystem.Instance;

    protected override void OnStarted() => this.Ask(new Tov_NetGetChatServer(), busy: false, quiet: true, show: static server =>
    {
        Chat.ip = server.ip;
        Chat.port = server.port;
        Chat.ConnectToServer();
    });

    protected override void OnUpdate()
    {
        state.Value = Chat.isConnected ? $"Connected to {Chat.ip}:{Chat.port}, channel {Chat.channel}" : "Not connected";
        if (Stage.Input.WentUp)
        {
            Chat.Send(Whisper, Tov_Language.STR_UI("Text_dev_whisper"), to: 0);
        }
    }
}
