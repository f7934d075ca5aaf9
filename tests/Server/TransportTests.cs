/*
 * Tests what lies around the game's rules: sockets and credentials, the database file with its
 * good copy, and the packages for download. Some tests start a LocalServer and reach it over the
 * network, others use a TestServer without one, and the last ones ask a ContentShelf directly.
 * They share a temporary folder per test, which stands for the server's data or its content, and
 * which outlives the servers in it so that a later one can find what an earlier one stored.
 */
using System.IO.Compression;
using System.Net.Sockets;
using System.Text.Json.Nodes;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Playtest;
using Stagecraft;
using Xunit;

namespace Tests.Server;

/// <summary>The server as a client reaches it: over its ports, with the save behind it and the packages that it hands out.</summary>
public sealed class TransportTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    /// <summary>
    /// The servers of a test are disposed when its method ends, before this runs, so they no longer
    /// hold files in the folder.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task A_player_finds_the_account_again_and_a_damaged_database_is_set_aside()
    {
        Errors.Expect("server.db is damaged");
        int first = await LogIn("Cinder");
        Assert.InRange(first, 1, int.MaxValue);
        // Each LogIn starts a server of its own and ends it, so the same key can only come from
        // the stored database.
        Assert.Equal(first, await LogIn("Cinder"));

        // Without the good copy only a new account is left.
        File.WriteAllText(Path.Combine(folder, "server.db"), new string('x', 100));
        File.Delete(Path.Combine(folder, "server.db.good"));
        // LogIn also checks the nickname. With the old account still there the client would be
        // Cinder, so Sorrel proves that a new one was made.
        Assert.InRange(await LogIn("Sorrel"), 1, int.MaxValue);
        // The unreadable file is kept under another name and not overwritten.
        Assert.Single(Directory.GetFiles(folder, "server.db.damaged-*"));
    }

    [Fact]
    public void A_damaged_database_never_replaces_its_good_copy()
    {
        Errors.Expect("server.db is damaged");
        int player, gold;
        using (var server = new TestServer(folder))
        {
            player = server.Join("7", "Cinder");
            server.Touch(player, static (Bag bag, Call _) => bag.Add(Tov_Property.GoldCoin, 500));
            // The amount is noted while all is well. The end of this block disposes the server,
            // and only then is its database opened from outside.
            gold = server.Load(player).User!.money_count;
        }

        // Here a record can't be read any more when the copy is renewed.
        using (var save = new SaveFile(folder, tell: null))
        using (Database database = save.Open())
        {
            // The file stays a valid database, and only the text of one record is broken JSON. A
            // check of the file alone wouldn't notice it.
            database.Do("UPDATE part SET text = '{' WHERE owner = $0 AND name = 'items'", player);
            save.RenewCopy(database);
        }

        using var next = new TestServer(folder);
        // The gold is right only if RenewCopy left the old copy alone and the new server went back
        // to it.
        Assert.Equal(gold, next.Load(player).User!.money_count);
    }

    [Fact]
    public void A_run_that_fails_to_begin_leaves_neither_folder_nor_ports_behind()
    {
        string data = "";
        int[] ports = [];

        // No run throws this exception by itself.
        Assert.Throws<TimeZoneNotFoundException>(() => GameRun.Grown(days: 0, prepare: call =>
        {
            data = Stage.Current.Setup.DataFolder!;
            ports = [new Uri(call.Server.ServerAddress).Port, call.Server.Chat!.Port];
            throw new TimeZoneNotFoundException();
        }));
        Assert.False(Directory.Exists(data));
        // A SocketException means that nobody listens on the port any more. If a connection
        // succeeds, Dispose closes it and the assertion fails.
        Assert.All(ports, static port => Assert.Throws<SocketException>(() => new TcpClient("127.0.0.1", port).Dispose()));
    }

    /// <summary>
    /// Text that isn't JSON, or has the wrong shape or type, gets NOT_COLLECT_CONNECT. A readable
    /// request of an unknown player gets EXIST_NOT_USER, even if its data is null, and an unknown
    /// endpoint gets SERVER_ERROR.
    /// </summary>
    [Theory]
    [InlineData("user/game", "{", Tov_NetErrorCode.NOT_COLLECT_CONNECT)]
    [InlineData("user/game", "[]", Tov_NetErrorCode.NOT_COLLECT_CONNECT)]
    [InlineData("user/connect", """{"user_key": 0, "data": {"zp_key": 5}}""", Tov_NetErrorCode.NOT_COLLECT_CONNECT)]
    [InlineData("user/game", """{"user_key": 5, "data": null}""", Tov_NetErrorCode.EXIST_NOT_USER)]
    [InlineData("user/nowhere", "{}", Tov_NetErrorCode.SERVER_ERROR)]
    public void A_request_that_makes_no_sense_gets_a_code_for_what_is_wrong(string endpoint, string text, int result)
    {
        using var server = new TestServer();
        // Send takes the raw text. Ask would write a well-formed request and never get to these
        // cases.
        Assert.Equal(result, server.Send(endpoint, text).result);
    }

    [Fact]
    public async Task A_client_without_the_games_credentials_is_refused()
    {
        await using LocalServer server = await LocalServer.Start(new ServerSetup());
        using var client = new HttpClient();
        CancellationToken end = TestContext.Current.CancellationToken;
        HttpResponseMessage answer = await client.PostAsync(new Uri(server.BaseAddress + "user/check"), new StringContent("{}"), end);
        // The refusal comes in the usual envelope, so the code is read from the body and not from
        // the HTTP status.
        Assert.Equal(Tov_NetErrorCode.NOT_COLLECT_CONNECT, (int)JsonNode.Parse(await answer.Content.ReadAsStringAsync(end))!["result"]!);
    }

    [Fact]
    public void While_another_program_holds_the_database_nothing_is_stored_and_nobody_is_logged_out()
    {
        Errors.Expect("database is locked");
        using var server = new TestServer(folder);
        int player = server.Join("7", "Cinder");
        var step = new Tov_NetTutorialSetting { data = { tutorial = 3 } };

        // A new server doesn't know the player yet, and has to read the account from the locked database.
        server.Restart();
        using (var other = Database.AsItIs(Path.Combine(folder, "server.db")))
        {
            // In SQLite this takes the write lock at once and not only at the first change. The
            // ROLLBACK lets go of it and leaves the data as it was.
            other.Do("BEGIN IMMEDIATE");
            // The code matters: EXIST_NOT_USER would tell the client that its account is gone,
            // though it just can't be read now.
            Assert.Equal(Tov_NetErrorCode.NOT_STORED, server.Ask(step, player).Result);
            other.Do("ROLLBACK");
        }

        // The same request succeeds as soon as the lock is gone, so the failed attempt left
        // nothing behind that stands in its way.
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(step, player).Result);
    }

    [Fact]
    public async Task Clients_can_fetch_the_packages_and_nothing_else()
    {
        // The content lies one level below the test's folder, so that "../secret" names a file
        // that really exists outside of it.
        string content = Directory.CreateDirectory(Path.Combine(folder, "content")).FullName;
        File.WriteAllText(Path.Combine(content, "menuui"), "a package");
        File.WriteAllText(Path.Combine(content, "settings.json"), "none");
        File.WriteAllText(Path.Combine(folder, "secret"), "none");
        var shelf = new ContentShelf(content);
        // The version of the content has at least three digits, so 7 becomes 007.
        string place = $"{ContentShelf.ClientVersion}-{shelf.Version:000}/Android/";

        JsonNode list = JsonNode.Parse(await Read($"{place}versionInfo"))!;
        // Two files lie in the folder, but the list has one entry: settings.json isn't offered.
        JsonNode file = Assert.Single(list["FileList"]![0]!["FileList"]!.AsArray())!;
        Assert.Equal("menuui.zip", (string)file["filename"]!);
        // float.Epsilon is the smallest number above 0, so even a package of a few bytes must not
        // be listed with size 0.
        Assert.InRange((float)file["size"]!, float.Epsilon, 1);
        using var archive = new ZipArchive(new MemoryStream(await Read($"{place}menuui.zip")));
        using var reader = new StreamReader(archive.GetEntry("menuui")!.Open());
        Assert.Equal("a package", await reader.ReadToEndAsync(TestContext.Current.CancellationToken));

        // A file's version is its checksum.
        Assert.Equal((int)file["version"]!, unchecked((int)archive.Entries[0].Crc32));

        // Another version of the content, a file outside of the folder, one that is no package, and nothing.
        string[] hidden = [$"{ContentShelf.ClientVersion}-000/Android/menuui.zip", $"{place}../secret", $"{place}settings.json.zip", ""];
        // Find answers a path that it doesn't serve with null and doesn't throw.
        Assert.All(hidden, path => Assert.Null(shelf.Find(path)));

        async Task<byte[]> Read(string path)
        {
            using var bytes = new MemoryStream();
            ContentFile found = shelf.Find(path)!;
            await found.CopyTo(bytes, TestContext.Current.CancellationToken);
            // The length that the file announces has to match the bytes that it really delivers.
            Assert.Equal(found.Length, bytes.Length);
            return bytes.ToArray();
        }
    }

    [Fact]
    public void The_contents_version_changes_with_a_package_and_not_with_its_date()
    {
        string package = Path.Combine(folder, "menuui");
        File.WriteAllText(package, "a package");
        int version = new ContentShelf(folder).Version;
        File.SetLastWriteTimeUtc(package, DateTime.UtcNow.AddDays(-1));
        // A new shelf reads the folder again. Only the date differs, so the version must stay.
        Assert.Equal(version, new ContentShelf(folder).Version);

        // This package has the same size as the one before.
        File.WriteAllText(package, "b package");
        // Both texts have 9 characters, so only a look at the bytes can tell them apart.
        Assert.NotEqual(version, new ContentShelf(folder).Version);
    }

    /// <summary>Starts a server and a client that asks as the title does; gives the key of the account that the client ends up with.</summary>
    private async Task<int> LogIn(string name)
    {
        await using LocalServer server = await LocalServer.Start(new ServerSetup { DataFolder = folder, ContentFolder = Playing.Content });
        // Declared after the server, the stage is disposed before it, so the client goes first.
        using var stage = new Stage(new StageSetup { IsScripted = true });
        stage.Create("Network").Add(new Tov_Network { netEnable = true, developmentURL = server.BaseAddress });
        Send(new Tov_NetVersionCheck { data = { client_version = ContentShelf.ClientVersion } });
        Send(new Tov_NetUserCheck(setinfo: true) { data = { zp_key = "7" } });
        // The check for the user leaves the key at 0 if the server knows no such account. Only
        // then does the client make one, so a second login with the same database skips this.
        if (Tov_UserInfo.Instance.userKey == 0)
        {
            Send(new Tov_UserConnect { data = { zp_key = "7", nickname = name } });
        }

        Assert.Equal(name, Tov_UserInfo.Instance.nickName);
        return Tov_UserInfo.Instance.userKey;

        void Send(Tov_NetProtocol request)
        {
            bool? outcome = null;
            // The handler is set before the request goes out. The outcome stays null until the
            // answer is there, which keeps "not yet" apart from "failed", and RunUntil runs the
            // stage until then.
            request.ResultEvent(success => outcome = success);
            request.Request(Tov_UserInfo.Instance.userKey);
            stage.RunUntil(() => outcome != null);
            Assert.True(outcome, $"{request.page}: {request.ResultCode}");
        }
    }
}
