using System.Text.Json.Nodes;
using Hollin.TovRPG;
using Stagecraft;
using Tests.Data;
using Xunit;

namespace Tests.Publisher;

public sealed class DesktopPublisherTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly PackageFolder tables = new();
    private readonly List<string> log = [];
    private Stage stage;
    private Tov_ZPSDK sdk;

    public DesktopPublisherTests()
    {
        tables.AddSheets<ShopData, ShopData.Param>([[], [new() { pid = ["tov.gems.1", "tov.gems.1"], cost = 1200 }]]);
        tables.Add<EventShopItem, EventShopItem.Param>(
            [.. Enumerable.Range(1, 12).Select(static number => new EventShopItem.Param { pid = [$"상품|{number}"], cost = 330 })]);
        (stage, sdk) = Start();
    }

    private DesktopPublisher Publisher => stage.Service<DesktopPublisher>();

    public void Dispose()
    {
        stage.Dispose();
        Directory.Delete(folder, recursive: true);
        tables.Dispose();
    }

    [Fact]
    public void Every_user_keeps_their_member_number()
    {
        Errors.Expect("accounts.json is damaged");
        int guest = Login("GUEST");
        int google = Login("GOOGLE", "1");
        int[] first = [guest, google, Login("GOOGLE", "2"), Login("FB", "1")];
        Assert.Equal(first.Length, first.Distinct().Count());
        Assert.All(first, static id => Assert.InRange(id, 1, int.MaxValue));

        Restart();
        Assert.Equal((guest, google), (Login("GUEST"), Login("GOOGLE", "1")));

        File.WriteAllText(Accounts, "{\"Members\": nul");
        Restart();
        Assert.Equal((guest, google), (Login("GUEST"), Login("GOOGLE", "1")));
        Assert.Contains(log, static line => line.Contains("accounts.json is damaged", StringComparison.Ordinal));
        Assert.Equal("{\"Members\": nul", File.ReadAllText(Directory.GetFiles(Path.GetDirectoryName(Accounts)!, "accounts.json.damaged-*").Single()));
    }

    [Fact]
    public void The_terms_are_shown_at_each_start_until_the_player_agrees()
    {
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
        stage.RunUntil(() => false, frames: 5);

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
        var credited = new List<string>();
        Login("GUEST");
        sdk.PurchaseGoogle("tov.gems.1", (_, _) => Assert.Fail("The program has ended by then."));

        Restart();
        Login("GOOGLE", "somebody else");
        Assert.Empty(Unfinished());
        Login("GUEST");
        JsonNode order = Assert.Single(Unfinished())!;
        credited.Add((string)order["transaction_id"]!);

        // The program ends again after the credit and before the purchase is finished: the server knows the transaction.
        Restart();
        Login("GUEST");
        order = Assert.Single(Unfinished())!;
        Assert.Equal(credited, [(string)order["transaction_id"]!]);
        Assert.Equal(credited[0], (string)Buy("tov.gems.1")!["transaction_id"]!);
        sdk.FinishPurchase("tov.gems.1", (string)order["pay_id"]!);

        Restart();
        Login("GUEST");
        Assert.Empty(Unfinished());
        Assert.NotEqual(credited[0], (string)Buy("tov.gems.1")!["transaction_id"]!);
    }

    [Fact]
    public void A_long_answer_arrives_whole()
    {
        Login("GUEST");
        string[] products = [.. Enumerable.Range(1, 12).Select(static number => $"상품|{number}")];
        foreach (string product in products)
        {
            Buy(product);
        }

        log.Clear();
        Assert.Equal(products, Unfinished().Select(static order => (string)order!["store_product_id"]!));
        Assert.Contains(log, static line => line.StartsWith("OnEvent2 Msg", StringComparison.Ordinal));
        string token = (string)Unfinished()[5]!["purchase_token"]!;
        Assert.DoesNotContain(log, line => line.Contains(token[..20], StringComparison.Ordinal));
        Assert.DoesNotContain(log, line => line.Contains(token[^20..], StringComparison.Ordinal));
    }

    [Fact]
    public void Prices_come_from_the_tables()
    {
        JsonNode prices = Wait(result => sdk.GetPriceLocalize(["tov.gems.1", "상품|2", "tov.nothing"], result))!["price_old"]!;
        Assert.Equal(("₩1,200", "₩330", null), ((string)prices["tov.gems.1"]!, (string)prices["상품|2"]!, (string?)prices["tov.nothing"]));
        Assert.Null(Wait(result => sdk.GetPriceLocalize(["tov.nothing"], result)));
    }

    [Fact]
    public void A_refused_purchase_leaves_no_order()
    {
        Errors.Expect("The store doesn't sell tov.nothing", "purse.json can't be written");
        Assert.Null(Buy("tov.nothing"));
        Publisher.AskPurchase = static (_, _, answer) => answer(false);
        Assert.Null(Buy("tov.gems.1"));
        Publisher.AskPurchase = static (_, _, answer) => answer(true);
        string purse = Directory.CreateDirectory(Path.Combine(folder, "publisher", "purse.json")).FullName;
        Assert.Null(Buy("tov.gems.1"));
        Directory.Delete(purse);
        Assert.Empty(Unfinished());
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
        day = day.AddDays(30 + 7);
        Assert.True(BuyAndFinish());
        Assert.Equal("₩4,800", Publisher.MoneyText);

        // No more than ten weeks' money is saved up.
        day = day.AddYears(3);
        Assert.Equal("₩60,000", Publisher.MoneyText);

        bool BuyAndFinish()
        {
            if (Buy("tov.gems.1") is not { } order)
            {
                return false;
            }

            sdk.FinishPurchase("tov.gems.1", (string)order["pay_id"]!);
            return true;
        }
    }

    [Fact]
    public void Pocket_money_is_saved_up_even_if_nothing_is_bought()
    {
        DateTime day = new(2026, 5, 1, 12, 0, 0);
        stage.Clock.Calendar = () => day;
        Assert.Equal("₩6,000", Publisher.MoneyText);

        Restart();
        day = day.AddDays(7);
        stage.Clock.Calendar = () => day;
        Assert.Equal("₩12,000", Publisher.MoneyText);
    }

    [Fact]
    public void Switching_reminders_off_cancels_them_and_sets_no_more()
    {
        stage.Clock.Calendar = static () => new DateTime(2026, 5, 1, 12, 0, 0);
        sdk.RegisterAlarm(1, 180_000, "Full", "Sail");
        Assert.Equal([new Alarm(1, new DateTime(2026, 5, 1, 12, 3, 0), "Full", "Sail")], stage.Device.Alarms.All);
        ZenvoPlus.ZPPlugController.Instance.SetLocalPushAllow(false);
        sdk.RegisterAlarm(30, 180_000, "Full", "Fight");
        Assert.Empty(stage.Device.Alarms.All);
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

    private string Accounts => Path.Combine(folder, "publisher", "accounts.json");

    private (Stage Stage, Tov_ZPSDK Sdk) Start()
    {
        var started = new Stage(new StageSetup { Seed = 1, DataFolder = folder, ContentFolder = tables.Path });
        started.Logged += (_, message, _) => log.Add(message);
        var wrapper = new Tov_ZPSDK();
        wrapper.Init();
        return (started, wrapper);
    }

    /// <summary>Starts the program anew. The old one just stops, as if it had crashed.</summary>
    private void Restart() => (stage, sdk) = Start();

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
}
