using Hollin.TovRPG;
using Xunit;

namespace Tests.App;

/// <summary>Starts of the program on a Korean device: a new player's first one, with all downloads, and later ones.</summary>
public sealed class StartTests
{
    private const string Download = "내려받기", Quit = "끝내기", StartAsGuest = "게스트로 시작", PressAnywhere = "아무 곳이나", NoConnection = "연결하지 못했어요";

    [Fact]
    public async Task A_new_player_gets_in_and_comes_back_without_a_question()
    {
        await using var game = new GameRun(downloads: true);
        Register(game);
        Assert.Equal((Tov_GameManager.Scene.Main, "별담이"), (game.Scene, Tov_UserInfo.Instance.nickName));

        // Here the program was ended while it unpacked the files. They aren't fetched again, so the title counts none.
        int key = Tov_UserInfo.Instance.userKey;
        File.WriteAllText(Path.Combine(Tov_GameManager.Instance.PatchManager.PatchFilePath, "unfinished"), "");
        game.Restart();
        Assert.True(game.Stage.RunUntil(() => game.Stage.Find<Tov_TitleUI>() is { patchGameUI.Node.IsActive: true }));
        Assert.Equal("", game.Stage.Find<Tov_TitleUI>()!.patchGameUI.downloadUI.fileProgress!.Value);
        game.Play($"""
            wait "{PressAnywhere}"
            tap "{PressAnywhere}"
            wait MenuUI
            """);
        Assert.Equal((Tov_GameManager.Scene.Main, key), (game.Scene, Tov_UserInfo.Instance.userKey));
    }

    [Fact]
    public async Task A_repair_of_the_content_goes_on_wherever_the_player_goes()
    {
        await using var game = new GameRun(downloads: true);
        Register(game);
        RepairWhilePlaying(game);
        RepairWithInterruption(game);
        GoToTitleDuringRepair(game);
    }

    [Fact]
    public async Task A_lost_server_leaves_a_way_on()
    {
        Errors.Expect("Error while Downloading Data");
        await using var game = new GameRun(downloads: true);
        game.StartServer();
        game.EndServer();
        game.Restart();
        game.Play($"""
            wait notice
            expect notice {NoConnection}
            """);

        // Whether the player has agreed to the terms stands in the save, so the question waits for the server.
        game.StartServer();
        game.Play($"""
            tap notice/close
            wait agree
            tap agree
            wait "{Download}"
            # Whoever doesn't quit after all gets the offer again.
            tap "{Quit}"
            wait notice
            sleep 0.5
            key back
            wait "{Download}"
            """);
        game.EndServer();
        game.Play($"""
            tap "{Download}"
            wait notice
            expect notice {NoConnection}
            """);
        game.StartServer();
        game.Play($"""
            tap notice/close
            wait "{Download}"
            tap "{Download}"
            wait "{StartAsGuest}" 60
            """);
        game.EndServer();
        game.Play($"""
            tap "{StartAsGuest}"
            wait notice
            expect notice {NoConnection}
            """);
        game.StartServer();
        game.Play($"""
            tap notice/close
            tap "{StartAsGuest}"
            wait skip
            """);
        Assert.Equal(Tov_GameManager.Scene.Intro, game.Scene);
    }

    [Fact]
    public async Task During_maintenance_the_title_leads_to_the_forum_or_back_to_the_login()
    {
        await using GameRun game = GameRun.Join();
        game.Restart();
        game.Play($"wait \"{PressAnywhere}\"");

        // A server that is closed for maintenance answers the login like this.
        var title = (Tov_SceneTitle)kSceneManager.Instance.CurrentScene!;
        var closed = new Tov_NetUserCheck.ResultInfo { server_status = -1 };
        List<string> opened = [];
        game.Stage.Device.AddressOpened += opened.Add;

        const string Forum = "https://forum.tov.example/", NewsOnForum = "게시판으로", TryLater = "나중에";
        Tov_GameManager.Instance.cafeURL = Forum;
        title.EndLogIn(closed);
        game.Play($"""
            expect notice {NewsOnForum}
            tap notice/close
            # The notice stays, for whoever comes back from the forum.
            wait notice
            """);

        // Without a forum the notice closes and leads to the login.
        Tov_GameManager.Instance.cafeURL = "";
        title.EndLogIn(closed);
        game.Play($"""
            expect notice {TryLater}
            tap notice/close
            wait guest
            gone notice
            """);
        Assert.Equal([Forum], opened);
    }

