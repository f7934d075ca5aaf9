using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Asks whether an upgrade is to be reset for gems.</summary>
public sealed class Tov_Popup_PvpUpgradeReset : Tov_Popup
{
    public Picture icon;
    public Text skillName, returnFame;
    public PriceButton useGem;

    [State]
    public Tov_PvpUpgradeInfo upgradeInfo;

    public override void SetPopup()
    {
        PvpUpData.Param row = upgradeInfo.Row;

        // The pictures count from 0, and the upgrades from 1.
        icon.Sprite = Tov_AssetLoader.Instance.GetSpriteFromFile("menuui", $"pvpup{upgradeInfo.id - 1:00}");
        skillName.Value = $"{Tov_Language.STR_Data(row.name)} {Format.Level(upgradeInfo.level)}";

        // The list has a price for every level. It begins with level 0, which costs nothing.
        IEnumerable<int> pricesToPresentLevel = row.point.Take(upgradeInfo.level + 1);
        int famePaid = pricesToPresentLevel.Sum();
        returnFame.Value = Tov_Language.STR("value_popup_pvpupgrade_reset", Format.Number(famePaid));
        useGem.Show(Tov_Property.Gem, row.reset);
    }
}
