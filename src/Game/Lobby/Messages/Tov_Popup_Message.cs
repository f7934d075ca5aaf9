/*
 * Copies message and buttonCount into the view once, in SetPopup, so both must be set before it
 * runs.
 */
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A text with an OK, with OK and Cancel, or without any button.</summary>
public sealed class Tov_Popup_Message : Tov_Popup
{
    public Text strMsg;
    public Button btnOk;
    public Button btnCancel;

    [State]
    public string message = "";

    [State]
    public int buttonCount = 1;

    public override void SetPopup()
    {
        strMsg.Value = message;
        btnOk.Node.SetActive(buttonCount > 0);
        btnCancel.Node.SetActive(buttonCount > 1);
        if (buttonCount == 1)
        {
            // A lone OK takes Cancel's Y, with X at 0.
            btnOk.Node.LocalPosition = btnCancel.Node.LocalPosition with { X = 0 };
        }

        // Each action is looked up at the click, so it may be set after this; null does nothing.
        btnOk.Click.Add(() => actionOk?.Invoke());
        btnCancel.Click.Add(() => actionCancel?.Invoke());
    }
}
