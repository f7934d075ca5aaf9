using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>A row of the crafting page: how much of one material the player has, and how much a piece takes.</summary>
public sealed class Tov_MaterialInfoPanel : Component
{
    /// <summary>The number that is written behind the player's stock, as in "3/999". It isn't a limit: the player can have more.</summary>
    private const int WrittenLimit = 999;

    public Tov_MaterialIcon matIcon;
    public Picture background;

    /// <summary>The sign of the rank that the material makes.</summary>
    public Picture rank;

    public Text itemName, count, needCount;

    /// <summary>The stock, and over it what would be left after one piece.</summary>
    public Picture countGauge, useGauge;

    /// <summary>The background while the row isn't chosen, and while it is.</summary>
    public Sprite[] spBg = [];

    /// <summary>The row of the rank that the material makes.</summary>
    [State]
    public TreasureUp.Param updata;

    public int itemId => (int)Tov_Property.Equip_Material_0 + updata.grade;

    public int Stock => Tov_UserInfo.Instance.Amount((Tov_Property)itemId);

    public bool IsEnough => Stock >= updata.material;

    /// <summary>Fills the row for the material of a rank, which counts from 0.</summary>
    public void SetPanel(int grade)
    {
        updata = Tov_Data.Instance.GetTreasureUp(grade)!;
        rank.Sprite = HeroBadges.Rank(grade);
        itemName.Value = ItemIcon.Name(itemId);
        needCount.Value = Tov_Language.STR("value_menu_equip_make_material", Format.Number(updata.material));
        ResetInfo();
    }

    /// <summary>Shows the present stock, in a row that isn't chosen.</summary>
    public void ResetInfo()
    {
        Fill(matIcon);
        count.Value = Format.Fraction(Stock, WrittenLimit);
        countGauge.Fill = PartOfNeed(Stock);
        Select(false);
    }

    /// <summary>Shows whether the row is chosen, and what would then be left of the stock.</summary>
    public void Select(bool on)
    {
        background.Sprite = on ? spBg[1] : spBg[0];
        useGauge.Fill = PartOfNeed(on ? Stock - updata.material : Stock);
    }

    /// <summary>Shows in an icon as much of the stock as would go into one piece.</summary>
    public void Fill(Tov_MaterialIcon icon)
    {
        icon.SetIcon(updata.grade, Math.Min(Stock, updata.material));
        icon.Select(IsEnough);
    }

    /// <summary>An amount as a part of what one piece takes, for the gauges.</summary>
    private float PartOfNeed(int amount) => Math.Clamp((float)amount / updata.material, 0, 1);
}
