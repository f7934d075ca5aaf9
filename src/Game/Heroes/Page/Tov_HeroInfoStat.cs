using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The first tab of a hero's page: the stats, and the four pieces that the hero wears.</summary>
public sealed class Tov_HeroInfoStat : Component
{
    public HeroStatLines lines;

    /// <summary>The hero's weapon, armour, helmet and ring.</summary>
    public Tov_EquipIcon[] equipIcons = [];

    [State]
    public Tov_InvenHeroData heroData;

    /// <summary>Runs whenever the hero's equipment may have changed, also when the player has only looked at the list.</summary>
    [State]
    public Action? ResetStat;

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    public void SetInfo(Tov_InvenHeroData hero)
    {
        heroData = hero;
        SetHeroStat();
        SetEquipInfo();
    }

    public void SetHeroStat() => lines.Show(heroData);

    public void SetEquipInfo()
    {
        IEnumerable<Tov_InvenEquipData?> worn = heroData.equipInvenKey.Select(Player.equipInven.GetItem);
        foreach ((Tov_EquipIcon icon, Tov_InvenEquipData? piece) in equipIcons.Zip(worn))
        {
            icon.Node.SetActive(piece != null);
            if (piece != null)
            {
                icon.SetIcon(piece);
            }
        }
    }

    /// <summary>Lists the pieces for one of the hero's slots, which count from 0.</summary>
    public void OnEquipEquipment(int slot) => Popups.Open<Tov_Popup_EquipmentEquip>(popup =>
    {
        popup.invenId = heroData.equipInvenKey[slot];

        // In spite of its name, this field holds the key in the inventory.
        popup.heroId = heroData.invenKey;
        popup.slot = slot;
        popup.closed = CloseEquip;
    });

    /// <summary>Shows what the hero wears now.</summary>
    public void CloseEquip()
    {
        SetInfo(heroData);
        ResetStat?.Invoke();
    }

    /// <summary>Takes off everything that the hero wears.</summary>
    public void OnRemoveAllEquip()
    {
        Tov_InvenHeroData hero = heroData;
        if (hero.equipInvenKey.All(static key => key <= 0))
        {
            Popups.Toast(Tov_Language.STR("value_menu_equip_empty"));
            return;
        }

        this.Ask(
            new Tov_NetEquipAllRelease { data = new() { user_general_idx = hero.invenKey } },
            apply: _ => TakeOffAll(hero),
            show: _ => CloseEquip());
    }

    private static void TakeOffAll(Tov_InvenHeroData hero)
    {
        HeroParting.FreeEquipment(hero.equipInvenKey);
        Array.Clear(hero.equipInvenKey);
        Player.RefreshBattlePoints();
    }
}
