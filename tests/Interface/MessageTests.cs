using Hollin.TovRPG;
using Stagecraft;
using Tests.Lobby;
using Xunit;

namespace Tests.Interface;

public sealed class MessageTests : IDisposable
{
    private readonly LobbyStage lobby = new();

    private Tov_MessageManager Messages => lobby.Messages;

    public void Dispose() => lobby.Dispose();

    [Fact]
    public void The_back_key_closes_popups_from_the_top_and_skips_those_closed_from_below()
    {
        int pressed = 0;
        Tov_Popup a = Messages.SetMessagePopup("A", () => pressed++)!;
        Tov_Popup b = Messages.SetMessagePopup("B")!;
        Messages.ClosePopup(a);
        Messages.ClosePopup(a);
        Assert.False(a.Exists());
        Assert.Equal(["B OK"], lobby.Popups);

        Messages.SetMessagePopup("C", () => pressed++);
        Assert.True(Messages.BackKey());
        Assert.Equal(["B OK"], lobby.Popups);
        Assert.True(Messages.BackKey());
        Assert.False(b.Exists());
        Assert.False(Messages.BackKey());
        Assert.Equal(0, pressed);

        // Nothing is left that would keep touches from the lobby.
        lobby.Stage.RunSeconds(0.3f);
        lobby.Tap("options");
        Assert.True(Tov_MainUI.Instance.setup!.Node.IsActive);
    }

    [Fact]
    public void An_action_may_open_another_popup_which_stays()
    {
        Messages.SetMessagePopup("First", () => Messages.SetMessagePopup("Second", () => Messages.SetMessagePopup("Third"), null));
        lobby.Stage.RunSeconds(0.3f);

        lobby.Tap("\"OK\"");
        Assert.Equal(["Second Cancel OK"], lobby.Popups);

        lobby.Stage.RunSeconds(0.3f);
        lobby.Tap("\"OK\"");
        Assert.Equal(["Third OK"], lobby.Popups);

        // So may the content, when the back key closes it. Without its message this popup has only the curious content, which then hears the key.
        var curious = (CuriousPopup)Messages.SetPopup(Tov_PopupType.Popup_Message, null)!.Node.Add(new CuriousPopup());
        Messages.popupFrame.Peek().popupObject!.Get<Tov_Popup_Message>()!.Destroy();
        Assert.True(Messages.BackKey());
        Assert.Equal(["Third OK", "From Back OK"], lobby.Popups);
        Assert.True(curious.IsDestroyed);
    }

    [Fact]
    public void Boxes_show_the_buttons_they_need_and_close_before_later_listeners_run()
    {
        Tov_Popup_Message none = Messages.SetMessagePopupNoBtn("None")!;
        Tov_Popup_Message one = Messages.SetMessagePopup("One")!;
        Tov_Popup_Message two = Messages.SetMessagePopup("Two", null, null)!;
        Assert.Equal(
            [(false, false), (true, false), (true, true)],
            new[] { none, one, two }.Select(static box => (box.btnOk!.Node.IsActive, box.btnCancel!.Node.IsActive)));
        Assert.Equal(0, one.btnOk!.Node.LocalPosition.X);
        Assert.NotEqual(0, two.btnOk!.Node.LocalPosition.X);

        bool wasOpen = true;
        one.btnOk!.Click.Add(() => wasOpen = one.Exists());
        one.btnOk!.Press();
        Assert.False(wasOpen);
        Assert.Equal(["None", "Two Cancel OK"], lobby.Popups);
    }

    [Fact]
    public void A_popup_that_doesnt_exist_leaves_nothing_behind()
    {
        Errors.Expect("PT_TypeNum");
        Assert.Null(Messages.SetPopup(Tov_PopupType.PT_TypeNum, null));
        Assert.False(Messages.BackKey());
        lobby.Tap("friends");
    }

