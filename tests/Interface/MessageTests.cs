/*
 * Checks popups, toasts and notices through the message manager of a running lobby. Popups form a
 * stack that the back key takes down from the top, and the tests follow what is open with
 * ReadPopups, which gives a popup's text and its buttons. Toasts live in a separate list and go by
 * time alone. LetArrive and RunSeconds move the stage on between steps, as popups and toasts need
 * time to come into view, to fade and to move. Each case has a lobby of its own, so nothing open
 * is carried over.
 */
using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Tests.Lobby;
using Xunit;

namespace Tests.Interface;

public sealed class MessageTests : IDisposable
{
    private readonly LobbyStage lobby = new();

    /// <summary>The ways to close a popup.</summary>
    public enum Way
    {
        Ok,
        Cancel,
        BackKey,
    }

    private Tov_MessageManager Messages => lobby.Messages;

    public void Dispose() => lobby.Dispose();

    [Fact]
    public void The_back_key_closes_popups_from_the_top_and_skips_those_closed_from_below()
    {
        // Shared by the actions of A and C, so it shows a press on either of them.
        int presses = 0;
        Tov_Popup a = Messages.SetMessagePopup("A", () => presses++)!;
        Tov_Popup b = Messages.SetMessagePopup("B")!;

        // The lower one is closed by code, and closing it again does nothing.
        Messages.ClosePopup(a);
        // A is gone by now, so this call must not take B, the popup that is left, in its place.
        Messages.ClosePopup(a);
        Assert.False(a.Exists());
        Assert.Equal(["B OK"], lobby.ReadPopups());

        // C lies on B. The first back key takes C and the second B, and the third finds nothing
        // and returns false. A, closed out of turn, must not use up a press.
        Messages.SetMessagePopup("C", () => presses++);
        Assert.True(Messages.BackKey());
        Assert.Equal(["B OK"], lobby.ReadPopups());
        Assert.True(Messages.BackKey());
        Assert.False(b.Exists());
        Assert.False(Messages.BackKey());

        // Closing a popup isn't a press on its button.
        Assert.Equal(0, presses);

        // Nothing is left that would keep touches from the lobby, once the last popup has faded.
        lobby.LetArrive();
        lobby.Tap("options");
        Assert.True(Tov_MainUI.Instance.setup!.Node.IsActive);
    }

    [Fact]
    public void A_buttons_action_may_open_another_popup_which_stays()
    {
        // Each action opens the next popup while its own is closing, so the closing must be bound
        // to its own popup and not to whatever is on top. The third argument gives Second a Cancel
        // button even though it is null; Third goes without it and has OK alone.
        Messages.SetMessagePopup("First", () => Messages.SetMessagePopup("Second", () => Messages.SetMessagePopup("Third"), null));
        lobby.LetArrive();

        lobby.Tap("\"OK\"");
        Assert.Equal(["Second Cancel OK"], lobby.ReadPopups());

        // Second needs time to come into view before it can be tapped.
        lobby.LetArrive();
        lobby.Tap("\"OK\"");
        Assert.Equal(["Third OK"], lobby.ReadPopups());
    }

    [Fact]
    public void A_content_that_hears_the_back_key_may_open_another_popup_which_stays()
    {
        Messages.SetMessagePopup("Below");

        // A popup tells the key to the first content that it finds, so its usual one has to go.
        Node popup = Messages.SetPopup(Tov_PopupType.Popup_Message, null)!.Node;
        var asking = (AskingPopup)popup.Add(new AskingPopup());
        // Leaves AskingPopup as the content that hears the key.
        popup.Get<Tov_Popup_Message>()!.Destroy();
        // The answer to the key puts "Really?" on top before the asking popup is gone. Closing the
        // topmost popup afterwards would remove the question and keep the one that asked.
        Assert.True(Messages.BackKey());
        Assert.Equal(["Below OK", "Really? OK"], lobby.ReadPopups());
        Assert.True(asking.IsDestroyed);
    }

    [Fact]
    public void Boxes_show_the_buttons_that_they_need()
    {
        Tov_Popup_Message none = Messages.SetMessagePopupNoBtn("None")!;
        Tov_Popup_Message one = Messages.SetMessagePopup("One")!;
        // Passing a cancel action, even null, is what asks for the second button.
        Tov_Popup_Message two = Messages.SetMessagePopup("Two", null, null)!;
        Assert.Equal(
            [(false, false), (true, false), (true, true)],
            new[] { none, one, two }.Select(static box => (box.btnOk!.Node.IsActive, box.btnCancel!.Node.IsActive)));
        // A lone OK button stands in the middle, and it moves aside when Cancel is shown next to
        // it.
        Assert.Equal(0, one.btnOk!.Node.LocalPosition.X);
        Assert.NotEqual(0, two.btnOk!.Node.LocalPosition.X);
    }

