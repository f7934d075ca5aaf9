using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>One piece in the spotlight, with its name and options. Its template is <c>treasureicon/equip-details</c>.</summary>
public sealed class EquipDetails : Component
{
    public Tov_EquipIcon equipIcon;
    public Text itemName;

    /// <summary>The text that tells the kind of the piece, and who may wear it.</summary>
    public Text equipType;

    /// <summary>The sign of the rank.</summary>
    public Picture worth;

    /// <summary>The light behind the piece, in the colour of its rank.</summary>
    public Picture rays;

    public EquipOptionLines options;

    /// <summary>Shows one of the player's pieces, and tells whether it suits the element of its wearer.</summary>
    /// <param name="piece">The piece.</param>
    /// <param name="wearer">The hero who wears the piece or may put it on, if there is one.</param>
    public void Show(Tov_InvenEquipData piece, Tov_InvenHeroData? wearer)
    {
        equipIcon.SetIcon(piece);
        options.Show(piece);
        ShowHead(EquipTexts.NameLine(piece), piece.type, piece.grade, piece.privateHero);
        if (wearer?.element == piece.element)
        {
            string bonus = HeroStatLines.Percent(HeroStatistics.OwnElementBonus, "0");
            equipType.Value += " · " + Tov_Language.STR("value_menu_equip_own_element", bonus);
        }
    }

    /// <summary>Shows what all pieces of a row of the table have in common.</summary>
    public void Show(TreasureData.Param row)
    {
        equipIcon.SetIcon(row.id, row.grade, level: 0, Tov_EquipIcon.NoElement);
        options.Show(row);

        // The table counts the kinds from 1.
        ShowHead(Tov_Language.STR_Data(row.name), row.type - 1, row.grade, row.hero);
    }

    /// <param name="name">The piece's name as it is written.</param>
    /// <param name="kind">The kind, counted from 0.</param>
    /// <param name="rank">The rank, counted from 0.</param>
    /// <param name="onlyHero">The id of the only hero who may wear the piece, or 0.</param>
    private void ShowHead(string name, int kind, int rank, int onlyHero)
    {
        itemName.Value = name;
        string whoMayWearIt = onlyHero != 0
            ? Tov_Language.STR("value_menu_equip_private", HeroPortrait.Name(onlyHero))
            : Tov_Language.STR("value_menu_equip_public");
        equipType.Value = $"{EquipTexts.Kind(kind)} · {whoMayWearIt}";
        worth.Sprite = HeroBadges.Rank(rank);
        rays.Sprite = RankLook.Rays(rank);
    }
}
