using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Shows the five pieces that are about to be combined, and which ranks may come of them.</summary>
public sealed class Tov_Popup_EquipComposition : CombineQuestion
{
    public Tov_EquipIcon[] equipIcons = [];

    [State]
    public Tov_InvenEquipData[] selectEquip = [];

    public override void SetPopup()
    {
        foreach ((Tov_EquipIcon icon, Tov_InvenEquipData piece) in equipIcons.Zip(selectEquip))
        {
            icon.SetIcon(piece);
        }

        ShowOutcome(CombineChance.Equipment, selectEquip[0].grade);
    }
}
