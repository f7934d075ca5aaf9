/*
 * Tests the options of the lobby and what is reached from them: switches, volume, version,
 * language, coupons, linked accounts, deletion of the account, the page of the chances and the
 * guide book. Most tests prepare the preferences, the player or the server's answers first, then
 * call Open, and act on the Tov_SetupUI it returns, either by taps or by calling its handlers
 * directly. Results are read from the stored preferences, the open popups, the busy sign and the
 * requests in lobby.Asked.
 */
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Lobby;

public sealed class OptionsTests
{
    /// <summary>The places of the languages in the list on the screen. The player's own language is stored by the number that the server knows.</summary>
    private const int English = 0, Korean = 1;

    /// <summary>How the settings store a switch.</summary>
    private const int Off = 0, On = 1;

    [Fact]
    public void The_device_shakes_as_a_sample_when_vibration_is_switched_on()
    {
        using var lobby = new LobbyStage();
        Preferences stored = lobby.Stage.Preferences;
        // Stored before the options open, so that the first tap switches off and the second one
        // on. Only the second may shake the device.
        stored.Set(PreferenceKey.Vibration, On);
        Open(lobby);
        int shaken = 0;
        lobby.Stage.Device.Vibrated += () => shaken++;
        lobby.Tap("vibration/switch");
        Assert.Equal((Off, 0), (stored.GetInt(PreferenceKey.Vibration), shaken));
        lobby.Tap("vibration/switch");
        Assert.Equal((On, 1), (stored.GetInt(PreferenceKey.Vibration), shaken));
    }

    [Fact]
    public void The_choice_for_the_night_outlasts_the_switch_for_all_notifications()
    {
        using var lobby = new LobbyStage();
        Preferences stored = lobby.Stage.Preferences;
        stored.Set(PreferenceKey.Push, On);
        stored.Set(PreferenceKey.NightPush, On);
        Open(lobby);
        lobby.Tap("push/switch");
        // Only the main switch was tapped. If it cleared the night's choice too, the player would
        // have to make that choice again after switching notifications back on.
        Assert.Equal((Off, On), (stored.GetInt(PreferenceKey.Push), stored.GetInt(PreferenceKey.NightPush)));
    }

    [Fact]
    public void The_slider_sets_the_music_and_has_another_handle_when_there_is_none()
    {
        using var lobby = new LobbyStage();
        Tov_SetupUI options = Open(lobby);
        // The handle's picture is kept from before the change, while there is still music, to be
        // compared with the one at volume 0.
        Sprite? audible = Handle();
        options.scrollbarBGM.Value = 0;
        options.OnMusicVolumChange();
        // The default asked for is 1, so a 0 can only come from a stored value, not from a missing
        // one.
        Assert.Equal((0f, 0f), (lobby.Stage.Preferences.GetFloat(PreferenceKey.MusicVolume, 1), Tov_SoundManager.Instance.musicVolume));
        Assert.NotEqual(audible, Handle());

        Sprite? Handle() => options.scrollbarBGM.Handle!.Get<Picture>()!.Sprite;
    }

    [Fact]
    public void An_old_version_is_offered_the_new_one()
    {
        using var lobby = new LobbyStage();
        Tov_GameManager.Instance.serverVersionCode = 1203;
        Tov_SetupUI options = Open(lobby);
        // 1203 is shown as 1.2.03: the last two digits stay together and keep their zero.
        Assert.Equal("Latest version 1.2.03", options.newVersion.Value);
        Assert.True(options.newVersionButton.IsActive);
    }

    /// <summary>
    /// With the same number on both sides the button is hidden, but the latest version is still
    /// written out.
    /// </summary>
    [Fact]
    public void An_up_to_date_game_is_offered_none()
    {
        using var lobby = new LobbyStage();
        Tov_GameManager.Instance.serverVersionCode = Tov_GameManager.Instance.versionCode;
        Tov_SetupUI options = Open(lobby);
        Assert.Equal("Latest version 1.0.0", options.newVersion.Value);
        Assert.False(options.newVersionButton.IsActive);
    }

