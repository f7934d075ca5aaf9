using System.Globalization;
using System.Text.Json.Nodes;
using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

/// <summary>
/// Does on the player's own machine what the publisher does for phones: it keeps accounts, runs a store and sets reminders. Answers come in later frames.
/// </summary>
public sealed class DesktopPublisher : Component, IPublisherFacade
{
    /// <summary>
    /// The letters of the longest answer that is sent in one piece. Longer ones come in several, as they do on phones, so that the game reads them in the same
    /// way everywhere.
    /// </summary>
    private const int PieceLength = 1000;

    /// <summary>The name by which players sign in who have chosen no provider.</summary>
    private const string Guest = "GUEST";

    /// <summary>The providers by the names that the publisher gives them.</summary>
    private static readonly Dictionary<string, Tov_SNS> Providers = new()
    {
        ["GOOGLE"] = Tov_SNS.GOOGLE,
        ["FB"] = Tov_SNS.FACEBOOK,
        ["APPLE"] = Tov_SNS.APPLE,
    };

    private Accounts accounts = null!;
    private PlayStore store = null!;

    /// <summary>The secret with which the store signs its receipts.</summary>
    private string appSecret = "";

    /// <summary>The member number of the player who is signed in, or 0.</summary>
    private int member;

    /// <summary>Shows the terms and answers with the player's consent, or null for a refusal. Without a window everybody agrees.</summary>
    public Action<Action<Consent?>> AskConsent { get; set; } = static answer => answer(new Consent(Advertising: true, AtNight: true));

    /// <summary>Shows product and price, and answers whether the player buys. Without a window everybody does.</summary>
    public Action<string, string, Action<bool>> AskPurchase { get; set; } = static (_, _, answer) => answer(true);

    /// <summary>The pocket money that comes every week, as the store writes it.</summary>
    public static string WeeklyMoneyText => PriceText(PocketMoney.AWeek);

    /// <summary>What the player can spend in the store, as the store writes it.</summary>
    public string MoneyText => PriceText(store.Money(Stage.Clock.Now));

    /// <summary>The member id under which the game server knows this machine's guest.</summary>
    public string GuestMember => accounts.MemberOf(Guest, accounts.UserOf(Guest)).ToString(CultureInfo.InvariantCulture);

    /// <summary>How the player has signed in last, for a device that has lost its settings.</summary>
    internal Tov_SNS LastSignIn => accounts.LastProvider switch
    {
        null => Tov_SNS.None,
        Guest => Tov_SNS.GUEST,
        var provider => Providers.GetValueOrDefault(provider),
    };

    /// <summary>Whether the player can get a product, because there is enough pocket money or because it has been paid for already.</summary>
    public bool CanPay(string product) => store.CanPay(member, product, Stage.Clock.Now);

    /// <summary>Gives as much pocket money as can be saved, for accounts that are made to try things out.</summary>
    public void FillPurse() => store.FillPurse(Stage.Clock.Now);

    /// <inheritdoc cref="Accounts.UserOf"/>
    internal string UserOf(string provider) => accounts.UserOf(provider);

    public void initialize(Stage activity) => Log.Info("The desktop's publisher is at hand.");

    public void setProperties(string properties) => appSecret = (string?)JsonNode.Parse(properties)?["app_secret"] ?? "";

    // Consent and messages

    public void checkPublisherPolicy(string key)
    {
        if (accounts.Record.Consent != null)
        {
            Answer(key, "onCheckPublisherPolicy", Constants.RESPONSE_SUCCESS);
            return;
        }

        AskConsent(consent =>
        {
            if (consent == null)
            {
                Answer(key, "onCheckPublisherPolicyFail", Constants.RESPONSE_USER_CANCEL);
                return;
            }

            accounts.Record.Consent = consent;
            accounts.Save();
            Answer(key, "onCheckPublisherPolicy", Constants.RESPONSE_SUCCESS);
        });
    }

    public bool isAdvertiseTerm() => accounts.Record.Consent is { Advertising: true };

    public bool isAdvertiseNightTerm() => accounts.Record.Consent is { AtNight: true };

    public void setAdvertisePolicy(bool adTermsAgree, bool adNightAgree)
    {
        // Before the player has agreed to the terms there is nothing to change. They will be asked then.
        if (accounts.Record.Consent != null)
        {
            accounts.Record.Consent = new Consent(adTermsAgree, adNightAgree);
            accounts.Save();
        }
    }

    public void setPushAllow(bool allow)
    {
        accounts.Record.PushAllowed = allow;
        accounts.Save();
    }

    public void setLocalPushAllow(bool allow)
    {
        accounts.Record.LocalPushAllowed = allow;
        accounts.Save();
        if (!allow)
        {
            foreach (Alarm alarm in Stage.Device.Alarms.All.ToArray())
            {
                Stage.Device.Alarms.Cancel(alarm.Number);
            }
        }
    }

