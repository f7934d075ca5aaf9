namespace Hollin.TovRPG;

/// <summary>The first page of the equipment menu: the list, and beside it the selected piece.</summary>
public sealed class Tov_EquipInfoTab : Tov_TabPanelUI
{
    public Tov_EquipInvenUI invenUI;
    public Tov_EquipInfoUI infoUI;

    public override void InitPanel()
    {
        invenUI.Init(SelectItem);
        infoUI.Init();
        infoUI.actionLock = invenUI.LockItem;
        infoUI.actionReset = Reset;
    }

    public override void Open() => invenUI.SetInven();

    /// <param name="piece">None when the list is empty.</param>
    public void SelectItem(Tov_InvenEquipData? piece)
    {
        if (piece == null)
        {
            infoUI.Init();
        }
        else
        {
            infoUI.SetInfo(piece);
        }
    }

    /// <summary>Lists the pieces again after some have changed or gone. The selected one stays selected if it is still there.</summary>
    public void Reset()
    {
        invenUI.ResetInven(invenUI.selectItem);

        // The menu writes how many pieces there are.
        (menuUI as Tov_EquipmentUI)?.ResetInven();
    }
}
