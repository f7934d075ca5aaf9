using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>The first tab of a hero's page: the stats, and the four pieces that the hero wears.</summary>
public sealed class Tov_HeroInfoStat : Component
{
    public HeroStatLines lines;

    /// <summary>The hero's weapon, armour, helmet and ring.</summary>
    public Tov_EquipIcon[] equipIcons = [];

    /// <summary>The button that takes everything off, and the one that takes its place afterwards and puts the same pieces back on.</summary>
    public Node takeOffButton, putBackButton;

    [State]
    public Tov_InvenHeroData heroData;

    /// <summary>Runs after the hero's equipment has changed.</summary>
    [State]
    public Action? ResetStat;

    /// <summary>The pieces that were taken off together last, and the hero who wore them.</summary>
    private (Tov_InvenHeroData? Hero, Tov_InvenEquipData[] Pieces) takenOff = (null, []);

    private static Tov_UserInfo Player => Tov_UserInfo.Instance;

    private bool WearsNothing => heroData.equipInvenKey.All(static key => key <= 0);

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

        bool canPutBack = WearsNothing && takenOff.Hero == heroData && takenOff.Pieces.Any(IsSpare);
        takeOffButton.SetActive(!canPutBack);
        putBackButton.SetActive(canPutBack);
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
        if (WearsNothing)
        {
            Popups.Toast(Tov_Language.STR("value_menu_equip_empty"));
            return;
        }

        Tov_InvenEquipData[] worn = [.. hero.equipInvenKey.Select(Player.equipInven.GetItem).OfType<Tov_InvenEquipData>()];
        this.Ask(
            new Tov_NetEquipAllRelease { data = new() { user_general_idx = hero.invenKey } },
            apply: _ => TakeOffAll(hero),
            show: _ =>
            {
                takenOff = (hero, worn);
                CloseEquip();

                // The second half of a double click mustn't put everything back on.
                Stage.Input.Renew(putBackButton);
            });
    }

    /// <summary>Puts the pieces back on that were taken off together.</summary>
    public void OnPutBack()
    {
        foreach (Tov_InvenEquipData piece in takenOff.Pieces.Where(IsSpare))
        {
            Tov_Popup_EquipmentEquip.RequestEquip(piece, heroData.invenKey, show: _ => CloseEquip());
        }
    }

    /// <summary>Whether the player still has a piece and nobody wears it.</summary>
    private static bool IsSpare(Tov_InvenEquipData piece) => Player.equipInven.GetItem(piece.invenKey) is { isEquiped: false };

    private static void TakeOffAll(Tov_InvenHeroData hero)
    {
        HeroParting.FreeEquipment(hero.equipInvenKey);
        Array.Clear(hero.equipInvenKey);
        Player.RefreshBattlePoints();
    }
}
