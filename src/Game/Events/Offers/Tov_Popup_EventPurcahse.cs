using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks whether to buy an offer.</summary>
public sealed class Tov_Popup_EventPurcahse : Tov_Popup
{
    public Text messageText, costText;

    [State]
    public string title = "", cost = "";

    public override void SetPopup()
    {
        messageText.Value = $"<size=28>{title}</size>\n{Tov_Language.STR("value_event_purchase")}";
        costText.Value = cost;

        // Money is only paid by a click.
        btnOk!.Keys = ButtonKeys.None;
    }

    /// <summary>Does what Cancel does. Reserved: nothing calls it.</summary>
    public void ClosePopup() => PressCancel();
}
