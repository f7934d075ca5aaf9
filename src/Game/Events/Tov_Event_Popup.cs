using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// What the popups of package "event" share. <see cref="Tov_GameEventManager"/> opens most of them and is told when they close. The lobby opens the others.
/// </summary>
public class Tov_Event_Popup : Tov_Popup
{
    public Button closeButton;

    /// <summary>The button that closes the popup for the rest of the day. It shows only if the opener has set an action for it.</summary>
    public Button? dayViewButton;

    /// <summary>Runs when the player wants to see no more of the popup today, and gets true.</summary>
    [State]
    public Action<bool>? actionCheckDayView;

    /// <summary>The event that the popup shows. Reserved: nothing reads it.</summary>
    [State]
    public Tov_GameEventManager.Tov_GameEventInfo? eventInfo;

    /// <summary>The row of the event shops that the popup was opened for.</summary>
    [State]
    public EventShopData.Param? shopRow;

    /// <summary>The page to open first. From then on it is the open one, so that the popup shows it again after midnight.</summary>
    [State]
    public int deep;

    /// <summary>
    /// Whether the player comes back to <see cref="deep"/>. Otherwise page 0 gives way to one on which something waits. Only the event shop is opened so.
    /// </summary>
    [State]
    public bool isReturn;

    /// <summary>Whether the player wants to see no more of the popup today. Reserved: nothing reads it.</summary>
    [State]
    public bool bDayView;

    /// <summary>Runs when the popup closes, whichever way.</summary>
    public Action? actionClose
    {
        get => closed;
        set => closed = value;
    }

    public override void SetPopup() => dayViewButton?.Node.SetActive(actionCheckDayView != null);

    /// <summary>Closes the popup for the rest of the day.</summary>
    public virtual void ViewOnceClose()
    {
        bDayView = true;
        actionCheckDayView?.Invoke(bDayView);
        Close();
    }

    protected override void OnCreated()
    {
        closeButton.Keys = ButtonKeys.Enter;
        closeButton.Click.Add(Close);
        dayViewButton?.Click.Add(ViewOnceClose);
    }
}

/// <summary>The server's news of an update.</summary>
public sealed class Tov_Event_Notice_Update : Tov_Event_Popup
{
    public Text notice;

    public override void SetPopup()
    {
        base.SetPopup();
        notice.Value = Text.Escape(Tov_GameEventManager.Instance.updateNotice);
    }
}
