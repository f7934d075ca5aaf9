using Hollin.TovRPG;
using Stagecraft;
using Tests.Net;
using Xunit;

namespace Tests.App;

public sealed class GameManagerTests
{
    private const string ServerFault = "Something went wrong on the server.\nPlease try again in a moment.";

    [Fact]
    public void A_refused_login_is_checked_once_and_told_once()
    {
        using AnsweringServer server = RefusingServer();
        Tov_GameManager manager = Start(server.Stage);

        // The second check is dropped, since the first one has no answer yet.
        manager.CheckSection();
        manager.CheckSection();
        Assert.True(server.Stage.RunUntil(() => Popup() != null));
        Assert.Equal(["user/auth"], server.Paths);

        // A battle that was asked for at the same time is refused too, which opens no second message.
        manager.NetErrorMessage(Tov_NetErrorCode.SECTION_TIME_OVER);
        Assert.Single(Tov_MessageManager.Instance.popupFrame);
    }

    [Fact]
    public void A_refused_login_is_told_again_in_the_next_scene_until_the_player_has_closed_the_notice()
    {
        using AnsweringServer server = RefusingServer();
        Tov_GameManager manager = Start(server.Stage);
        manager.CheckSection();
        Assert.True(server.Stage.RunUntil(() => Popup() != null));
        manager.EnterDungeon();
        Assert.True(server.Stage.RunUntil(() => server.Stage.Scenes.Current == (int)Tov_GameManager.Scene.Week && Popup() != null));
        Assert.Equal("Your sign-in is no longer valid.\nPlease sign in again.", Popup()!.message);
        Tov_MessageManager.Instance.BackKey();

        // The raid is entered without a squad, so its battle complains that P_Player, the squad's group, is missing.
        Errors.Allow("P_Player");
        manager.SetRaidScene();
        server.Stage.RunSeconds(1);
        Assert.Null(Popup());
    }

    [Theory]
    [InlineData(Tov_NetErrorCode.CONNECTION_ERROR, "Can't reach the server.\nPlease try again in a moment.", true)]
    [InlineData(Tov_NetErrorCode.SECTION_TIME_OVER, "Your session has expired.\nPlease sign in again.", true)]
    [InlineData(Tov_NetErrorCode.EXIST_NOT_DATA, ServerFault, true)]
    [InlineData(Tov_NetErrorCode.NOT_POSSIBLE, "That can't be done right now.", false)]
    [InlineData(-123, ServerFault + "\n CODE: -123", false)]
    public void Failed_requests_are_told_by_their_code_and_some_end_the_login(int code, string text, bool leaves)
    {
        using Stage stage = NewStage();
        Tov_GameManager manager = Start(stage);
        manager.EnterDungeon();
        stage.RunSeconds(0.5f);
        manager.NetErrorMessage(code);
        Assert.Equal(text, Popup()!.message);

        // The end of the login also ends the chat.
        Tov_ChatSystem.Instance.connecting = true;
        Popup()!.btnOk!.Press();
        Assert.Null(Popup());
        Assert.Equal(!leaves, Tov_ChatSystem.Instance.connecting);
    }

    /// <summary>A battle whose report was refused has no other way out. Another request may have shown the same message just before.</summary>
    [Theory]
    [InlineData(Tov_NetErrorCode.NOT_POSSIBLE)]
    [InlineData(Tov_NetErrorCode.PVP_SEASON_END)]
    public void What_follows_a_failed_request_also_follows_when_the_back_key_closes_its_message(int code)
    {
        using Stage stage = NewStage();
        Tov_GameManager manager = Start(stage);
        manager.EnterDungeon();
        stage.RunSeconds(0.5f);
        int read = 0;
        manager.NetErrorMessage(code);
        manager.NetErrorMessage(code, () => read++);
        Tov_MessageManager.Instance.BackKey();
        Assert.Equal(1, read);
    }

    [Theory]
    [InlineData(-10, false)]
    [InlineData(10, true)]
    public void An_hour_away_ends_the_login(int secondsOverAnHour, bool ends)
    {
        using Stage stage = NewStage();
        Start(stage);

        // Game time stands still, as in a paused battle. The player leaves again without reading the message.
        stage.Clock.Scale = 0;
        for (int absence = 0; absence < 2; absence++)
        {
            stage.SetBackground(true);
            stage.Clock.Now += TimeSpan.FromHours(1) + TimeSpan.FromSeconds(secondsOverAnHour);
            stage.SetBackground(false);
        }

        string[] told = [.. Tov_MessageManager.Instance.PopupRoot.GetAllBelow<Tov_Popup_Message>().Select(static popup => popup.message)];
        Assert.Equal(ends ? ["You were away for more than an hour.\nPlease sign in again."] : [], told);
    }

