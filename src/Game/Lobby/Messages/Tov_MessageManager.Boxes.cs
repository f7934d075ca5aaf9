using Stagecraft;

namespace Hollin.TovRPG;

// Message boxes. What a caller adds to their buttons runs before the box closes.
public sealed partial class Tov_MessageManager
{
    /// <summary>The box that was opened last, while it is open.</summary>
    [State]
    public Tov_Popup_Message? messgePopup;

    /// <summary>One button, which closes the box. What the caller adds to it later runs after that.</summary>
    public Tov_Popup_Message? SetMessagePopup(string msg) => OpenBox(msg, 1);

    public Tov_Popup_Message? SetMessagePopup(string msg, Action? action) => OpenBox(msg, 1, action);

    public Tov_Popup_Message? SetMessagePopup(string msg, Action? actionOk, Action? actionCancel) => OpenBox(msg, 2, actionOk, actionCancel);

    /// <summary>Only the back key or the caller closes it.</summary>
    public Tov_Popup_Message? SetMessagePopupNoBtn(string msg) => OpenBox(msg, 0);

    public void MessagePopupClose(Tov_Popup_Message box)
    {
        if (messgePopup == box)
        {
            messgePopup = null;
        }

        ClosePopup(box);
    }

    private Tov_Popup_Message? OpenBox(string msg, int buttons, Action? ok = null, Action? cancel = null)
    {
        if (SetPopup(Tov_PopupType.Popup_Message, null) is not Tov_Popup_Message box)
        {
            return null;
        }

        messgePopup = box;
        box.message = msg;
        box.buttonCount = buttons;
        box.actionOk = box.actionCancel = () => MessagePopupClose(box);
        if (ok != null)
        {
            box.btnOk.Click.Add(ok);
        }

        if (cancel != null)
        {
            box.btnCancel.Click.Add(cancel);
        }

        box.SetPopup();
        return box;
    }
}
