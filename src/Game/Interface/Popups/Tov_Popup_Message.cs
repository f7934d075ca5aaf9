using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A text with an OK, with OK and Cancel, or without any button.</summary>
public sealed class Tov_Popup_Message : Tov_Popup
{
    public Text strMsg;

    [State]
    public string message = "";

    [State]
    public int buttonCount = 1;

    public override void SetPopup()
    {
        strMsg.Value = message;
        btnOk?.Node.SetActive(buttonCount > 0);
        btnCancel?.Node.SetActive(buttonCount > 1);
        if (buttonCount == 1 && btnOk != null && btnCancel != null)
        {
            btnOk.Node.LocalPosition = btnCancel.Node.LocalPosition with { X = 0 };
        }
    }

    protected override void PressOk() => Answer(actionOk);

    protected override void PressCancel() => Answer(actionCancel);

    private void Answer(Action? action)
    {
        try
        {
            action?.Invoke();
        }
        finally
        {
            Tov_MessageManager.InstanceOrNone?.MessagePopupClose(this);
        }
    }
}
