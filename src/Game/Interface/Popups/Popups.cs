using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The one way to open a popup, a message box or a toast, in any scene. See docs/screens.md.</summary>
public static class Popups
{
    private static Tov_MessageManager Messages => Tov_MessageManager.Instance;

    /// <summary>Opens the popup whose template is named like its class without "Tov_", above all others.</summary>
    /// <param name="fill">Sets the popup's fields and actions before it shows them.</param>
    /// <returns>The popup, or null after an error in the log.</returns>
    public static T? Open<T>(Action<T>? fill = null)
        where T : Tov_Popup
    {
        // A few kinds are written with other capitals than their classes, such as Popup_UserLevelUp.
        string name = typeof(T).Name.Replace("Tov_", "");
        return Enum.TryParse(name, ignoreCase: true, out Tov_PopupType kind) ? Open(kind, fill) : Open(name, fill);
    }

    /// <summary>Opens a popup whose class is named differently from its kind, or serves several kinds.</summary>
    public static T? Open<T>(Tov_PopupType kind, Action<T>? fill = null)
        where T : Tov_Popup => Show(Messages.SetPopup(kind, showAction: null), fill);

    /// <summary>Opens a popup by the name of its template in package "popup", if the class is named differently.</summary>
    public static T? Open<T>(string template, Action<T>? fill = null)
        where T : Tov_Popup => Show(Messages.SetTemplatePopup("popup", template), fill);

    /// <summary>Opens a template of package "event". It is a popup like any other and hears the back key.</summary>
    public static T? OpenEvent<T>(string template, Action<T>? fill = null)
        where T : Tov_Popup => Show(Messages.SetTemplatePopup("event", template), fill);

    /// <summary>Shows a text with an OK button.</summary>
    /// <param name="text">One to three lines.</param>
    /// <param name="ok">
    /// Runs when OK is pressed, but not when the back key closes the text. What must follow in any case belongs in <see cref="Tov_Popup.closed"/> of the result.
    /// </param>
    public static Tov_Popup_Message? Message(string text, Action? ok = null) => Messages.SetMessagePopup(text, ok);

    /// <summary>Shows a text with an OK button, and one that leads to what the text speaks of.</summary>
    /// <param name="text">One to three lines.</param>
    /// <param name="place">The key of the label that says where the other button leads.</param>
    /// <param name="go">Leads there.</param>
    public static Tov_Popup_Message? Message(string text, string place, Action go)
    {
        Tov_Popup_Message? box = Messages.SetMessagePopup(text, actionOk: null, actionCancel: go);
        box?.other!.Value = Tov_Language.STR_UI(place);
        return box;
    }

    /// <summary>Shows a text without a button, which keeps touches off the screen until its scene ends or the back key closes it.</summary>
    public static Tov_Popup_Message? Notice(string text) => Messages.SetMessagePopupNoBtn(text);

    /// <summary>Asks a question with Cancel and a green button. Cancel and the back key only close it.</summary>
    /// <param name="question">One to three lines.</param>
    /// <param name="verb">The key of the label that says what the green button does.</param>
    /// <param name="ok">Runs when the player agrees.</param>
    public static Tov_Popup_Message? Confirm(string question, string verb, Action ok)
    {
        Tov_Popup_Message? box = Messages.SetMessagePopup(question, ok, actionCancel: null);
        box?.verb.Value = Tov_Language.STR_UI(verb);
        return box;
    }

    /// <summary>Asks like <see cref="Confirm"/> before the player spends much. The green button is kept longer from a double click.</summary>
    public static Tov_Popup_Message? ConfirmPrice(string question, string verb, Action ok)
    {
        Tov_Popup_Message? box = Confirm(question, verb, ok);
        box?.btnOk?.Spends = true;
        return box;
    }

    /// <summary>
    /// Asks like <see cref="Confirm"/>, but about something that shouldn't happen by pressing a key once too often. The green button, which Enter
    /// presses too, is Cancel.
    /// </summary>
    /// <param name="cancel">Runs when Cancel is pressed. The back key only closes the question.</param>
    public static Tov_Popup_Message? ConfirmEnd(string question, string verb, Action ok, Action? cancel = null)
    {
        Tov_Popup_Message? box = Messages.SetEndPopup(question, ok, cancel);
        box?.verb.Value = Tov_Language.STR_UI(verb);
        return box;
    }

    /// <summary>Asks before something is lost for good. Enter and the back key keep it.</summary>
    /// <param name="title">The key of the title's label.</param>
    /// <param name="verb">The key of the red button's label, which says what it does.</param>
    /// <param name="keep">The key of the green button's label.</param>
    /// <param name="loss">What is lost, with the amount.</param>
    /// <param name="ok">Runs when the player gives it up.</param>
    public static Tov_Popup_Loss? Lose(string title, string verb, string keep, Loss loss, Action ok) => Open<Tov_Popup_Loss>("Popup_Loss", popup =>
    {
        popup.title.Value = Tov_Language.STR_UI(title);
        popup.verb.Value = Tov_Language.STR_UI(verb);
        popup.keep.Value = Tov_Language.STR_UI(keep);
        popup.loss = loss;
        popup.actionOk = ok;
    });

    /// <summary>Says that the player has too little gold, gems or tickets, and offers the way to the shop. It works only in the main scene.</summary>
    /// <param name="currency">The currency of which there is too little.</param>
    /// <param name="leaving">Runs before the shop opens, for example to close the popup that asked.</param>
    public static Tov_Popup_Shortage? Shortage(Tov_Property currency, Action? leaving = null) => Open<Tov_Popup_Shortage>(popup =>
    {
        popup.icon.Sprite = ItemIcon.Sprite(currency);
        popup.propertyName = Tov_Language.STR($"Property_{(int)currency}");

        // The shop's first tabs sell gold, gems and tickets, in the order of these currencies.
        popup.shortageType = currency - Tov_Property.GoldCoin;
        popup.actionOk = () =>
        {
            leaving?.Invoke();
            Tov_MainUI.Instance.ShopMenu(popup.shortageType);
        };
    });

    /// <summary>Shows a short text that disappears by itself.</summary>
    /// <param name="text">The text.</param>
    /// <param name="colour">The text's colour as 0xRRGGBB. 0 keeps that of the toast.</param>
    /// <param name="subject">What the toast is about, if it replaces an older one about the same.</param>
    public static void Toast(string text, uint colour = 0, string? subject = null) => Messages.ShowToast(text, colour, subject);

    /// <summary>Shows a toast with the sound of a refusal.</summary>
    public static void Refuse(string text)
    {
        Tov_SoundManager.Play(SoundId.Refuse);
        Toast(text);
    }

    private static T? Show<T>(Tov_Popup? opened, Action<T>? fill)
        where T : Tov_Popup
    {
        if (opened is T popup)
        {
            fill?.Invoke(popup);
            popup.SetPopup();
            return popup;
        }

        if (opened != null)
        {
            Log.Error($"The popup {opened.Node.Name} carries a {opened.GetType().Name}, not a {typeof(T).Name}.");
            opened.Close();
        }

        return null;
    }
}
