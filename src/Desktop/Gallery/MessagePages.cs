namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>Message boxes and toasts.</summary>
internal sealed class MessagePages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("popup-Message") { Open = AskUnderToasts, Seconds = 0.6f },
        new GamePage("popup-Message-one") { Open = static () => Popups.Message(Tov_Language.STR("SystemMessage_17")) },
        new GamePage("popup-End") { Open = static () => Popups.ConfirmEnd(Tov_Language.STR("SystemMessage_4"), "Text_option_sign_out", static () => { }) },
        new GamePage("popup-Loss") { Open = AskToLeave },
        new GamePage("popup-Shortage") { Open = static () => Popups.Shortage(Tov_Property.Gem) },
    ];

    /// <summary>The longest of the sentences.</summary>
    private static void AskToLeave() => Popups.Lose(
        "Text_leave_battle",
        "Text_leave",
        "Text_keep_fighting",
        new Loss(Tov_Language.STR("value_leave_arena", "13"), LostThing.Of(Tov_Property.Ticket_PVP, 1), LostThing.Of(Tov_Property.Gem, 1500)),
        static () => { });

    private static void AskUnderToasts()
    {
        Popups.Confirm(Tov_Language.STR("SystemMessage_0"), "Text_title_quit", static () => { });
        Tov_MessageManager.Instance.ShowLineNotice(Tov_Language.STR("ToastMessage_81"));
        Popups.Toast(Tov_Language.STR("ToastMessage_39"));
    }
}
