using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// The content of a popup. Whoever opens it fills its fields, sets what its buttons do, and calls <see cref="SetPopup"/>. Those actions close it,
/// through the message service; the back key closes it without them.
/// </summary>
public class Tov_Popup : Component
{
    public Tov_PopupType popupType;

    /// <summary>Brings the effect <see cref="effectName"/> of package "popup" along.</summary>
    public bool isEffect;

    public string effectName = "";

    [State]
    public Action? actionOk;

    [State]
    public Action? actionCancel;

    /// <summary>Shows what was filled in and binds the buttons.</summary>
    public virtual void SetPopup()
    {
    }

    /// <summary>The back key is about to close the popup.</summary>
    public virtual void Back()
    {
    }
}
