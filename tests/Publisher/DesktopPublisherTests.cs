using System.Globalization;
using System.Text.Json.Nodes;
using Hollin.TovRPG;
using Stagecraft;
using Tests.Data;
using Xunit;

namespace Tests.Publisher;

public sealed class DesktopPublisherTests : IDisposable
{
    /// <summary>A product of the shop for ₩1,200.</summary>
    private const string Gems = "tov.gems.1";

    /// <summary>
    /// The number of other products, which cost ₩330 each. The list of so many orders is longer than what the publisher answers in one piece.
    /// </summary>
    private const int ManyProducts = 12;

    private readonly TestSave save = new();
    private readonly PackageFolder tables = new();
    private readonly List<string> log = [];
    private Stage stage;
    private Tov_ZPSDK sdk;

    public DesktopPublisherTests()
    {
        tables.AddSheets<ShopData, ShopData.Param>([[], [new() { pid = [Gems, Gems], cost = 1200 }]]);
        tables.Add<EventShopItem, EventShopItem.Param>(
            [.. Enumerable.Range(1, ManyProducts).Select(static number => new EventShopItem.Param { pid = [Product(number)], cost = 330 })]);
        (stage, sdk) = Start();
    }

    private DesktopPublisher Publisher => stage.Service<DesktopPublisher>();

    /// <summary>The options for notifications and consent.</summary>
    private static ZenvoPlus.ZPPlugController Switches => ZenvoPlus.ZPPlugController.Instance;

    public void Dispose()
    {
        stage.Dispose();
        tables.Dispose();
    }

    [Fact]
    public void The_save_knows_the_member_behind_each_provider()
    {
        int[] newcomers = [Login("GUEST"), Login("GOOGLE", "1"), Login("FB", "1")];
        Assert.Equal(newcomers.Length, newcomers.Distinct().Count());
        Assert.All(newcomers, static id => Assert.InRange(id, 1, int.MaxValue));

        // The account was made on another machine, or by an older version, which gave its members other numbers.
        const int OfOldGuest = 409786952;
        save.Members[Tov_SNS.GUEST] = OfOldGuest;
        Restart();
        Assert.Equal(Tov_SNS.GUEST, Publisher.ProviderWithAccount(Tov_SNS.GOOGLE));
        Assert.Equal((OfOldGuest, newcomers[1]), (Login("GUEST"), Login("GOOGLE", "1")));

        // While the save can't be read, nobody knows the guest, who mustn't begin a new game.
        save.CanBeRead = false;
        bool isRefused = false;
        sdk.loginByGuest(new ZenvoPlus.ZPEventHandler { Success = Assert.Fail, Fail = _ => isRefused = true });
        Assert.True(stage.RunUntil(() => isRefused, frames: 10));
    }

    [Fact]
    public void The_terms_are_shown_at_each_start_until_the_player_agrees()
    {
        // The player refuses the first time, which quits the program, and agrees the second time.
        int asked = 0;
        bool hasQuit = false;
        stage.Device.QuitAsked += () => hasQuit = true;
        Publisher.AskConsent = answer =>
        {
            asked++;
            answer(asked == 1 ? null : new Consent(Advertising: true, AtNight: false));
        };

        sdk.CheckPublisherPolicy();
        Assert.False(hasQuit);
        Assert.True(stage.RunUntil(() => hasQuit, frames: 10));
        sdk.CheckPublisherPolicy();
        stage.RunSeconds(0.1f);

        // The third time the publisher doesn't ask, and goes on at once.
        Restart();
        Publisher.AskConsent = _ => asked++;
        sdk.CheckPublisherPolicy();
        Assert.True(stage.RunUntil(() => log.Exists(static line => line.Contains("af_permission_start", StringComparison.Ordinal)), frames: 10));
        Assert.Equal(2, asked);
        Assert.True(Publisher.isAdvertiseTerm());
        Assert.False(Publisher.isAdvertiseNightTerm());
    }