    [Theory]
    [InlineData("ok", "closed ok")]
    [InlineData("cancel", "closed cancel")]
    [InlineData("back", "closed")]
    public void A_popup_closes_by_itself_and_tells_its_opener_once(string way, string expected)
    {
        List<string> heard = [];
        Tov_Popup_Warning popup = Popups.Open<Tov_Popup_Warning>(popup =>
        {
            popup.actionOk = () => heard.Add("ok");
            popup.actionCancel = () => heard.Add("cancel");
            popup.closed = () => heard.Add("closed");
        })!;
        popup.SetPopup();
        Action press = way switch
        {
            "ok" => popup.btnOk!.Press,
            "cancel" => popup.btnCancel!.Press,
            _ => () => Messages.BackKey(),
        };
        press();
        press();
        popup.Close();
        Assert.Equal(expected, string.Join(' ', heard));
        Assert.Empty(lobby.Popups);
    }

    [Fact]
    public void A_shortage_leads_to_the_tab_that_sells_what_is_missing()
    {
        TestMenu shop = lobby.AddMenu(Tov_MenuType.Shop);
        Popups.Shortage(Tov_Property.Gem);
        Assert.StartsWith("Not enough gems.", Assert.Single(lobby.Popups));
        lobby.Stage.RunSeconds(0.3f);
        lobby.Tap("paper/ok");
        Assert.True(lobby.Stage.RunUntil(() => shop.IsShown));
        Assert.Equal([(int)Tov_ShopType.GemShop], shop.Opened);
    }

    [Fact]
    public void Whoever_wants_to_know_hears_once_that_a_popup_is_in_view()
    {
        int seen = 0;
        Messages.SetPopup(Tov_PopupType.Popup_Message, () => seen++);
        Tov_Popup early = Messages.SetPopup(Tov_PopupType.Popup_Message, () => seen += 10)!;
        lobby.Stage.RunSeconds(0.3f);
        Messages.ClosePopup(early);
        Assert.Equal(0, seen);
        lobby.Stage.RunSeconds(1);
        Assert.Equal(1, seen);
    }

    [Fact]
    public void Toasts_in_a_burst_hang_below_each_other_and_go_one_by_one()
    {
        for (int i = 0; i < 5; i++)
        {
            Messages.ShowToast($"Toast {i}", i == 4 ? 0x112233u : 0);
            lobby.Stage.RunSeconds(0.1f);
        }

        Text[] texts = [.. Messages.toastList.Select(static toast => toast.Get<Tov_ToastBox>()!.message)];
        Assert.Equal(["Toast 0", "Toast 1", "Toast 2", "Toast 3", "Toast 4"], texts.Select(static text => text.Value));
        Assert.Equal(kUtils.HexColor(0x112233), texts[4].Colour);
        Assert.NotEqual(texts[4].Colour, texts[3].Colour);
        Assert.False(Messages.BackKey());

        // Each toast lasts for three seconds, so the first two are gone.
        lobby.Stage.RunSeconds(2.65f);
        Assert.Equal(3, Messages.toastList.Count);
        float[] tops = [.. Messages.toastList.Select(static toast => toast.Get<Tov_ToastBox>()!.shelf.Position.Y)];
        Assert.InRange(tops[1] - tops[0], 30, 100);
        Assert.InRange(tops[2] - tops[1], 30, 100);
        lobby.Stage.RunSeconds(0.5f);
        Assert.Empty(Messages.toastList);
    }

    /// <summary>In the lobby it is noon of 4 May 2026.</summary>
    [Theory]
    [InlineData("2026-05-04 08:00:00", false, true)]
    [InlineData("2026-05-03 23:59:59", false, false)]
    [InlineData("2026-06-01 00:00:00", true, false)]
    [InlineData("soon", false, false)]
    public void A_notice_shows_until_the_end_of_its_day_and_once_a_run(string end, bool hasShown, bool shows)
    {
        Tov_GameManager.Instance.noticeView = hasShown;
        Assert.Equal(shows, Messages.CheckNoticeTime(end));
    }

    private sealed class CuriousPopup : Tov_Popup
    {
        public override void Back() => Tov_MessageManager.Instance.SetMessagePopup("From Back");
    }
}
