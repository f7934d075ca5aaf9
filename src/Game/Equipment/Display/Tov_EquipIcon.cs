using System.Globalization;
using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A piece of equipment as a small card, wherever one is shown. Its template is <c>treasureicon/EqupIcon</c>.</summary>
public sealed class Tov_EquipIcon : Component
{
    /// <summary>Stands for no element. A piece gets its element when the player gets it, so the rows of the tables have none.</summary>
    public const int NoElement = -1;

    private const string Package = "treasureicon";

    /// <summary>The names of the frames, by rank.</summary>
    private static readonly string[] spWorth =
        ["UI_Equip_RareBox00", "UI_Equip_RareBox01", "UI_Equip_RareBox02", "UI_Equip_RareBox03", "UI_Equip_RareBox04", "UI_Equip_RareBox05"];

    public Picture equipIcon;

    /// <summary>The frame in the colour of the rank, and the background inside it.</summary>
    public Picture worth, ground;

    /// <summary>The background of each rank.</summary>
    public Sprite[] grounds = [];

    public Text level;
    public Picture element;
    public Node lockIcon, newIcon;

    /// <summary>A crown. Reserved: nothing shows it.</summary>
    public Node special;

    /// <summary>The picture of a piece alone.</summary>
    /// <param name="equipId">The piece's id in the equipment table.</param>
    public static Sprite? Picture(int equipId) =>
        Tov_AssetLoader.Instance.GetSpriteFromFile(Package, equipId.ToString(CultureInfo.InvariantCulture));

    /// <summary>Shows a piece that isn't in the inventory.</summary>
    /// <param name="equipId">The piece's id in the equipment table.</param>
    /// <param name="grade">The rank, 0 to 5, which other places call its worth.</param>
    /// <param name="level">The level. For 0 the card shows no number.</param>
    /// <param name="element">The element, 0 to 3, or <see cref="NoElement"/>.</param>
    public void SetIcon(int equipId, int grade, int level, int element)
    {
        Tov_AssetLoader assets = Tov_AssetLoader.Instance;
        equipIcon.Sprite = Picture(equipId);
        worth.Sprite = assets.GetSpriteFromFile(Package, spWorth[grade]);
        ground.Sprite = grounds[grade];
        this.level.Value = level > 0 ? EquipTexts.Level(level) : "";
        this.element.Node.SetActive(element >= 0);
        if (element >= 0)
        {
            this.element.Sprite = HeroBadges.Element(element);
        }

        Lock(false);
        NewIcon(false);
        Special(false);
    }

    public void SetIcon(Tov_InvenEquipData entry)
    {
        SetIcon(entry.equipId, entry.grade, entry.level, entry.element);
        Lock(entry.isLock);
        NewIcon(entry.isNew);
    }

    public void NewIcon(bool on) => newIcon.SetActive(on);

    public void Lock(bool on) => lockIcon.SetActive(on);

    public void Special(bool on) => special.SetActive(on);

    // The rest is reserved: nothing uses it.

    /// <summary>Makes the picture pale.</summary>
    public void SetTransparent() => equipIcon.Colour = Colour.White.WithAlpha(0.7f);
}
