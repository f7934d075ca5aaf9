using Hollin.TovRPG;
using Xunit;

namespace Tests.App;

/// <summary>The first start on a Korean device, with all downloads.</summary>
public sealed class StartTests
{
    private const string Download = "내려받기", StartAsGuest = "게스트로 시작", PressAnywhere = "아무 곳이나", NoConnection = "연결하지 못했어요";

    [Fact]
    public async Task A_new_player_gets_in_and_comes_back_without_a_question()
    {
        await using var game = new GameRun(downloads: true);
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

        // The input keeps what was typed and stays ready, so each try adds to it. A name needs three letters.
        const string FromThreeLetters = "세 글자부터", DownloadGoesOn = "다운로드는 계속돼요.", AllDownloaded = "모두 내려받았어요";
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
        Assert.Equal((Tov_GameManager.Scene.Main, "별담이"), (game.Scene, Tov_UserInfo.Instance.nickName));

        // The back key leaves the repair running, and a second one joins it.
        Popups.Open<Tov_Popup_DataRecovery>();
        game.Play("tap Popup_DataRecovery/ok");
        Assert.True(Tov_MessageManager.Instance.BackKey());
        game.Play($"gone Popup_DataRecovery\nwait \"{DownloadGoesOn}\"");
        Popups.Open<Tov_Popup_DataRecovery>();
        game.Play($"""
            tap Popup_DataRecovery/ok
            wait "{AllDownloaded}" 30
            wait Popup_DataRecovery/close
            """);

        // The title shows the rest of a repair that was begun before, and then checks the content as always. Each file comes three times, so that the
        // repair outlasts the way to the title.
        Popups.Open<Tov_Popup_DataRecovery>();
        game.Play("tap Popup_DataRecovery/ok");
        List<DownloadFile> files = Tov_GameManager.Instance.PatchManager.downloadFiles;
        files.AddRange([.. Enumerable.Repeat(files, 2).SelectMany(static list => list)]);
        Tov_GameManager.Instance.SetTitleScene();
        Assert.True(game.Stage.RunUntil(() => game.Stage.Find<Tov_TitleUI>() is { patchGameUI.Node.IsActive: true }));
        game.Play("""
            wait "아무 곳이나" 60
            tap "아무 곳이나"
            wait MenuUI
            """);

        int key = Tov_UserInfo.Instance.userKey;
        game.Restart();
        game.Play($"""
            wait "{PressAnywhere}"
            tap "{PressAnywhere}"
            wait MenuUI
            """);
        Assert.Equal((Tov_GameManager.Scene.Main, key), (game.Scene, Tov_UserInfo.Instance.userKey));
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
            wait agree
            tap agree
            expect notice {NoConnection}
            """);
        game.StartServer();
        game.Play($"""
            tap notice/close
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
        var title = (Tov_SceneTitle)kSceneManager.Instance.CurrentScene!;
        var closed = new Tov_NetUserCheck.ResultInfo { server_status = -1 };
        List<string> opened = [];
        game.Stage.Device.AddressOpened += opened.Add;

        const string Forum = "https://forum.tov.example/", NewsOnForum = "게시판으로", TryLater = "나중에";
        Tov_GameManager.Instance.cafeURL = Forum;
        title.EndLogIn(closed);
        game.Play($"expect notice {NewsOnForum}\ntap notice/close\nwait notice");

        Tov_GameManager.Instance.cafeURL = "";
        title.EndLogIn(closed);
        game.Play($"expect notice {TryLater}\ntap notice/close\nwait guest\ngone notice");
        Assert.Equal([Forum], opened);
    }
}
