using Hollin.TovRPG;
using Tests.Data;
using Xunit;

namespace Tests.Lobby;

/// <summary>The banners for which the shop has a place. No screen starts them at present, so the test does.</summary>
public sealed class BannerTests
{
    [Fact]
    public void Banners_take_turns_and_a_press_opens_the_offer_that_shows()
    {
        const int SecondsPerBanner = 10;
        using var lobby = new LobbyStage();
        EventShopData.Param[] offers = [.. Tov_Data.Instance.GetEventShopData().Where(static row => row.type > 0)];
        using PackageFolder content = Templates(offers);
        Tov_AssetLoader.Instance.loadedBundle["event"] = lobby.Stage.Packages.Open("event", content.Path);
        var strip = lobby.Stage.Create("Banners").Add<Tov_LobbyBannerManager>();
        strip.bannerPos = lobby.Messages.PopupRoot!;
        strip.SetBanners();

        // All have had their turn, and the first one a second turn, so the second one shows again.
        lobby.Stage.RunSeconds((SecondsPerBanner * (offers.Length + 1)) + 1);
        Assert.Equal([strip.bannerObject[1]], strip.bannerObject.Where(static banner => banner.IsActive));
        lobby.Tap($"banner{offers[1].id}");
        Assert.Equal(offers[1].popup, strip.popup?.Node.Name);
        strip.BackButton();
        Assert.False(strip.isOpenPopup);
    }

    /// <summary>A package with a small banner and a small popup for each offer, in place of the game's own. Offers may share them, as they do there.</summary>
    private static PackageFolder Templates(EventShopData.Param[] offers)
    {
        var content = new PackageFolder();
        const string Banner = """<object size="10"><Picture/><Button/><Tov_EventBanner size="300 100"/></object>""";
        const string Popup = """<object id="offer" stretch="0"><Button/><Tov_Event_Popup closeButton="#offer"/></object>""";
        IEnumerable<(string, string)> banners = offers.Select(static row => ($"template/{row.banner}", Banner));
        IEnumerable<(string, string)> popups = offers.Select(static row => ($"template/{row.popup}", Popup));
        content.Add("event", [.. banners.Concat(popups).Distinct()]);
        return content;
    }
}
