/*
 * Lists pages that open a message box, a loss warning or a shortage popup straight from code,
 * without any steps. Each Open callback calls one of the Popups helpers with fixed texts. The
 * handlers given for the confirming button do nothing, so a page can neither quit, sign out nor
 * leave a battle.
 */
namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>Message boxes and toasts.</summary>
internal sealed class MessagePages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("popup-Message") { Open = AskUnderToasts, Seconds = 0.6f },
        new GamePage("popup-Message-one") { Open = static () => Popups.Message(Tov_Language.STR(MessageKey.AccountBelongsToAnother)) },
        new GamePage("popup-End") { Open = AskToSignOut },
        new GamePage("popup-Loss") { Open = AskToLeave },
        new GamePage("popup-Shortage") { Open = static () => Popups.Shortage(Tov_Property.Gem) },
    ];

    private static void AskToSignOut() =>
        Popups.ConfirmEnd(Tov_Language.STR(MessageKey.SignOut), "Text_option_sign_out", static () => { });

    /// <summary>Asks whether to leave a duel, which of all battles has the longest question, and shows what would be lost.</summary>
    private static void AskToLeave()
    {
        // The score "13" stands here and in the sentence below, so change both together.
        LostThing score = new(Tov_AssetLoader.Instance.GetSpriteFromFile("interface", "menu/arena"), "13");
        Loss loss = new(Tov_Language.STR("value_leave_arena", "13"), LostThing.Of(Tov_Property.Ticket_PVP, 1), score);
        Popups.Lose(title: "Text_leave_battle", verb: "Text_leave", keep: "Text_keep_fighting", loss, ok: static () => { });
    }

    private static void AskUnderToasts()
    {
        // The question opens first, and the notice and the toast follow while it is up.
        Popups.Confirm(Tov_Language.STR(MessageKey.QuitGame), "Text_title_quit", static () => { });
        Tov_MessageManager.Instance.ShowLineNotice(Tov_Language.STR(MessageKey.SeasonIsBeingSetUp));
        Popups.Toast(Tov_Language.STR(MessageKey.CollectionIsLoading));
    }
}
