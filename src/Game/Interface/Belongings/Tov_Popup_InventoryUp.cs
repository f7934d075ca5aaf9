using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks whether the player wants to spend gems on more slots. <see cref="InventoryExpansion"/> opens it.</summary>
public sealed class Tov_Popup_InventoryUp : Tov_Popup
{
    public Text titleText, infoText, curCount, nextCount;
    public Picture icon;
    public PriceButton cost;

    /// <summary>The inventory, <see cref="InventoryExpansion.Heroes"/> or <see cref="InventoryExpansion.Equipment"/>, and its present size.</summary>
    [State]
    public int type, curCountNum;

    /// <summary>The size that is on offer.</summary>
    [State]
    public InvenUpgradeInfoData.Param invenUpData;

    public override void SetPopup()
    {
        bool forHeroes = type == InventoryExpansion.Heroes;
        string gain = Tov_Language.STR_C("value_popup_Inventory_up", Ink.Gain, Format.Number(invenUpData.count - curCountNum));
        titleText.Value = Tov_Language.STR(forHeroes ? "value_popup_Inventory_Name_1" : "value_popup_Inventory_Name_2");
        infoText.Value = $"{titleText.Value}{gain}\n{Tov_Language.STR("value_popup_Inventory_up_confirm")}";
        icon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", forHeroes ? "menu-Hero" : "menu-Equipment");
        curCount.Value = Format.Number(curCountNum);
        nextCount.Value = Format.Number(invenUpData.count);
        cost.Show(Tov_Property.Gem, invenUpData.cost);

        // A press without enough gems closes the popup. The toast then says why.
        cost.WhenShort = () =>
        {
            Close();
            Tov_MainUI.Instance.ShortagePopup((int)Tov_Property.Gem);
        };
    }
}