    [Fact]
    public async Task Whoever_signs_in_anew_begins_without_the_key_and_the_marks_of_the_account_before()
    {
        await using GameRun game = GameRun.Join();
        game.Restart();
        game.Play($"wait \"{PressAnywhere}\"");
        Tov_UserInfo.Instance.userKey = 1;
        game.Stage.Preferences.Set(PreferenceKey.GuildHubSeen, 1);
        ((Tov_SceneTitle)kSceneManager.Instance.CurrentScene!).EndLogIn(new());
        game.Play("""
            # The save still has the other account, so the game asks first.
            tap notice/ok
            wait skip 30
            """);
        Assert.Equal((0, false), (Tov_UserInfo.Instance.userKey, game.Stage.Preferences.Has(PreferenceKey.GuildHubSeen)));
    }

    /// <summary>A new player's way into the lobby, with the download.</summary>
    private static void Register(GameRun game)
    {
        game.StartServer();
        game.Restart();
        game.Play($"""
            wait agree
            tap agree
            wait "{Download}"
            tap "{Download}"
            wait "{StartAsGuest}" 60
            key space
            wait skip
            tap skip
            tap skip
            wait inputName
            """);
        TypeNameInTwoTries(game);
    }

    /// <summary>A name needs three letters. The input keeps what was typed and stays ready, so the second try only adds the third letter.</summary>
    private static void TypeNameInTwoTries(GameRun game)
    {
        const string FromThreeLetters = "세 글자부터";
        game.Play($"""
            type 별담
            tap ok
            expect Popup_Message {FromThreeLetters}
            tap Popup_Message/ok
            gone Popup_Message
            type 이
            tap ok
            wait MenuUI
            sleep 0.1
            """);
    }

    /// <summary>The back key leaves the repair running, and the player learns when it is done.</summary>
    private static void RepairWhilePlaying(GameRun game)
    {
        const string FilesHaveCome = "파일을 모두 내려받았어요.";
        BeginRepair(game);
        BringFilesThreeTimes();
        Assert.True(Tov_MessageManager.Instance.BackKey());
        game.Play($"wait \"{FilesHaveCome}\" 30");
    }

    /// <summary>A second repair joins the one that the back key has left running.</summary>
    private static void RepairWithInterruption(GameRun game)
    {
        const string DownloadGoesOn = "다운로드는 계속돼요.", AllDownloaded = "모두 내려받았어요";
        Tov_PatchManager patch = Tov_GameManager.Instance.PatchManager;
        BeginRepair(game);
        BringFilesThreeTimes();
        Assert.True(game.Stage.RunUntil(() => patch is { patchStart: true, progressCount: > 1 }));
        Assert.True(Tov_MessageManager.Instance.BackKey());

        // The second popup knows at once how many files have come before, and shows it.
        Tov_Popup_DataRecovery second = Popups.Open<Tov_Popup_DataRecovery>()!;
        Assert.Equal(patch.progressCount - 1, second.fileIndex);
        Assert.EndsWith("%", second.info.Value);
        game.Play($"""
            wait "{DownloadGoesOn}"
            wait "{AllDownloaded}" 30
            wait Popup_DataRecovery/close
            """);
    }

    /// <summary>The title shows the rest of a repair that was begun before, and then checks the content as always.</summary>
    private static void GoToTitleDuringRepair(GameRun game)
    {
        BeginRepair(game);
        BringFilesThreeTimes();
        Tov_GameManager.Instance.SetTitleScene();
        Assert.True(game.Stage.RunUntil(() => game.Stage.Find<Tov_TitleUI>() is { patchGameUI.Node.IsActive: true }));
        game.Play($"""
            wait "{PressAnywhere}" 60
            tap "{PressAnywhere}"
            wait MenuUI
            """);
    }

    /// <summary>Makes the repair that has just begun longer, so that something else can happen during it.</summary>
    private static void BringFilesThreeTimes()
    {
        List<DownloadFile> files = Tov_GameManager.Instance.PatchManager.downloadFiles;
        files.AddRange([.. files, .. files]);
    }

    private static void BeginRepair(GameRun game)
    {
        Popups.Open<Tov_Popup_DataRecovery>();
        game.Play("tap Popup_DataRecovery/ok");
    }
}
