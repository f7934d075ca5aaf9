using Hollin.TovRPG.Server;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>
/// The equipment menu and its popups. An id such as 10502 names a piece of equipment: weapons begin with 1, 05 is the grade, and 02 the model.
/// </summary>
internal sealed class EquipmentPages : PageFamily
{
    private const string Upgrading = "tap pieces/equip10502\ntap upgrade\ntap materials/equip10402\n";
    private const string Crafting = "tap craftTab\ntap material2\n";
    private const string PickThree = "tap combineTab\ntap spares/equip20103\ntap spares/unpicked\ntap spares/unpicked\n";
    private const string CombineFive = PickThree + "tap spares/unpicked\ntap spares/unpicked\ntap combine\n";

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("equip-list", ""),
        new GamePage("equip-empty") { Days = 0, Menu = Tov_MenuType.Equipment },
        Page("equip-sell", "tap pieces/equip10502\ntap sell"),
        Page("equip-upgrade", Upgrading, seconds: 3),
        Page("equip-upgraded", Upgrading + "tap materials/equip10301\ntap forgeIt\nwait prize"),
        new GamePage("equip-failed") { Menu = Tov_MenuType.Equipment, Open = TellFailure },
        Page("equip-craft", Crafting),
        Page("equip-hammer", Crafting + "tap craft", seconds: 0.5f),
        Page("equip-crafted", Crafting + "tap craft\nwait ok"),
        Page("equip-combine", PickThree),
        Page("equip-combine-question", CombineFive),
        Page("equip-combined", CombineFive + "tap ok\nwait prize"),

        // After 30 days there are more pieces to choose from.
        new GamePage("equip-wear") { Days = 30, Open = static () => OpenSlot() },
        new GamePage("equip-change") { Days = 30, Open = ChooseAnother },
    ];

    private static GamePage Page(string name, string steps, float seconds = 1.6f) =>
        new(name) { Menu = Tov_MenuType.Equipment, Prepare = Stock, Steps = steps, Seconds = seconds };

    /// <summary>Gives the account materials and pieces of which the pages make something.</summary>
    private static void Stock(Call call)
    {
        call.Give(Tov_Property.GoldCoin, 50_000);
        call.SetAmount(Tov_Property.Equip_Material_2, 11);
        call.SetAmount(Tov_Property.Equip_Material_4, 5);
        call.GivePiece(10502).reinforce = 1;
        call.GivePiece(10402).is_new = 1;
        call.GivePiece(10301);
        call.GivePiece(30405).is_lock = 1;
        for (int model = 1; model <= 5; model++)
        {
            call.GivePiece(20100 + model);
        }
    }

    private static void TellFailure()
    {
        Tov_InvenEquipData anyPiece = Tov_UserInfo.Instance.equipInven.GetItems()[0];
        Popups.Open<Tov_Popup_EquipLevelUpFailed>(popup => popup.equipData = anyPiece);
    }

    private static Tov_Popup_EquipmentEquip? OpenSlot()
    {
        Tov_InvenHeroData hero = Tov_UserInfo.Instance.heroInven.GetItems().First(static hero => hero.equipInvenKey[0] > 0);
        return Popups.Open<Tov_Popup_EquipmentEquip>(popup => (popup.heroId, popup.invenId) = (hero.invenKey, hero.equipInvenKey[0]));
    }

    /// <summary>Chooses another weapon than the one that the hero has, so that the two are compared.</summary>
    private static void ChooseAnother() =>
        OpenSlot()?.SelectItem(Tov_UserInfo.Instance.equipInven.BestFirst().First(static piece => piece is { type: 0, isEquiped: false, privateHero: <= 0 }));
}
