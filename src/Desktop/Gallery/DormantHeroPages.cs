using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>What belongs to heroes, equipment and the shop, but is opened by no screen.</summary>
internal sealed class DormantHeroPages : PageFamily
{
    private const int Cinder = 1001;

    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("OverPowerLevelUP", static () => Popups.Open<Tov_Popup_OverPowerLevelUP>(static popup => popup.heroData = Overpowered(steps: 2))),
        Page("OverPowerMax", static () => Popups.Open<Tov_Popup_OverPowerMax>(static popup => popup.heroData = Overpowered(steps: 5))),
        Page("OverpowerGuide", static () => Popups.Open<Tov_Popup_OverpowerGuide>(static popup => popup.heroId = Cinder)),
        Page("ComposeMaxMileage", ShowGauge),
        Page("MaterialSell", static () => Popups.Open<Tov_Popup_MaterialSell>(static popup => popup.amount.Value = 0.5f)),
        Page("MaterialSellResult", static () => Popups.Open<Tov_Popup_MaterialSellResult>(static popup => popup.gold = 1_200)),
        Page("BlacksmithLevelupReward", static () => Popups.Open<Tov_Popup_BlacksmithLevelupReward>()),

        // The banners hang on a page of the shop, which is there once the server has answered and the busy sign is gone.
        new GamePage("dormant-draw-banners") { Menu = Tov_MenuType.Shop, Steps = "tap toDraws\ngone busy", Open = ShowBanners },
    ];

    private static GamePage Page(string name, Action open) => new($"popup-{name}") { Open = open, Seconds = 2 };

    /// <summary>Cinder, who is of rank C, with four stars and some steps of overpower.</summary>
    private static Tov_InvenHeroData Overpowered(int steps) => new() { heroId = Cinder, worth = 1, grade = 4, overpower = steps };

    private static void ShowGauge()
    {
        const int RankB = 2;
        Tov_UserInfo.Instance.heroComposeMileage[RankB] = 5;
        Popups.Open<Tov_Popup_ComposeMaxMileage>(static popup => popup.worth = RankB);
    }

    private static void ShowBanners() => Tov_MainUI.Instance.curMenu!.Node.GetBelow<Tov_ShopPanel_Gatcha>()!.SetBanners();
}
