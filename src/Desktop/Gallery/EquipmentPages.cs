namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The equipment menu and its popups.</summary>
internal sealed class EquipmentPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("equip-wear") { Days = 30, Open = OpenSlot },
    ];

    private static void OpenSlot()
    {
        Tov_InvenHeroData hero = Tov_UserInfo.Instance.heroInven.GetItems().First(static hero => hero.equipInvenKey[0] > 0);
        Popups.Open<Tov_Popup_EquipmentEquip>(popup => (popup.heroId, popup.invenId) = (hero.invenKey, hero.equipInvenKey[0]));
    }
}