    [Fact]
    public void A_purchase_cut_off_before_its_credit_is_credited_once()
    {
        int guest = Login("GUEST");
        sdk.PurchaseGoogle(Gems, (_, _) => Assert.Fail("The program has ended by then."));

        Restart();
        int other = Login("GOOGLE", "somebody else");
        Assert.Empty(Unfinished());

        // Once the guest's account is linked to that login, both get the order.
        (save.Members[Tov_SNS.GUEST], save.Members[Tov_SNS.GOOGLE]) = (guest, other);
        Assert.Single(Unfinished());
        Login("GUEST");

        // Each program signs with a secret of its own.
        const string Secret = "another";
        Publisher.setProperties($$"""{"app_secret": "{{Secret}}"}""");
        JsonNode found = Assert.Single(Unfinished())!;
        string credited = Transaction(found);
        Assert.Equal(Receipt.Token(Gems, credited, Secret), (string)found["purchase_token"]!);

        // The program ends again after the credit and before the purchase is finished. The order keeps its number, so the server won't credit it twice.
        Restart();
        Login("GUEST");
        JsonNode order = Assert.Single(Unfinished())!;
        Assert.Equal(credited, Transaction(order));

        // Buying the same again only brings up the old order.
        Assert.Equal(credited, Transaction(Buy(Gems)));
        sdk.FinishPurchase(Gems, (string)order["pay_id"]!);

        Restart();
        Login("GUEST");
        Assert.Empty(Unfinished());
        Assert.NotEqual(credited, Transaction(Buy(Gems)));

        static string Transaction(JsonNode? order) => (string)order!["transaction_id"]!;
    }

    [Fact]
    public void A_long_answer_arrives_whole()
    {
        Login("GUEST");
        string[] products = [.. Enumerable.Range(1, ManyProducts).Select(Product)];
        foreach (string product in products)
        {
            Buy(product);
        }

        log.Clear();
        Assert.Equal(products, Unfinished().Select(static order => (string)order!["store_product_id"]!));

        // It came in pieces. No piece of it in the log shows the beginning or the end of a receipt.
        Assert.Contains(log, static line => line.StartsWith("OnEvent2 Msg", StringComparison.Ordinal));
        string token = (string)Unfinished()[ManyProducts / 2]!["purchase_token"]!;
        Assert.DoesNotContain(log, line => line.Contains(token[..20], StringComparison.Ordinal));
        Assert.DoesNotContain(log, line => line.Contains(token[^20..], StringComparison.Ordinal));
    }

    [Fact]
    public void Prices_come_from_the_tables()
    {
        JsonNode prices = Wait(result => sdk.GetPriceLocalize([Gems, Product(2), "tov.nothing"], result))!["price_old"]!;
        Assert.Equal(("₩1,200", "₩330", null), ((string)prices[Gems]!, (string)prices[Product(2)]!, (string?)prices["tov.nothing"]));
        Assert.Null(Wait(result => sdk.GetPriceLocalize(["tov.nothing"], result)));
    }

    [Fact]
    public void A_refused_purchase_leaves_no_order()
    {
        Errors.Expect("The store doesn't sell tov.nothing");
        Assert.Null(Buy("tov.nothing"));

        // The player says no.
        Publisher.AskPurchase = static (_, _, answer) => answer(false);
        Assert.Null(Buy(Gems));

        // The player says yes, but nothing can be stored. It costs nothing, and the player reads why.
        Assert.Empty(Mishap.Waiting(stage));
        Publisher.AskPurchase = static (_, _, answer) => answer(true);
        string money = Publisher.MoneyText;
        save.TakesChanges = false;
        Assert.Null(Buy(Gems));
        Assert.Empty(Unfinished());
        Assert.Equal(money, Publisher.MoneyText);
        Assert.Equal("NET_NOT_STORED", Assert.Single(Mishap.Waiting(stage)).Key);
    }

