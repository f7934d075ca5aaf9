using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Lobby;

public sealed class OptionsTests
{
    [Fact]
    public void Switches_and_sliders_store_what_they_show_and_the_language_is_asked_for_once()
    {
        using var lobby = new LobbyStage();
        Preferences stored = lobby.Stage.Preferences;
        stored.Set("setup_language", Tov_UserInfo.Korean);
        stored.Set("setup_vibrate", 1);
        Tov_GameManager.Instance.serverVersionCode = 1203;
        Tov_SetupUI options = Open(lobby);
        Assert.Equal((1, "Latest version 1.2.03", true), (options.selectLanguage.Value, options.newVersion.Value, options.newVersionButton.IsActive));
        Assert.Empty(lobby.Popups);

        int shaken = 0;
        lobby.Stage.Device.Vibrated += () => shaken++;
        lobby.Tap("vibration/switch");
        Assert.Equal((0, 0), (stored.GetInt("setup_vibrate"), shaken));
        lobby.Tap("vibration/switch");
        Assert.Equal((1, 1), (stored.GetInt("setup_vibrate"), shaken));

        Sprite? on = options.scrollbarBGM.Handle!.Get<Picture>()!.Sprite;
        options.scrollbarBGM.Value = 0;
        options.OnMusicVolumChange();
        Assert.Equal((0f, 0f), (stored.GetFloat("setup_bgm_volum", 1), Tov_SoundManager.Instance.musicVolume));
        Assert.NotEqual(on, options.scrollbarBGM.Handle!.Get<Picture>()!.Sprite);

        options.selectLanguage.Value = 0;
        options.OnSelectLanguge();
        options.OnSelectLanguge();
        Assert.Single(lobby.Popups);
        Assert.Equal((Tov_GameManager.English, Tov_GameManager.English), (stored.GetInt("setup_language"), lobby.Player.language));

        // The key closes the question, then the panel, and the lobby goes on.
        Assert.True(lobby.UI.curMenu!.bPaused);
        lobby.Back();
        Assert.True(options.Node.IsActive);
        lobby.Back();
        Assert.Equal((false, false), (options.Node.IsActive, lobby.UI.curMenu!.bPaused));

        // Such a choice waits for the title.
        Open(lobby);
        options.selectLanguage.Value = 1;
        options.OnSelectLanguge();
        lobby.Back();
        Assert.Equal((Tov_UserInfo.Korean, "English"), (stored.GetInt("setup_language"), Tov_Language.Instance!.languageName));
        Tov_GameManager.Instance.SetToTitle();
        Assert.Equal("Korean", Tov_Language.Instance.languageName);
    }

    [Fact]
    public void A_coupon_is_sent_once_and_another_one_a_second_after_the_answer()
    {
        using var lobby = new LobbyStage(answer: static (page, _) => Envelope(page == "user/register/coupon" ? Tov_NetErrorCode.ALREADY_USE_COUPON : Tov_NetErrorCode.SUCCESS));
        Open(lobby).OnCoupon();
        var popup = (Tov_Popup_EnterCoupon)lobby.Messages.popupFrame.Peek().popupObject!.Get<Tov_Popup>()!;
        popup.couponInput.Value = " Curtain ";
        popup.OnInpuCoupon();
        popup.OnInpuCoupon();
        Assert.True(lobby.Stage.RunUntil(() => lobby.Popups.Length > 1));
        Assert.StartsWith("You've already used this coupon.", lobby.Popups[^1]);
        popup.OnInpuCoupon();
        lobby.Stage.RunSeconds(1.2f);
        Assert.Single(Coupons());

        popup.OnInpuCoupon();
        Assert.True(lobby.Stage.RunUntil(() => lobby.Popups.Length > 2));
        Assert.Equal(2, Coupons().Count());
        Assert.Contains("\" Curtain \"", Coupons().First());
        lobby.Back();
        Assert.Equal(" Curtain ", popup.couponInput.Marked);

        IEnumerable<string> Coupons() => lobby.Asked.Where(static request => request.Path.EndsWith("coupon", StringComparison.Ordinal)).Select(static request => request.Body);
    }

    [Theory]
    [InlineData(Tov_NetErrorCode.SUCCESS, "Account linked!")]
    [InlineData(Tov_NetErrorCode.ALREADY_DELEGATE, "That account is linked to another player.")]
    [InlineData(-1, "The account couldn't be linked.")]
    public void A_guest_is_warned_before_another_login_leads_to_the_account(int result, string told)
    {
        Errors.Allow("Tov_NetAccountConnection Error -1");
        using var lobby = new LobbyStage(answer: (page, _) => Envelope(page == "user/account/interlock" ? result : Tov_NetErrorCode.SUCCESS));
        lobby.Player.snsType = Tov_SNS.GUEST;
        Tov_SetupUI options = Open(lobby);
        options.OnAcountMove((int)Tov_SNS.GOOGLE);
        Assert.Single(lobby.Popups);
        Assert.False(lobby.UI.indicatorShow);

        options.OkAccountMove();
        Assert.True(lobby.UI.indicatorShow);
        Assert.True(lobby.Stage.RunUntil(() => lobby.Popups is [string text] && text.StartsWith(told, StringComparison.Ordinal)));
        Assert.False(lobby.UI.indicatorShow);
    }