    [Fact]
    public void A_new_language_is_stored_at_once_and_asks_for_a_restart_once()
    {
        using var lobby = new LobbyStage();
        Preferences stored = lobby.Stage.Preferences;
        // The game starts out in English, which decides below which choice needs a restart and
        // which one takes it back.
        stored.Set(PreferenceKey.Language, Tov_UserInfo.English);
        Tov_SetupUI options = Open(lobby);
        Assert.Equal(English, options.selectLanguage.Value);
        Assert.Empty(lobby.ReadPopups());

        // The list may report the same choice twice.
        Choose(options, Korean);
        options.OnSelectLanguge();
        // Choose has already reported Korean once, so the extra call is the second report. It must
        // not put another question on top of the first.
        Assert.Single(lobby.ReadPopups());
        Assert.Equal((Tov_UserInfo.Korean, Tov_UserInfo.Korean), (stored.GetInt(PreferenceKey.Language), lobby.Player.language));

        // The choice can be taken back without a restart.
        lobby.Back();
        // English is what the game still runs in. Going back to it is stored like any choice, but
        // leaves nothing to restart for.
        Choose(options, English);
        Assert.Empty(lobby.ReadPopups());
        Assert.Equal(Tov_UserInfo.English, stored.GetInt(PreferenceKey.Language));
    }

    /// <summary>
    /// Two things are open, the question on top of the options, and each press closes one. The menu
    /// beneath stays paused until the options themselves are gone.
    /// </summary>
    [Fact]
    public void The_back_key_closes_the_question_and_then_the_options()
    {
        using var lobby = new LobbyStage();
        Tov_SetupUI options = Open(lobby);
        Choose(options, Korean);
        Assert.True(lobby.UI.curMenu!.bPaused);
        lobby.Back();
        Assert.True(options.Node.IsActive);
        lobby.Back();
        Assert.False(options.Node.IsActive);
        Assert.False(lobby.UI.curMenu!.bPaused);
    }

    [Fact]
    public void The_texts_change_to_the_new_language_on_the_way_to_the_title()
    {
        using var lobby = new LobbyStage();
        Choose(Open(lobby), Korean);
        lobby.Back();
        // The choice is stored by now, but the texts on the screen stay English. Only SetToTitle
        // brings in the new language.
        Assert.Equal("English", Tov_Language.Instance!.languageName);
        Tov_GameManager.Instance.SetToTitle();
        Assert.Equal("Korean", Tov_Language.Instance.languageName);
    }

    [Fact]
    public void A_coupon_is_sent_once_and_another_one_a_second_after_the_answer()
    {
        const string CouponPage = "user/register/coupon";
        // Only the coupon's page refuses. Everything else the lobby asks for succeeds, so no other
        // message can get among the popups that are counted.
        using var lobby = new LobbyStage(answer: static (page, _) =>
            Envelope(page == CouponPage ? Tov_NetErrorCode.ALREADY_USE_COUPON : Tov_NetErrorCode.SUCCESS));
        Open(lobby).OnCoupon();
        Tov_Popup_EnterCoupon popup = lobby.TopPopup<Tov_Popup_EnterCoupon>();
        popup.couponInput.Value = " Curtain ";

        // Neither the second press before the answer nor the one right after it sends anything.
        popup.OnInpuCoupon();
        popup.OnInpuCoupon();

        // Nor does the back key close the window, in which the player reads the answer.
        lobby.Back();
        // The coupon's popup counts as well: the first message makes two open popups, the second
        // one three. The press on the back key before this must have closed none of them.
        WaitForMessage(1);
        Assert.StartsWith("You've already used this coupon.", lobby.ReadPopups()[^1]);
        popup.OnInpuCoupon();
        // Longer than the second in which presses are ignored. It also gives a request that was
        // wrongly sent the time to turn up in the count.
        lobby.Stage.RunSeconds(1.2f);
        Assert.Single(Coupons());

        // Now a press counts again. The code goes out as it was typed.
        popup.OnInpuCoupon();
        WaitForMessage(2);
        Assert.Equal(2, Coupons().Count());
        // The body is searched with the quotes around the code, so a trimmed code would not be
        // found.
        Assert.Contains("\" Curtain \"", Coupons().First());

        // Once the message is closed, the old code is marked, so that typing replaces it.
        lobby.Back();
        Assert.Equal(" Curtain ", popup.couponInput.Marked);

        // The messages pile up over the popup for the coupon.
        void WaitForMessage(int number) => Assert.True(lobby.Stage.RunUntil(() => lobby.ReadPopups().Length == 1 + number));

        // The list is filtered anew at each call, so it includes requests that came in since the
        // last one.
        IEnumerable<string> Coupons() => lobby.Asked.Where(static request => request.Path == CouponPage).Select(static request => request.Body);
    }