    [Fact]
    public void A_box_has_closed_before_later_listeners_hear_its_button()
    {
        Tov_Popup_Message box = Messages.SetMessagePopup("One")!;
        bool wasOpen = true;
        // Added after the box was set up, so it runs behind the box's own listener, which has to
        // have closed the box by then.
        box.btnOk!.Click.Add(() => wasOpen = box.Exists());
        box.btnOk.Press();
        Assert.False(wasOpen);
    }

    [Fact]
    public void A_popup_that_doesnt_exist_leaves_nothing_behind()
    {
        // This name only counts the kinds of popups.
        Errors.Expect("PT_TypeNum");
        // The kind has no popup to load, so the result is null and the error announced above is
        // raised.
        Assert.Null(Messages.SetPopup(Tov_PopupType.PT_TypeNum, null));
        // A failed popup must not stay on the stack, where it would swallow a back key, nor keep
        // the tap below from the lobby.
        Assert.False(Messages.BackKey());
        lobby.Tap("friends");
    }

    /// <summary>
    /// The expected words also fix the order: closed is heard before ok or cancel, so an action
    /// already finds the popup gone. The back key counts as neither button and gives closed alone.
    /// </summary>
    [Theory]
    [InlineData(Way.Ok, "closed ok")]
    [InlineData(Way.Cancel, "closed cancel")]
    [InlineData(Way.BackKey, "closed")]
    public void A_popup_closes_by_itself_and_tells_its_opener_once(Way way, string expected)
    {
        List<string> heard = [];
        Tov_Popup_Warning popup = Popups.Open<Tov_Popup_Warning>(popup =>
        {
            popup.actionOk = () => heard.Add("ok");
            popup.actionCancel = () => heard.Add("cancel");
            popup.closed = () => heard.Add("closed");
        })!;
        popup.SetPopup();
        // Kept as a delegate, so that the very same way of closing can be tried twice.
        Action close = way switch
        {
            Way.Ok => popup.btnOk!.Press,
            Way.Cancel => popup.btnCancel!.Press,
            _ => () => Messages.BackKey(),
        };
        close();

        // Whatever else would close it comes too late.
        close();
        popup.Close();
        Assert.Equal(expected, string.Join(' ', heard));
        Assert.Empty(lobby.ReadPopups());
    }

    [Fact]
    public void A_shortage_leads_to_the_tab_that_sells_what_is_missing()
    {
        // Stands in the shop's place and records the tabs with which it is opened.
        TestMenu shop = lobby.AddMenu(Tov_MenuType.Shop);
        Popups.Shortage(Tov_Property.Gem);
        Assert.StartsWith("Not enough gems.", Assert.Single(lobby.ReadPopups()));
        lobby.LetArrive();
        lobby.Tap("paper/ok");
        // The change of menus takes time, so the stage runs until the shop is shown.
        Assert.True(lobby.Stage.RunUntil(() => shop.IsShown));
        Assert.Equal([(int)Tov_ShopType.GemShop], shop.Opened);
    }

    [Fact]
    public void Whoever_wants_to_know_hears_once_that_a_popup_is_in_view()
    {
        // A popup counts as seen after 0.7 seconds. The second one is closed before.
        List<string> seen = [];
        Messages.SetPopup(Tov_PopupType.Popup_Message, () => seen.Add("first"));
        Tov_Popup second = Messages.SetPopup(Tov_PopupType.Popup_Message, () => seen.Add("second"))!;
        // Both popups are 0.3 seconds old here, short of the 0.7. Closing the second must drop its
        // callback, so the next second brings only the first one's.
        lobby.Stage.RunSeconds(0.3f);
        Messages.ClosePopup(second);
        Assert.Empty(seen);
        lobby.Stage.RunSeconds(1);
        Assert.Equal(["first"], seen);
    }

    [Fact]
    public void Toasts_in_a_burst_hang_below_each_other_and_go_one_by_one()
    {
        // Only the last one has a colour of its own.
        const int Toasts = 5;
        const uint OwnColour = 0x112233, UsualColour = 0;
        for (int i = 0; i < Toasts; i++)
        {
            // A colour of 0 means the usual one, so only Toast 4 is given 0x112233.
            Messages.ShowToast($"Toast {i}", i == Toasts - 1 ? OwnColour : UsualColour);
            lobby.Stage.RunSeconds(0.1f);
        }

        Text[] texts = [.. Messages.toastList.Select(static toast => toast.Get<Tov_ToastBox>()!.message)];
        Assert.Equal(["Toast 0", "Toast 1", "Toast 2", "Toast 3", "Toast 4"], texts.Select(static text => text.Value));
        Assert.Equal(kUtils.HexColor(OwnColour), texts[4].Colour);
        Assert.NotEqual(texts[4].Colour, texts[3].Colour);
        // Toasts aren't popups, so the back key has nothing to close.
        Assert.False(Messages.BackKey());

        // Each toast lasts for three seconds. Of the first three, which came 3.15, 3.05 and 2.95 seconds ago, two are gone.
        lobby.Stage.RunSeconds(2.65f);
        Assert.Equal(3, Messages.toastList.Count);

        // The newest one hangs at the top, and each older one below the next by about its own height.
        float[] tops = [.. Messages.toastList.Select(static toast => toast.Get<Tov_ToastBox>()!.shelf.Position.Y)];
        Assert.InRange(tops[1] - tops[0], 30, 100);
        Assert.InRange(tops[2] - tops[1], 30, 100);
        // The newest toast was 2.75 seconds old and is now 3.25, so even that one is gone.
        lobby.Stage.RunSeconds(0.5f);
        Assert.Empty(Messages.toastList);
    }