    [Fact]
    public void A_sign_in_that_is_called_off_changes_nothing()
    {
        using var lobby = new LobbyStage();
        lobby.Player.snsType = Tov_SNS.GOOGLE;
        Tov_SetupUI options = Open(lobby);
        options.OnAcountMove((int)Tov_SNS.GOOGLE);
        Assert.False(lobby.UI.indicatorShow);

        FacebookSignIn.Instance.NextOutcome = SignInOutcome.Cancelled;
        options.OnAcountMove((int)Tov_SNS.FACEBOOK);
        lobby.Stage.RunSeconds(0.1f);
        Assert.False(lobby.UI.indicatorShow);
        Assert.Empty(lobby.Popups);
    }

    [Fact]
    public void An_up_to_date_game_on_a_machine_with_a_third_language_shows_one_version_and_English()
    {
        using var lobby = new LobbyStage();
        lobby.Stage.Preferences.Set("setup_language", 14);
        Tov_GameManager.Instance.serverVersionCode = Tov_GameManager.Instance.versionCode;
        Tov_SetupUI options = Open(lobby);
        options.OnSelectLanguge();
        Assert.Equal((0, "Latest version 1.0.0", false), (options.selectLanguage.Value, options.newVersion.Value, options.newVersionButton.IsActive));
        Assert.Empty(lobby.Popups);
    }

    [Fact]
    public void The_page_of_the_chances_opens_once_and_the_back_key_closes_its_note()
    {
        using var lobby = new LobbyStage();
        var opened = new List<string>();
        lobby.Stage.Device.AddressOpened += opened.Add;
        Tov_GameManager.Instance.chanceURL = "https://tov.example/odds";
        lobby.UI.ViewChance();
        lobby.UI.ViewChance();
        lobby.Stage.RunFrame();
        Assert.Equal([Tov_GameManager.Instance.chanceURL], opened);
        lobby.Back();
        Assert.Empty(lobby.Popups);
        Assert.Null(lobby.Stage.Find<Tov_WebView>());
    }

    [Fact]
    public void The_guide_book_opens_at_a_topic_and_each_group_at_its_first()
    {
        using var lobby = new LobbyStage();
        lobby.UI.OnGuideBook(GuideID.Hero);
        var book = (Tov_Popup_GuideBook)lobby.Messages.popupFrame.Peek().popupObject!.Get<Tov_Popup>()!;
        Assert.Equal((1, 10, true, false), (book.selectGroup, book.selectContents, book.guideContents[10].IsActive, book.groupList[0].IsActive));
        book.OnSelectContents(12);
        book.OnSelectGroup(1);
        Assert.Equal([12], Enumerable.Range(0, 14).Where(topic => book.guideContents[topic].IsActive));
        book.OnSelectGroup(0);
        Assert.Equal([0], Enumerable.Range(0, 14).Where(topic => book.guideContents[topic].IsActive));
    }

    [Theory]
    [InlineData("English")]
    [InlineData("Korean")]
    public void Every_page_of_the_guide_book_has_room_for_its_texts(string language)
    {
        using var lobby = new LobbyStage();
        new Tov_Language().SetLanguage(language, 0);
        Tov_Popup_GuideBook book = Popups.Open<Tov_Popup_GuideBook>()!;
        foreach ((int topic, Node page) in book.guideContents.Index())
        {
            book.OnSelectContents(topic);
            lobby.Stage.RunSeconds(0.1f);
            Assert.True(page.IsActive);
            Assert.Empty(page.GetAllBelow<Text>().Where(static text => text.Overflows).Select(static text => text.Value));
        }
    }

    [Fact]
    public void A_purse_runs_to_its_new_amount_but_not_when_it_opens()
    {
        using var lobby = new LobbyStage();
        lobby.Player.gold = 1000;
        lobby.Stage.RunFrame();
        Assert.Null(lobby.UI.gold.amount.Meanwhile);

        lobby.Stage.RunSeconds(1);
        lobby.Player.gold = 3000;
        lobby.Stage.RunSeconds(0.2f);
        Assert.InRange(int.Parse(lobby.UI.gold.amount.Meanwhile!, System.Globalization.NumberStyles.AllowThousands), 1001, 2999);
        lobby.Stage.RunSeconds(1);
        Assert.Equal((null, "3,000"), (lobby.UI.gold.amount.Meanwhile, lobby.UI.gold.amount.Value));
    }

    private static Tov_SetupUI Open(LobbyStage lobby)
    {
        lobby.UI.OnBtnSetup();
        lobby.Stage.RunSeconds(0.3f);
        return (Tov_SetupUI)lobby.UI.setup!;
    }

    private static string Envelope(int code) => $$"""{"result": {{code}}, "data": {} }""";
}
