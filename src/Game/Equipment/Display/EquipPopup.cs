using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A popup about one piece of equipment, which it shows.</summary>
public abstract class EquipPopup : Tov_Popup
{
    public Tov_EquipIcon equipIcon;

    [State]
    public Tov_InvenEquipData equipData;

    public override void SetPopup() => equipIcon.SetIcon(equipData);
}