    [Fact]
    public void A_toast_replaces_an_earlier_one_about_the_same_thing()
    {
        const uint UsualColour = 0;
        // Toasts without a subject pile up. The shared subject is what makes the second one take
        // the place of the first.
        Messages.ShowToast("Repeat is on.", UsualColour, subject: "repeat");
        Messages.ShowToast("Repeat is off.", UsualColour, subject: "repeat");
        Assert.Equal("Repeat is off.", Assert.Single(Messages.toastList).Get<Tov_ToastBox>()!.message.Value);
    }

    [Fact]
    public void A_toast_leaves_the_tabs_of_a_panel_free()
    {
        lobby.UI.OnBtnMission();
        lobby.LetArrive();

        // In the middle of the upper edge this one would cover the third tab.
        Messages.ShowToast("The raid opens on Monday at nine o'clock.", 0);
        lobby.LetArrive();
        // Paper and tabs have different parents, so their areas are compared in world coordinates.
        Box paper = OnScreen(Messages.toastList[0].Get<Tov_ToastBox>()!.paper.Node);
        Tab[] tabs = [.. lobby.UI.mission!.Node.GetAllBelow<Tab>()];
        // Without this check the next one would also pass if no tab were found.
        Assert.Equal(3, tabs.Length);
        Assert.DoesNotContain(tabs, tab => OnScreen(tab.Node).Overlaps(paper));

        static Box OnScreen(Node node) => Box.Between(node.ToWorld(node.Place!.Area.Min), node.ToWorld(node.Place.Area.Max));
    }

    [Fact]
    public void A_toast_moves_off_words_and_an_older_one_hides_before_it_covers_them()
    {
        Messages.ShowToast("Old", 0);
        lobby.LetArrive();
        Tov_ToastBox old = Messages.toastList[0].Get<Tov_ToastBox>()!;
        Node words = lobby.Stage.Create("Words");
        words.Add<Canvas>();
        Node line = words.AddChild("line");
        line.UsePlace().Size = new Vector2(300, 30);
        // Puts the words right over the middle of the old toast, so that it can't stay where it
        // is.
        line.Position = old.paper.Node.ToWorld(old.paper.Node.Place!.Area.Centre);
        Text text = line.Add<Text>();
        (text.Value, text.Align) = ("A skill is announced", Align.Centre);

        // The old one was there first, and makes room all the same.
        float before = old.shelf.Position.Y;
        lobby.LetArrive();
        Assert.True(old.shelf.ActiveSelf);
        Assert.NotEqual(before, old.shelf.Position.Y);

        Messages.ShowToast("New", 0);
        lobby.LetArrive();
        // Index 1 shows that the old toast is still in the list. It gives way by hiding its shelf,
        // not by being removed.
        Tov_ToastBox newest = Messages.toastList[1].Get<Tov_ToastBox>()!;
        Assert.True(newest.shelf.ActiveSelf);
        Assert.NotEqual(before, newest.shelf.Position.Y);
        Assert.False(old.shelf.ActiveSelf);
    }

    /// <summary>In the lobby it is noon of 4 May 2026.</summary>
    [Theory]
    [InlineData("2026-05-04 08:00:00", false, true, Label = "it ended this morning")]
    [InlineData("2026-05-03 23:59:59", false, false, Label = "it ended yesterday")]
    [InlineData("2026-06-01 00:00:00", true, false, Label = "one has shown in this run")]
    [InlineData("soon", false, false, Label = "its end can't be read")]
    public void A_notice_shows_until_the_end_of_its_day_and_once_a_run(string end, bool hasShown, bool shows)
    {
        // Only the day of the end counts: one that ended four hours before noon still shows, but
        // one that ended a second before midnight doesn't. A notice already seen in this run stays
        // away even if its end is weeks off.
        Tov_GameManager.Instance.noticeView = hasShown;
        Assert.Equal(shows, Messages.CheckNoticeTime(end));
    }

    /// <summary>Asks a question when the back key is about to close it.</summary>
    private sealed class AskingPopup : Tov_Popup
    {
        /// <summary>
        /// Closes nothing itself. The popup goes all the same once the key has been heard.
        /// </summary>
        public override void Back() => Tov_MessageManager.Instance.SetMessagePopup("Really?");
    }
}