    public void registerAlarm(int alarmId, long intervalTime, string jsonMessage)
    {
        if (accounts.Record.LocalPushAllowed)
        {
            JsonNode? message = JsonNode.Parse(jsonMessage);
            DateTime time = Stage.Clock.Now.AddMilliseconds(intervalTime);
            Stage.Device.Alarms.Set(new Alarm(alarmId, time, (string?)message?["title"] ?? "", (string?)message?["content"] ?? ""));
        }
    }

    public bool openCustomerCenter(string force_lang, string type_cd) => CustomerCentre.Open(Stage, force_lang, member);

    // Accounts

    public void LoginByProviderSNS(string key, string provider, string? provider_user_srl, string? accesstoken, string? accesstoken_secret)
    {
        // A guest brings no id, so this machine has one for them. Other users bring that of their provider, which must be a known one.
        string? idAtProvider = Providers.ContainsKey(provider) ? provider_user_srl : null;
        string? user = provider == Guest ? accounts.UserOf(Guest) : idAtProvider;
        if (string.IsNullOrEmpty(user))
        {
            Answer(key, "onLoginFail", Constants.RESPONSE_LOGIC_FAIL);
            return;
        }

        member = accounts.MemberOf(provider, user);
        if (accounts.Record.LastProvider != provider)
        {
            accounts.Record.LastProvider = provider;
            accounts.Save();
        }

        Answer(key, "onLogin", new
        {
            response_code = Constants.ResponseCode.SUCCESS,
            value = new { access_token = Guid.NewGuid().ToString("N"), member = new { member_id = member, nickname = $"{provider}{member}" } },
        });
    }

    public void LogoutByProviderSNS() => member = 0;

    // Store

    public void getPriceLocalization(string[] productIds)
    {
        var prices = new JsonObject();
        foreach (string product in productIds)
        {
            if (PlayStore.PriceOf(product) is { } price)
            {
                prices[product] = PriceText(price);
            }
        }

        if (prices.Count > 0)
        {
            Answer(Constants.MainKey, "onPriceLocalization", new { value = new { price_old = prices } });
        }
        else
        {
            Answer(Constants.MainKey, "onPriceLocalizationFail", Constants.RESPONSE_LOGIC_FAIL);
        }
    }

    public bool purchase(string storeInAppId)
    {
        if (PlayStore.PriceOf(storeInAppId) is not { } price)
        {
            Log.Error($"The store doesn't sell {storeInAppId}");
            Answer(Constants.MainKey, "onPurchaseFail", Constants.RESPONSE_LOGIC_FAIL);
            return false;
        }

        AskPurchase(storeInAppId, PriceText(price), agreed =>
        {
            if (!agreed)
            {
                Answer(Constants.MainKey, "onPurchaseFail", Constants.RESPONSE_USER_CANCEL);
            }
            else if (store.Take(member, storeInAppId, Stage.Clock.Now, appSecret) is { } order)
            {
                Answer(Constants.MainKey, "onPurchase", new { response_code = Constants.ResponseCode.SUCCESS, value = order });
            }
            else
            {
                Answer(Constants.MainKey, "onPurchaseFail", Constants.RESPONSE_MARKET_FAIL);
            }
        });
        return true;
    }

    public void retryUnfinishedPurchase(string key) =>
        Answer(key, "onRetryUnfinishedPurchase", new { response_code = Constants.ResponseCode.SUCCESS, value = store.Unfinished(member).ToArray() });

    public void finishPurchase(string purchaseId, string payId)
    {
        if (!store.Finish(purchaseId, payId))
        {
            Log.Warn($"There is no order {payId} of {purchaseId} to finish.");
        }
    }

    protected override void OnCreated()
    {
        // The player stays signed in from scene to scene.
        Node.Root.SurvivesScenes = true;
        string? folder = Stage.Setup.DataFolder is { } data ? Path.Combine(data, "publisher") : null;
        accounts = new Accounts(folder);
        store = new PlayStore(folder);
    }

    private static string PriceText(int won) => string.Create(CultureInfo.InvariantCulture, $"₩{won:N0}");

    /// <summary>Sends a record as JSON.</summary>
    private void Answer(string key, string method, object answer) => Answer(key, method, JSON.ToJson(answer));

    /// <summary>Sends a text to the bridge in the next frame, in pieces if it is long.</summary>
    private void Answer(string key, string method, string answer)
    {
        StartRoutine(Later());

        IEnumerator<Wait> Later()
        {
            yield return Wait.Frame;
            if (Stage.FindNode(ZPPlugController.ObjectName) is not { } bridge)
            {
                yield break;
            }

            if (answer.Length <= PieceLength)
            {
                bridge.Send(nameof(ZPPlugController.OnEvent), $"{key}|{method}|{answer}");
                yield break;
            }

            string[] pieces = [.. answer.Chunk(PieceLength).Select(static piece => new string(piece))];
            for (int i = 0; i < pieces.Length; i++)
            {
                bridge.Send(nameof(ZPPlugController.OnEvent2), $"{key}|{method}|{i + 1}|{pieces.Length}|{pieces[i]}");
            }
        }
    }
}
