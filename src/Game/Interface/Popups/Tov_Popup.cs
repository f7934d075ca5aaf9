using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The content of a popup, opened by <see cref="Popups"/>. The buttons that its template names are bound here: each closes the popup and then runs
/// the opener's action. Enter presses OK or, if OK does harm, the button that cancels. The back key closes the popup without an action.
/// A text field in it has the focus from the start.
/// </summary>
public class Tov_Popup : Component
{
    public Button? btnOk;

    /// <summary>Two buttons that cancel. The second one is usually the cross in the corner.</summary>
    public Button? btnCancel, btnClose;

    [State]
    public Action? actionOk;

    [State]
    public Action? actionCancel;

    /// <summary>Runs once when the popup has been closed, whether by a button, by the back key or by code.</summary>
    [State]
    public Action? closed;

    /// <summary>The kind of popup, as its opener has named it. Reserved: nothing reads it.</summary>
    [State]
    public Tov_PopupType popupType;

    /// <summary>Whether the popup opens with the effect <see cref="effectName"/> of package "popup". No popup does.</summary>
    public bool isEffect;

    public string effectName = "";

    /// <summary>Shows what the opener has filled in. It may be called again to refresh the popup.</summary>
    public virtual void SetPopup()
    {
    }

    /// <summary>Runs before the back key closes the popup.</summary>
    public virtual void Back()
    {
    }

    public virtual void Close() => Tov_MessageManager.InstanceOrNone?.ClosePopup(this);

    /// <summary>Prepares the buttons, the keys and the text field, before the opener fills the popup.</summary>
    internal void BindButtons()
    {
        Bind(btnOk, PressOk);
        Bind(btnCancel, PressCancel);
        Bind(btnClose, PressClose);
        if (!Node.GetAllBelow<Button>().Exists(HearsEnter))
        {
            Button? harmless = btnOk is { Harms: false } ? btnOk : btnCancel ?? btnClose;
            harmless?.Keys = ButtonKeys.Enter;
        }

        // A text field below the popup must not go on taking what is typed.
        Stage.Input.EndTyping();
        Node.GetBelow<InputField>()?.BeginEdit();
    }

    /// <summary>Runs when OK is pressed. A popup that stays open then, for example until the server has answered, overrides it.</summary>
    protected virtual void PressOk()
    {
        Close();
        actionOk?.Invoke();
    }

    protected virtual void PressCancel()
    {
        Close();
        actionCancel?.Invoke();
    }

    protected virtual void PressClose() => PressCancel();

    private static bool HearsEnter(Button button) => button.Keys.HasFlag(ButtonKeys.Enter);

    private void Bind(Button? button, Action press) => button?.Click.Add(() =>
    {
        // A closed popup still shows while it fades, but its buttons do nothing any more.
        if (!IsDestroyed)
        {
            press();
        }
    });
}