    [Fact]
    public void Pocket_money_comes_every_week_and_declines_what_it_cant_pay()
    {
        DateTime day = new(2026, 5, 1, 12, 0, 0);
        stage.Clock.Calendar = () => day;

        // A week brings ₩6,000, which pay for five purchases of ₩1,200.
        Assert.Equal([true, true, true, true, true, false], Enumerable.Range(0, 6).Select(_ => BuyAndFinish()));

        // A clock that was set back brings nothing.
        Restart();
        stage.Clock.Calendar = () => day;
        day = day.AddDays(-30);
        Assert.False(BuyAndFinish());

        // The next week's ₩6,000 come when the clock is right again. One purchase leaves ₩4,800.
        day = day.AddDays(30 + 7);
        Assert.True(BuyAndFinish());
        Assert.Equal("₩4,800", Publisher.MoneyText);

        // No more than ten weeks' money is saved up.
        day = day.AddYears(3);
        Assert.Equal("₩60,000", Publisher.MoneyText);

        bool BuyAndFinish()
        {
            if (Buy(Gems) is not { } order)
            {
                return false;
            }

            sdk.FinishPurchase(Gems, (string)order["pay_id"]!);
            return true;
        }
    }

    [Fact]
    public void Pocket_money_is_saved_up_even_if_nothing_is_bought()
    {
        DateTime day = new(2026, 5, 1, 12, 0, 0);
        stage.Clock.Calendar = () => day;

        // The first week's money is there even while nothing can be stored, and it is no more than that.
        save.TakesChanges = false;
        Assert.Equal("₩6,000", Publisher.MoneyText);
        save.TakesChanges = true;
        Assert.Equal("₩6,000", Publisher.MoneyText);

        Restart();
        day = day.AddDays(7);
        stage.Clock.Calendar = () => day;
        Assert.Equal("₩12,000", Publisher.MoneyText);
    }

    [Fact]
    public void Reminders_are_kept_while_notifications_are_off_and_come_only_when_they_are_on()
    {
        const int ThreeMinutes = 180_000;
        DateTime now = new(2026, 5, 1, 12, 0, 0);
        stage.Clock.Calendar = () => now;
        AgreeToTerms();
        Switches.SetLocalPushAllow(false);
        sdk.RegisterAlarm(1, ThreeMinutes, "Full", "Sail");
        Assert.Equal([new Alarm(1, now.AddMinutes(3), "Full", "Sail")], stage.Device.Alarms.All);
        Assert.Equal(AlarmFate.IsDropped, stage.Device.Alarms.Decide());
        Switches.SetLocalPushAllow(true);
        Assert.Equal(AlarmFate.Rings, stage.Device.Alarms.Decide());
    }

    [Theory]
    [InlineData("20:59", AlarmFate.Rings)]
    [InlineData("21:00", AlarmFate.Waits)]
    [InlineData("07:59", AlarmFate.Waits)]
    [InlineData("08:00", AlarmFate.Rings)]
    public void Without_consent_to_reminders_at_night_they_wait_for_the_morning(string time, AlarmFate fate)
    {
        stage.Clock.Calendar = () => new DateTime(new DateOnly(2026, 5, 1), TimeOnly.Parse(time, CultureInfo.InvariantCulture));
        AgreeToTerms();
        Assert.Equal(AlarmFate.Rings, stage.Device.Alarms.Decide());
        Switches.SetAdvertisePolicy(adTermsAgree: true, adNightAgree: false);
        Assert.Equal(fate, stage.Device.Alarms.Decide());
    }

    [Fact]
    public void Reminders_wait_while_the_save_with_the_players_consent_cannot_be_read()
    {
        AgreeToTerms();
        save.CanBeRead = false;
        Restart();
        Assert.Equal(AlarmFate.Waits, stage.Device.Alarms.Decide());
        save.CanBeRead = true;
        Assert.Equal(AlarmFate.Rings, stage.Device.Alarms.Decide());
    }

