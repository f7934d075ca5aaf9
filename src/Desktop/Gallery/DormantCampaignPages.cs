using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>What the lobby and the campaign have, but no screen opens.</summary>
internal sealed class DormantCampaignPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("dormant-campaign-widgets") { Open = ShowWidgets },
    ];

    private static void ShowWidgets()
    {
        Node page = Tov_AssetLoader.Instance.InstantiateFromFile("dev", "campaign-widgets")!;
        const int Cinder = 1001, Brasswell = 2017, Rill = 3001;
        page.GetBelow<Tov_GameOverHeroUI>()!.SetHero([Cinder, Brasswell, Rill]);
        page.GetBelow<Tov_ResultItemBox>()!.SetItem((int)Tov_Property.Upgrade_1, 1200);
        page.FindBelow("itemPrize")!.Get<Tov_ResultReward>()!.SetReward((int)Tov_Property.Gem, 100);
        page.FindBelow("heroPrize")!.Get<Tov_ResultReward>()!.SetReward((int)Tov_Property.Hero, Cinder);
        page.GetBelow<Tov_NaviArrowHero>()!.SetHero(Brasswell);
        page.GetBelow<Tov_TooltipInfo>()!.SetInfo(Tov_Language.STR_Data("tip_11"));
        page.GetBelow<Tov_ChatSystemBox>()!.SetMsg(type: 0, Tov_Language.STR(MessageKey.JoinedChannel, "1"));

        // Enough taps to bring the rush gauge into the bonus of its second level. They come a moment later, since the button empties its gauge when it starts.
        Tov_InGame_RushButton rush = page.GetBelow<Tov_InGame_RushButton>()!;
        rush.After(0.2f, () =>
        {
            while (rush.rushLevel < 1 || rush.gaugeRate < 0.9f)
            {
                rush.TouchDown();
            }
        });
    }
}
