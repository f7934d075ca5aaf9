using Hollin.TovRPG;
using Tests.Data;
using Xunit;

namespace Tests.Lobby;

public sealed class BannerTests
{
    [Fact]
    public void Banners_take_turns_and_a_press_opens_the_offer_that_shows()
    {
        const int SecondsPerBanner = 10;
        using var lobby = new LobbyStage();
        EventShopData.Param[] offers = [.. Tov_Data.Instance.GetEventShopData().Where(static row => row.type > 0)];
        using var content = new PackageFolder();
        const string Banner = """<object size="10"><Picture/><Button/><Tov_EventBanner size="300 100"/></object>""";
        const string Offer = """<object id="offer" stretch="0"><Button/><Tov_Event_Popup closeButton="#offer"/></object>""";
        content.Add("event", [.. offers.SelectMany(static row => new[] { ($"template/{row.banner}", Banner), ($"template/{row.popup}", Offer) }).Distinct()]);
        Tov_AssetLoader.Instance.loadedBundle["event"] = lobby.Stage.Packages.Open("event", content.Path);
        var banners = lobby.Stage.Create("Banners").Add<Tov_LobbyBannerManager>();
        banners.bannerPos = lobby.Messages.PopupRoot!;
        banners.SetBanners();

        // All have had their turn, and the first one a second turn.
        lobby.Stage.RunSeconds((SecondsPerBanner * (offers.Length + 1)) + 1);
        Assert.Equal([banners.bannerObject[1]], banners.bannerObject.Where(static banner => banner.IsActive));
        lobby.Tap($"banner{offers[1].id}");
        Assert.Equal(offers[1].popup, banners.popup?.Node.Name);
        banners.BackButton();
        Assert.False(banners.isOpenPopup);
    }
}
