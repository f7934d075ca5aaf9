using Hollin.TovRPG.Server;
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>The calendar, the tracks, the event shop and the offers.</summary>
internal sealed class EventPages : PageFamily
{
    private const string Calendar = "tap calendar\nwait closeCalendar\n", Shop = "tap events\nwait closeEventShop\n", Packages = Shop + "tap packagesTab\n";

    /// <summary>Waits until the lobby has loaded all events. The last answer lights this mark.</summary>
    private const string Loaded = "wait events/mark";

    // Rows of the event shop's table.
    private const int FirstOffer = 1, WeeklyPackages = 10;

    /// <summary>A package of the tour's first stop.</summary>
    private const int TourPackage = 112;

    public override IEnumerable<GalleryPage> Pages =>
    [
        new GamePage("event-month") { Prepare = Stamps(week: 3), Steps = Calendar, Seconds = 3 },
        new GamePage("event-stamp") { Prepare = Stamps(week: 3), Steps = Calendar + "tap weekTab", Seconds = 0.75f },
        new GamePage("event-week") { Prepare = Stamps(week: 7), Steps = Calendar + "tap weekTab", Seconds = 3 },
        new GamePage("event-festival") { Prepare = Celebrate, Steps = Calendar + "tap festivalTab" },
        new GamePage("event-notice") { Days = 0, Steps = Loaded, Open = static () => Tov_LobbyUI.InstanceOrNone!.OnNoticeUpdateOpen() },
        new GamePage("event-special") { Open = OpenSpecial },
        new GamePage("event-challenge") { Prepare = Celebrate, Steps = "wait track\ntap track" },
        new GamePage("event-newcomer") { Days = 2, Steps = "wait newbie/mark\ntap newbie" },
        new GamePage("event-newcomer-map") { Days = 2, Menu = Tov_MenuType.ScenarioMap, Steps = "wait newbie/mark", Seconds = 2 },
        new GamePage("event-packages") { Steps = Packages },
        new GamePage("event-packages-closed") { Days = 0, Steps = Packages },
        new GamePage("event-contents") { Steps = Packages + "tap first/buy" },
        new GamePage("event-pass-days") { Prepare = static call => call.Get<Passes>().visits = 2, Steps = Shop + "tap passesTab", Seconds = 3 },
        new GamePage("event-pass-levels") { Prepare = Bought(EventShopItem.LevelPass), Steps = Shop + "tap passesTab\ntap levelPassTab", Seconds = 3 },
        new GamePage("event-tour") { Prepare = Bought(TourPackage), Steps = Shop + "tap tourTab" },
        new GamePage("event-tour-locked") { Steps = Shop + "tap tourTab\ntap stop3Tab" },
        new GamePage("event-single") { Steps = Loaded, Open = Row(WeeklyPackages) },
        new GamePage("event-offer") { Steps = Loaded, Open = Row(FirstOffer) },
        new GamePage("event-offer-ending") { Steps = Loaded, Open = static () => OpenSale(TimeSpan.FromHours(53)) },
        new GamePage("event-offer-ended") { Steps = Loaded, Open = static () => OpenSale(TimeSpan.Zero) },
        new GamePage("event-offer-question") { Open = AskAboutOffer },
    ];

    /// <summary>Puts stamps on the two cards of the calendar. That of the month has the same in all pictures.</summary>
    private static Action<Call> Stamps(int week) => call =>
    {
        Attendance cards = call.Get<Attendance>();
        cards.month = new() { stamps = 11 };
        cards.week = new() { stamps = week };
    };

    /// <summary>Delivers goods as if the player had bought them.</summary>
    private static Action<Call> Bought(int goods) => call => CashGoods.All(call).First(row => row.Tid == goods).Deliver(call);

    /// <summary>Opens the popup of a row of the event shop's table.</summary>
    private static Action Row(int id) => () => Tov_GameEventManager.Instance.OpenEventShopPopup(id);

    private static void AskAboutOffer()
    {
        EventShopData.Param row = Tov_Data.Instance.GetEventShopData(FirstOffer)!;
        Tov_EventPopup popup = Popups.OpenEvent<Tov_EventPopup>(row.popup, offer => offer.shopRow = row)!;

        // This is what a press on the goods does. It asks before it buys them.
        popup.OnPurchase(row.gid[0]);
    }

    /// <summary>Opens an offer that comes to an end. No offer in the table does, so the first one gets an end while its popup is filled.</summary>
    private static void OpenSale(TimeSpan left)
    {
        EventShopData.Param row = Tov_Data.Instance.GetEventShopData(FirstOffer)!;
        EventShopItem.Param goods = Tov_Data.Instance.GetEventShopItem(row.gid[0])!;
        string endless = goods.endtime;

        // The table has a sign before each time, so that programs for tables take it for text.
        goods.endtime = "'" + Wire.WriteTime(Stage.Current.Clock.Now + left);
        Popups.OpenEvent<Tov_EventPopup>(row.popup, offer => offer.shopRow = row);
        goods.endtime = endless;
    }

    private static void Celebrate(Call call)
    {
        Festival festival = call.Get<Festival>();
        festival.lanterns = 58;
        festival.stagesWon = 52;

        // The first reward of each track is taken already.
        festival.lanternsTaken = [1];
        festival.missionsTaken = [1];
    }

    private static void OpenSpecial()
    {
        // Two days have brought a gift before, and today's has just come.
        Tov_UserInfo.Instance.dayCount = 2;
        Popups.OpenEvent<Tov_Event_Attendance_sp>("Evt_Attendance2_Popup", static card => card.rewardResult = 1);
    }
}