    /// <summary>
    /// Each row is one answer to the attempt to link, with the beginning of the message that the
    /// player must then read.
    /// </summary>
    [Theory]
    [InlineData(Tov_NetErrorCode.SUCCESS, "You're signed in with this account now.")]
    [InlineData(Tov_NetErrorCode.ALREADY_DELEGATE, "That account is linked to another player.")]
    [InlineData(-1, "The account couldn't be linked.")]
    [InlineData(Tov_NetErrorCode.NOT_STORED, "The game can't save")]
    public void A_guest_is_warned_before_another_login_leads_to_the_account(int result, string told)
    {
        Errors.Allow("Tov_NetAccountConnection Error");
        // Only the page that links accounts gives the row's result. A failure elsewhere would lead
        // to other messages.
        using var lobby = new LobbyStage(answer: (page, _) => Envelope(page == "user/account/interlock" ? result : Tov_NetErrorCode.SUCCESS));
        lobby.Player.snsType = Tov_SNS.GUEST;
        Tov_SetupUI options = Open(lobby);
        options.OnAcountMove((int)Tov_SNS.GOOGLE);
        // A guest first gets a warning, and until it is answered nothing is under way, as the
        // missing busy sign shows.
        Assert.Single(lobby.ReadPopups());
        Assert.False(lobby.UI.indicatorShow);

        // Only the guest's OK begins to sign in.
        options.OkAccountMove();
        Assert.True(lobby.UI.indicatorShow);
        // The pattern asks for exactly one popup, so the warning must have made way for the
        // result.
        Assert.True(lobby.Stage.RunUntil(() => lobby.ReadPopups() is [string text] && text.StartsWith(told, StringComparison.Ordinal)));
        Assert.False(lobby.UI.indicatorShow);
    }

    [Fact]
    public void A_login_that_has_led_to_the_account_before_needs_no_link()
    {
        // What is remembered belongs to an account and a login together. Google is known for
        // account 7, so account 8 on the same device is offered the link again.
        const int Account = 7, OtherAccount = 8;
        using var lobby = new LobbyStage();
        (lobby.Player.userKey, lobby.Player.snsType) = (Account, Tov_SNS.FACEBOOK);
        Assert.Equal("Link", GoogleButton());
        KnownLogins.Remember(lobby.Stage.Preferences, Account, Tov_SNS.GOOGLE);
        Assert.Equal("Sign in", GoogleButton());
        lobby.Player.userKey = OtherAccount;
        Assert.Equal("Link", GoogleButton());

        // Opens the options afresh for each reading, since the player and the known logins change
        // in between, and closes them so that the next call can open them again.
        string GoogleButton()
        {
            Tov_SetupUI options = Open(lobby);
            string label = options.googleLink.GetBelow<Text>()!.Value;
            options.CloseUI();
            return label;
        }
    }

