/*
 * Tests the chat client of the game without the real chat server. The constructor hangs handlers
 * on the one Tov_ChatSystem, which write what they are told into a single list, so a test can
 * compare the kinds of messages and their order at once. Some tests feed bytes to ReadData or
 * messages to SetMessageList directly. Others call ConnectToServer against a local listener or an
 * address without a server, and run frames of the stage until the client's state changes.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Chat;

public sealed class ChatClientTests : IDisposable
{
    private readonly Stage stage = new(new StageSetup { Seed = 1 });
    private readonly List<string> heard = [];
    /// <summary>
    /// Initialisers run from top to bottom, so the stage already exists when the chat system is
    /// asked for.
    /// </summary>
    private readonly Tov_ChatSystem chat = Tov_ChatSystem.Instance;

    public ChatClientTests()
    {
        chat.actionConnect = () => heard.Add($"joined {chat.channel}");
        chat.recieveAction = message => heard.Add($"{message.pid} {message.name} {message.profile}: {message.msg}");
        chat.recieveNoticeAction = notice => heard.Add($"notice {notice}");
        chat.recieveBlockAction = seconds => heard.Add($"blocked {seconds}");
        chat.recieveGuildAction = notice => heard.Add($"guild {notice.pid} {notice.type}");
        chat.recieveWarAction = notice => heard.Add($"war {notice.pid} {notice.target_tid}");
    }

    public void Dispose() => stage.Dispose();

    [Fact]
    public void Lines_that_come_in_pieces_are_read_whole_and_nonsense_is_skipped()
    {
        // Five of these lines make no sense: a word, an unknown "pid", a line of the guild without data, an empty line, and an empty notice.
        byte[] lines = Encoding.UTF8.GetBytes("""
            {"pid":100,"result":1,"data":{"notice_msg":"","channel":3,"stop_chat":0}}
            {"pid":101,"result":1,"data":{"user_key":5,"profile":0,"name":"핀","msg":"안녕"}}
            nonsense
            {"pid":150,"result":1,"data":{}}
            {"pid":102,"result":1}

            {"pid":101,"result":-6668,"data":{"sec":60}}
            {"pid":201,"result":1,"data":{"pid":0,"type":501}}
            {"pid":202,"result":1,"data":{"msg":"Mending at ten"}}
            {"pid":202,"result":1,"data":{"msg":""}}
            {"pid":203,"result":1,"data":{"target_tid":7}}

            """.ReplaceLineEndings("\n"));
        // Pieces of 37 bytes don't end where lines do, so ReadData has to keep an unfinished line
        // for the next call. The first line takes 74 bytes with its line feed and fills two pieces
        // exactly, while the fifth piece holds the end of the second line, all of "nonsense" and
        // the start of the line after it. The empty line before the closing quotes gives the last
        // message its line feed.
        foreach (byte[] piece in lines.Chunk(37))
        {
            chat.ReadData(piece);
        }

        // A speaker without a portrait gets the default one.
        Assert.Equal(["joined 3", $"101 핀 {Tov_ChatSystem.DefaultProfile}: 안녕", "blocked 60", "guild 201 501", "notice Mending at ten", "war 203 7"], heard);
        Assert.Equal(60, chat.blockTime);
    }

    [Fact]
    public void The_client_logs_in_keeps_the_connection_alive_and_notices_its_end()
    {
        // Port 0 lets the system choose a free port, which is read back below for the client.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Tov_UserInfo.Instance.userKey = 42;
        Tov_UserInfo.Instance.authKey = "key";
        chat.ip = "127.0.0.1";
        chat.port = ((IPEndPoint)listener.LocalEndpoint).Port;
        chat.ConnectToServer();
        // The listener's queue takes the connection by itself, so the client can be connected
        // before AcceptTcpClient is called.
        Assert.True(stage.RunUntil(() => chat.isConnected));
        using TcpClient server = listener.AcceptTcpClient();
        // The timeout is in milliseconds. It turns a line that never comes into an exception,
        // where ReadLine would otherwise wait forever.
        server.ReceiveTimeout = OutsideWork.Patience * 1000;
        using var reader = new StreamReader(server.GetStream());
        Assert.Equal("""{"pid":100,"user_key":42,"auth_key":"key"}""", reader.ReadLine());

        // The tab decides the "pid" of the line: the guild's tab sends 102.
        chat.SendChatMessage("hi", Tov_ChatPanelUI.GuildTab);
        Assert.Equal("""{"pid":102,"user_key":42,"msg":"hi"}""", reader.ReadLine());

        // After three minutes the client says that it is still there.
        stage.RunSeconds(181);
        Assert.Equal("""{"pid":99,"user_key":42}""", reader.ReadLine());

        server.Close();
        // The end of the connection arrives in real time, so each check gives up a millisecond to
        // let it through.
        Assert.True(stage.RunUntil(() =>
        {
            Thread.Sleep(1);
            return !chat.isConnected;
        }));
    }

    [Theory]
    [InlineData("chat.tov.example", Label = "a name, where only numbers are understood")]
    [InlineData("127.0.0.1", Label = "a machine on which nobody listens")]
    public void A_server_that_isnt_there_leaves_the_client_free_to_try_again(string address)
    {
        chat.ip = address;
        chat.port = 1;
        chat.ConnectToServer();
        // The attempt is still open when ConnectToServer returns, and its failure shows only in
        // later frames.
        Assert.True(chat.connecting);
        Assert.True(stage.RunUntil(() => !chat.connecting));
        Assert.False(chat.isConnected);
    }

    [Fact]
    public void The_history_keeps_the_last_hundred()
    {
        for (int i = 0; i < 102; i++)
        {
            Tov_ChatSystem.MessageType kind = i % 2 == 0 ? Tov_ChatSystem.MessageType.NormalChat : Tov_ChatSystem.MessageType.GuildChat;
            chat.SetMessageList(new Tov_Chat_Message { pid = (int)kind, tid = i });
        }

        Assert.Equal((100, 2, 50), (chat.messagesList.Count, chat.messagesList[0].tid, chat.GuildMessages().Length));
    }

    [Fact]
    public void What_a_new_login_tells_again_is_left_out_even_if_the_history_has_dropped_it()
    {
        DateTime now = stage.Clock.Now;
        // The 120 lines are more than the history holds, so its first 20 are gone when the second
        // login tells them again. A check against the history alone would take those for new.
        // Their times differ by a minute each, from 200 to 81 minutes ago.
        string[] lines = [.. Enumerable.Range(0, 120).Select(i => Wire.WriteLine(new Tov_SocketChat
        {
            pid = (int)Tov_ChatSystem.MessageType.NormalChat,
            data = new() { user_key = 5, msg = $"{i}", time = Wire.WriteTime(now.AddMinutes(i - 200)) },
        }))];
        string login = """{"pid":100,"result":1,"data":{"channel":1}}""";
        // Added to the handler that fills the list of what was heard, so that the history fills up
        // and drops lines as well.
        chat.recieveAction += chat.SetMessageList;
        for (int logins = 0; logins < 2; logins++)
        {
            chat.ReadData(Encoding.UTF8.GetBytes(string.Concat([login, "\n", .. lines.Select(static line => line + "\n")])));
        }

        // Both logins report that the channel was joined, but the lines count once: 120 + 2 = 122.
        Assert.Equal(lines.Length + 2, heard.Count);
    }
}
