using Stagecraft;

namespace Hollin.TovRPG;

// Message boxes. A button runs the caller's action and then closes the box.
public sealed partial class Tov_MessageManager
{
    /// <summary>The box that was opened last. One of its buttons clears this, the back key doesn't. Reserved: nothing reads it.</summary>
    [State]
    public Tov_Popup_Message? messgePopup;

    /// <summary>Opens a box with one button, which only closes it. Reserved: screens call <see cref="Popups.Message"/>.</summary>
    public Tov_Popup_Message? SetMessagePopup(string msg) => OpenBox(msg, buttons: 1);

    /// <summary>Opens a box with one button, which runs the action.</summary>
    public Tov_Popup_Message? SetMessagePopup(string msg, Action? action) => OpenBox(msg, buttons: 1, action);

    /// <summary>Opens a box with two buttons, of which the green one is OK.</summary>
    public Tov_Popup_Message? SetMessagePopup(string msg, Action? actionOk, Action? actionCancel) => OpenBox(msg, buttons: 2, actionOk, actionCancel);

    /// <summary>Opens a box that asks before something ends, such as the game. Of its two buttons the green one is Cancel.</summary>
    public Tov_Popup_Message? SetEndPopup(string msg, Action actionOk, Action? actionCancel) => OpenBox(msg, buttons: 2, actionOk, actionCancel, "Popup_End");

    /// <summary>Opens a box without a button, which only the back key or the caller closes.</summary>
    public Tov_Popup_Message? SetMessagePopupNoBtn(string msg) => OpenBox(msg, buttons: 0);

    public void MessagePopupClose(Tov_Popup_Message box)
    {
        if (messgePopup == box)
        {
            messgePopup = null;
        }

        ClosePopup(box);
    }

    /// <param name="template">The name of the template, if it isn't that of the class.</param>
    private Tov_Popup_Message? OpenBox(string msg, int buttons, Action? ok = null, Action? cancel = null, string? template = null)
    {
        return template == null ? Popups.Open<Tov_Popup_Message>(Fill) : Popups.Open<Tov_Popup_Message>(template, Fill);

        void Fill(Tov_Popup_Message box)
        {
            messgePopup = box;
            box.message = msg;
            box.buttonCount = buttons;
            box.actionOk = ok;
            box.actionCancel = cancel;
        }
    }
}