    [Fact]
    public void A_sign_in_that_is_called_off_changes_nothing()
    {
        using var lobby = new LobbyStage();
        lobby.Player.snsType = Tov_SNS.GOOGLE;
        Tov_SetupUI options = Open(lobby);

        // The player is signed in there already.
        options.OnAcountMove((int)Tov_SNS.GOOGLE);
        Assert.False(lobby.UI.indicatorShow);

        // The outcome has to be set before the sign-in begins, and a short run then lets it
        // arrive. Calling off takes the busy sign away and leaves no message.
        FacebookSignIn.Instance.NextOutcome = SignInOutcome.Cancelled;
        options.OnAcountMove((int)Tov_SNS.FACEBOOK);
        lobby.Stage.RunSeconds(0.1f);
        Assert.False(lobby.UI.indicatorShow);
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void The_lobby_of_a_deleted_account_takes_no_presses_even_after_the_back_key()
    {
        using var lobby = new LobbyStage();
        Open(lobby).ResultUnsubscribe();
        Assert.Single(lobby.ReadPopups());
        lobby.Back();
        Assert.Empty(lobby.ReadPopups());
        // The back key closes the message but not the busy sign, and while that is up, the menus
        // don't get the key either.
        Assert.True(lobby.UI.indicatorShow);
    }

    [Fact]
    public void The_reminders_of_a_deleted_account_go_with_it()
    {
        using var lobby = new LobbyStage();
        Alarms alarms = lobby.Stage.Device.Alarms;
        // The alarm is due an hour from now, so it is still waiting when the account goes. If it
        // stayed, it would remind the player of a game they no longer have.
        alarms.Set(new Alarm(AlarmNumber.Tickets, lobby.Stage.Clock.Now.AddHours(1), "Tickets", "They are all back."));
        Open(lobby).ResultUnsubscribe();
        Assert.Empty(alarms.All);
    }

    [Fact]
    public void A_machine_with_a_third_language_shows_English()
    {
        using var lobby = new LobbyStage();
        lobby.Stage.Preferences.Set(PreferenceKey.Language, Tov_UserInfo.Japanese);
        // Japanese has no place in the list, so the options fall back to the place of English.
        Tov_SetupUI options = Open(lobby);
        Assert.Equal(English, options.selectLanguage.Value);

        // That is no choice of another language, which would need a restart.
        options.OnSelectLanguge();
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void The_page_of_the_chances_opens_once_and_the_back_key_closes_its_note()
    {
        using var lobby = new LobbyStage();
        var opened = new List<string>();
        lobby.Stage.Device.AddressOpened += opened.Add;
        // Set before the press, since this is the address that the device is asked to open.
        Tov_GameManager.Instance.chanceURL = "https://tov.example/odds";

        // The second press comes before the page has opened.
        lobby.UI.ViewChance();
        lobby.UI.ViewChance();
        lobby.Stage.RunFrame();
        Assert.Equal([Tov_GameManager.Instance.chanceURL], opened);
        lobby.Back();
        Assert.Empty(lobby.ReadPopups());
        // Closing the note must also remove the web view, not just hide its text.
        Assert.Null(lobby.Stage.Find<Tov_WebView>());
    }

    [Fact]
    public void The_guide_book_opens_at_a_topic_and_each_group_at_its_first()
    {
        const int Modes = 0, Belongings = 1;
        using var lobby = new LobbyStage();
        lobby.UI.OnGuideBook(GuideID.Hero);
        Tov_Popup_GuideBook book = lobby.TopPopup<Tov_Popup_GuideBook>();
        // Asking for a topic also selects the group it belongs to: Hero lies among the belongings,
        // so the list of the modes stays closed.
        Assert.Equal((Belongings, (int)GuideID.Hero), (book.selectGroup, book.selectContents));
        Assert.Equal([GuideID.Hero], Shown());
        Assert.False(book.groupList[Modes].IsActive);

        // The tab of the group that is open leaves the topic as it is.
        book.OnSelectContents((int)GuideID.Elemnet);
        book.OnSelectGroup(Belongings);
        Assert.Equal([GuideID.Elemnet], Shown());
        book.OnSelectGroup(Modes);
        // Changing the group does choose a topic anew, the first one of that group.
        Assert.Equal([GuideID.Scenario], Shown());

        // A topic's number is its place in guideContents, so each value of GuideID needs a page
        // there, or this fails with an index out of range.
        IEnumerable<GuideID> Shown() => Enum.GetValues<GuideID>().Where(topic => book.guideContents[(int)topic].IsActive);
    }

    [Theory]
    [InlineData("English")]
    [InlineData("Korean")]
    public void Every_page_of_the_guide_book_has_room_for_its_texts(string language)
    {
        using var lobby = new LobbyStage();
        // The language has to be set before the book opens, so that its texts are in the language
        // under test.
        new Tov_Language().SetLanguage(language);
        Tov_Popup_GuideBook book = Popups.Open<Tov_Popup_GuideBook>()!;
        foreach ((int topic, Node page) in book.guideContents.Index())
        {
            book.OnSelectContents(topic);
            // The page gets a moment to lay out its texts before they are measured.
            lobby.Stage.RunSeconds(0.1f);
            Assert.True(page.IsActive);
            // The texts themselves are collected instead of a count, so a failure names those that
            // don't fit.
            Assert.Empty(page.GetAllBelow<Text>().Where(static text => text.Overflows).Select(static text => text.Value));
        }
    }

    private static Tov_SetupUI Open(LobbyStage lobby)
    {
        // Whatever the options should show has to be stored before this call. UI.setup is read
        // only after the window has been opened and has arrived.
        lobby.UI.OnBtnSetup();
        lobby.LetArrive();
        return (Tov_SetupUI)lobby.UI.setup!;
    }

    /// <summary>Chooses a language in the list.</summary>
    private static void Choose(Tov_SetupUI options, int language)
    {
        // The handler takes no argument, so the list must hold the new place before it is called.
        options.selectLanguage.Value = language;
        options.OnSelectLanguge();
    }

    /// <summary>An answer that holds only the result.</summary>
    private static string Envelope(int code) => $$"""{"result": {{code}}, "data": {} }""";
}