    [Fact]
    public void Each_provider_answers_on_a_thread_of_its_own_and_always_knows_the_same_user()
    {
        int gameThread = Environment.CurrentManagedThreadId;
        bool isOnGameThread = true;
        string google = "";
        GoogleSignIn.Instance.SignIn(answer =>
        {
            isOnGameThread = Environment.CurrentManagedThreadId == gameThread;
            google = answer.UserId;
        });
        Assert.True(stage.RunUntil(() => google.Length > 0, frames: 10));
        Assert.False(isOnGameThread);

        Restart();
        Assert.Equal(google, Ask(GoogleSignIn.Instance));
        Assert.NotEqual(google, Ask(AppleSignIn.Instance));

        static string Ask<T>(ProviderSignIn<T> service)
            where T : ProviderSignIn<T>, new()
        {
            service.SignIn(static _ => { });
            return service.UserId;
        }
    }

    /// <summary>The id of one of the other products. The bar in it also stands between the parts of an answer.</summary>
    private static string Product(int number) => $"상품|{number}";

    private (Stage Stage, Tov_ZPSDK Sdk) Start()
    {
        var started = new Stage(new StageSetup { Seed = 1, ContentFolder = tables.Path });
        started.Service<DesktopPublisher>().UseSave(save);
        started.Logged += (_, message, _) => log.Add(message);
        var wrapper = new Tov_ZPSDK();
        wrapper.Init();
        return (started, wrapper);
    }

    /// <summary>Starts the program anew. The old one just stops, as if it had crashed.</summary>
    private void Restart() => (stage, sdk) = Start();

    /// <summary>Agrees to everything, reminders at night included, as a player does who isn't asked.</summary>
    private void AgreeToTerms()
    {
        sdk.CheckPublisherPolicy();
        Assert.True(stage.RunUntil(Publisher.isAdvertiseTerm, frames: 10));
    }

    /// <summary>Signs in, and gives the member number.</summary>
    private int Login(string provider, string user = "")
    {
        string? answer = null;
        var handler = new ZenvoPlus.ZPEventHandler { Success = text => answer = text };
        _ = provider == "GUEST" ? sdk.loginByGuest(handler) : sdk.loginByProviderSNS(provider, user, handler);
        Assert.Null(answer);
        Assert.True(stage.RunUntil(() => answer != null, frames: 10));
        return (int)JsonNode.Parse(answer!)!["value"]!["member"]!["member_id"]!;
    }

    /// <summary>The store's order; null if it sold nothing.</summary>
    private JsonNode? Buy(string product) => Wait(result => sdk.PurchaseGoogle(product, result));

    /// <summary>The orders that aren't finished.</summary>
    private JsonArray Unfinished() => (JsonArray)Wait(sdk.RetryUnfinishedPurchase)!;

    /// <summary>The answer's value, or null for a failure.</summary>
    private JsonNode? Wait(Action<Action<bool, string>> call)
    {
        (bool Success, string Text)? answer = null;
        call((success, text) => answer = (success, text));
        Assert.True(stage.RunUntil(() => answer != null, frames: 10));
        return answer!.Value.Success ? JsonNode.Parse(answer.Value.Text)!["value"] : null;
    }

    /// <summary>A save that stays when the program starts anew.</summary>
    private sealed class TestSave : IPublisherSave
    {
        private PublisherRecord record = new();

        public Dictionary<Tov_SNS, int> Members { get; } = [];

        public bool TakesChanges { get; set; } = true;

        public bool CanBeRead { get; set; } = true;

        public PublisherRecord? Read() => CanBeRead ? record : null;

        public bool Write(PublisherRecord changed)
        {
            record = TakesChanges ? changed : record;
            return TakesChanges;
        }

        public IReadOnlyList<SavedMember>? MembersOf(Tov_SNS provider) =>
            !CanBeRead ? null : Members.TryGetValue(provider, out int member) ? [new SavedMember(member, "Wren")] : [];
    }
}
