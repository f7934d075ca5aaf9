using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A text with an OK, with OK and Cancel, or without any button.</summary>
public sealed class Tov_Popup_Message : Tov_Popup
{
    /// <summary>The height of the paper without its text.</summary>
    private const float Margins = 172;

    public Text strMsg;

    /// <summary>The label of the OK button.</summary>
    public Text verb;

    /// <summary>The label of the other button.</summary>
    public Text? other;

    public Node paper;

    [State]
    public string message = "";

    /// <summary>1 for OK alone, 2 for OK and Cancel, 0 for no button.</summary>
    [State]
    public int buttonCount = 1;

    public override void SetPopup()
    {
        strMsg.Value = message;
        Place place = paper.UsePlace();
        place.Size = place.Size with { Y = MathF.Round(strMsg.PreferredSize(strMsg.Node.Place!.ActualSize.X).Y) + Margins };
        btnOk?.Node.SetActive(buttonCount > 0);
        btnCancel?.Node.SetActive(buttonCount > 1);
        if (buttonCount == 1 && btnOk != null && btnCancel != null)
        {
            // In the template the two stand side by side. A single button stands in the middle.
            btnOk.Node.LocalPosition = btnCancel.Node.LocalPosition with { X = 0 };
        }
        else if (buttonCount == 0)
        {
            // To leave room for the buttons, the text stands above the middle of the paper by half the height of that room. Now it needs no such room.
            // A message is filled only once, so the text is still where the template has put it.
            Place text = strMsg.Node.UsePlace();
            var buttonRoom = new Vector2(0, 2 * text.Position.Y);
            place.Size -= buttonRoom;
            text.Position = Vector2.Zero;

            // The text stretches with the paper, so this keeps its height.
            text.Size += buttonRoom;
        }
    }

    protected override void PressOk() => Answer(actionOk);

    protected override void PressCancel() => Answer(actionCancel);

    /// <summary>Runs the action and then closes the box, even if the action fails. Other popups close first.</summary>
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