    /// <summary>The game doesn't speak French. The settings keep such a language as the two letters of its code, and the texts are English.</summary>
    [Theory]
    [InlineData("ko", null, Tov_UserInfo.Korean, "확인")]
    [InlineData("ja", null, Tov_UserInfo.Japanese, "OK")]
    [InlineData("fr", null, ('f' << 8) | 'r', "OK")]
    [InlineData("ko", Tov_UserInfo.English, Tov_UserInfo.English, "OK")]
    public void The_language_is_the_players_choice_else_the_machines(string device, int? chosen, int language, string ok)
    {
        using Stage stage = NewStage();
        stage.Device.Language = device;
        if (chosen is { } choice)
        {
            stage.Preferences.Set(PreferenceKey.Language, choice);
        }

        Start(stage);
        Assert.Equal((language, language), (Tov_UserInfo.Instance.language, stage.Preferences.GetInt(PreferenceKey.Language)));
        Assert.Equal(ok, Tov_Language.STR_UI("Text_ok"));
    }

    [Theory]
    [InlineData(0, false, Label = "a new player")]
    [InlineData(7, true, Label = "a player who watches it again")]
    public void The_opening_forgets_an_account_that_is_gone_and_keeps_the_machines_settings(int userKey, bool keepsAccount)
    {
        using Stage stage = NewStage();
        Tov_GameManager manager = Start(stage);
        manager.User.userKey = userKey;
        stage.Preferences.Set(PreferenceKey.MusicVolume, 0.4f);
        stage.Preferences.Set(PreferenceKey.BackgroundSound, 1);
        stage.Preferences.Set(PreferenceKey.SignInOffered, 1);

        // The way in which the account signs in. It goes with an account that is gone.
        stage.Preferences.Set(PreferenceKey.Provider, (int)Tov_SNS.GUEST);
        manager.SetIntroScene();
        stage.RunSeconds(1);
        Preferences kept = stage.Preferences;
        Assert.Equal((0.4f, 1), (kept.GetFloat(PreferenceKey.MusicVolume), kept.GetInt(PreferenceKey.BackgroundSound)));
        Assert.Equal(1, kept.GetInt(PreferenceKey.SignInOffered));
        Assert.Equal(keepsAccount, kept.Has(PreferenceKey.Provider));
        Assert.True(kept.Has(PreferenceKey.Language));
    }

    /// <param name="frames">The frames that the lobby has had for loading when the player turns round.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(5)]
    public void Whoever_turns_round_on_the_way_to_the_lobby_never_sees_it(int frames)
    {
        using Stage stage = NewStage();
        Tov_GameManager manager = Start(stage);
        manager.SetMainScene(0);
        for (int i = 0; i < frames; i++)
        {
            stage.RunFrame();
        }

        manager.SetToTitle();
        stage.RunSeconds(2);
        Assert.Equal(((int)Tov_GameManager.Scene.Title, false), (stage.Scenes.Current, stage.FindNode("MenuUI") != null));
    }

    /// <summary>A server that finds no login valid and refuses every other request, with a game on an English device.</summary>
    private static AnsweringServer RefusingServer()
    {
        var server = new AnsweringServer(static (path, _) => (200, path switch
        {
            "user/auth" => """{"result":1,"data":{"auth_result":false,"type":1}}""",
            _ => """{"result":-9000,"data":{}}""",
        }), content: Playing.Content);
        server.Stage.Device.Language = "en";
        return server;
    }

    /// <summary>A stage on an English device.</summary>
    private static Stage NewStage()
    {
        var stage = new Stage(new StageSetup { Seed = 1, ContentFolder = Playing.Content });
        stage.Device.Language = "en";
        return stage;
    }

    /// <summary>Makes the game's manager, and lets it start.</summary>
    private static Tov_GameManager Start(Stage stage)
    {
        Tov_GameManager manager = Tov_GameManager.Instance;
        stage.RunFrame();
        return manager;
    }

    private static Tov_Popup_Message? Popup() => Stage.Current.Find<Tov_Popup_Message>();
}
