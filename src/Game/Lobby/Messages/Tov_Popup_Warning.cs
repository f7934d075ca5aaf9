using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A question whose text stands in its template.</summary>
public sealed class Tov_Popup_Warning : Tov_Popup
{
    public Button btnOk;
    public Button btnCancel;

    public override void SetPopup()
    {
        btnOk.Click.Add(() => actionOk?.Invoke());
        btnCancel.Click.Add(() => actionCancel?.Invoke());
    }
}
