using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

/// <summary>
/// Leads from the game to all outside services: the publisher with its store and reminders, achievements, and the count of where players come from.
/// </summary>
public sealed class Tov_ZPSDK
{
    /// <summary>The game's id in its second store.</summary>
    public string OneStoreID = "";

    /// <summary>1 for the publisher's test server, and 0 for that of the players. It is sent with every purchase.</summary>
    public int zpType;

    /// <summary>Whether the games service has answered a sign-in in this run, even if it was refused. Then the game doesn't offer it again.</summary>
    public bool playlogin;

    /// <summary>The application that reminders belong to.</summary>
    private const string PackageIdentifier = "com.hollin.tovrpg";

    private readonly GamesService games = new();
    private readonly AttributionService attribution = new();
    private readonly ZPEventHandler policyHandler;

    public Tov_ZPSDK() => policyHandler = new ZPEventHandler
    {
        Success = _ => AfSendEvent("af_permission_start", "0"),
        Fail = static _ => Stage.Current.Device.Quit(),
    };

    private static ZPPlugController Bridge => ZPPlugController.Instance;

    /// <param name="socialReady">Runs when the social sign-in service is ready.</param>
    /// <param name="gameShown">Gets false when that service covers the game, and true when the game is visible again.</param>
    public void Init(Action? socialReady = null, Action<bool>? gameShown = null)
    {
        ZPPlugController bridge = Bridge;
        bridge.OnViewClose += static msg => ZPUtils.Log("OnViewClose", msg);
        bridge.OnViewError += static msg => ZPUtils.Log("OnViewError", msg);
        bridge.OnRetryPurchase += static msg => ZPUtils.Log("OnRetryPurchase", msg);
        bridge.OnRetryUnfinishedPurchaseStart += static msg => ZPUtils.Log("OnRetryUnfinishedPurchaseStart", msg);
        bridge.OnRetryUnfinishedPurchaseEnd += static msg => ZPUtils.Log("OnRetryUnfinishedPurchaseEnd", msg);
        bridge.OnReceiveNotification += static msg => ZPUtils.Log("OnReceiveNotification", msg);
        bridge.OnUnfinishPurchaseCount += static msg => ZPUtils.Log("OnUnfinishPurchaseCount", msg);

        ZPUtils.Log("ZP::Init");
        string properties = new PropertyBuilder(ZenvoPlusSettings.ZenvoAppId, ZenvoPlusSettings.ZenvoAppKey, ZenvoPlusSettings.ZenvoAppSecret)
            .TargetServer(ZenvoPlusSettings.TargetServer)
            .LogLevel(ZenvoPlusSettings.LogLevel)
            .ShareUdid(false)
            .AndroidUseImei(false)
            .UseAnalytics(true)
            .UseRetryUnfinishedPurchaseOnLogin(false)
            .AndroidMarket(ZenvoPlusSettings.AndroidMarket)
            .AndroidScreenOrientation(ZenvoPlusSettings.AndroidScreenOrientation)
            .AndroidCsboardOrientation(ZenvoPlusSettings.AndroidCSBoardOrientation)
            .AndroidOnestoreApplicationId(OneStoreID)
            .ToJSON();
        zpType = ZenvoPlusSettings.TargetServer == Constants.TargetServer.ARGO_QA ? 1 : 0;
        bridge.Initialize(properties);

        FacebookSignIn social = FacebookSignIn.Instance;
        if (social.IsInitialised)
        {
            social.ActivateApp();
        }
        else
        {
            social.Initialise(socialReady, gameShown);
        }
    }

    // Account

    /// <returns>Always true. The handler learns whether the player could sign in.</returns>
    public bool loginByGuest(ZPEventHandler? handler = null)
    {
        ZPUtils.Log("ZP:: loginByGuest");
        Bridge.LoginByProviderSNS("GUEST", provider_user_srl: null, accesstoken: null, accesstoken_secret: null, handler ?? LoginHandler());
        return true;
    }

    /// <param name="type">"GOOGLE", "FB" or "APPLE".</param>
    /// <param name="provider_user_srl">The player's id there.</param>
    /// <param name="handler">Gets the answer. Without one it is only written to the log.</param>
    /// <returns>Always true, as with <see cref="loginByGuest"/>.</returns>
    public bool loginByProviderSNS(string type, string provider_user_srl, ZPEventHandler? handler = null)
    {
        ZPUtils.Log("ZP:: loginByProviderSNS");

        // The id alone opens the account, so the log must not have it.
        ZPUtils.Log($"{type} ***");
        Bridge.LoginByProviderSNS(type, provider_user_srl, accesstoken: null, accesstoken_secret: null, handler ?? LoginHandler());
        return true;
    }

    public void logoutByProviderSNS() => Bridge.LogoutByProviderSNS();

    /// <summary>Asks for the player's consent where it is not given yet. Without a handler a refusal ends the program.</summary>
    public void CheckPublisherPolicy(ZPEventHandler? handler = null) => Bridge.CheckPublisherPolicy(handler ?? policyHandler);

    public void OpenCustomerCenter(string force_lang, string type_cd)
    {
        ZPUtils.Log("ZP::OpenCustomerCenter");
        if (!Bridge.OpenCustomerCenter(force_lang, type_cd))
        {
            ZPUtils.LogWarning("Open customer center failed?");
        }
    }

    // Store. Each action gets whether it went well, and the answer's text

    public void GetPriceLocalize(string[] productID, Action<bool, string> actionResult) =>
        Bridge.GetPriceLocalization(productID, Handler("GetPriceLocalization", actionResult));

    public void RetryUnfinishedPurchase(Action<bool, string> actionResult)
    {
        ZPUtils.Log("ZP::show retryUnfinishedPurchase");
        Bridge.RetryUnfinishedPurchase(Handler("retryUnfinishedPurchase", actionResult));
    }

    public void PurchaseGoogle(string pid, Action<bool, string> actionResult)
    {
        ZPUtils.Log($"ZP::Purchase storeInAppId - {pid}");
        Bridge.Purchase(pid, Handler("Purchase", actionResult));
    }

    /// <summary>Tells the store that a purchase is done. Call it once the game server has credited the goods.</summary>
    public void FinishPurchase(string pid, string payId) => Bridge.FinishPurchase(pid, payId);

    // Reminders

    /// <param name="id">A reminder replaces an earlier one of the same id.</param>
    /// <param name="time">Milliseconds from now.</param>
    public void RegisterAlarm(int id, long time, string title, string cotent) => Bridge.RegisterAlarm(id, time, JSON.ToJson(new Tov_LocalPush
    {
        type = "game",
        title = title,
        content = cotent,
        url = PackageIdentifier,
        title_color = "FFFFFFFF",
        content_color = "FFFFFFFF",
        noti_bg_color = "FF000000",
        priority = "max",
    }));

    public void SetPushAllow(bool allow)
    {
        ZPUtils.Log($"ZP::SetPushAllow - allow: {allow}");
        Bridge.SetPushAllow(allow);
    }

    // Attribution and games service

    /// <summary>Counts an event for the statistics of where players come from.</summary>
    /// <param name="name">The event. Its name begins with "af", as that of this method does.</param>
    /// <param name="who">The key of the player's account, or "0" for what happens before the login.</param>
    public void AfSendEvent(string name, string who) => attribution.Send(name, "UserIdx", who);

    public void SDKActivate() => games.Activate();

    /// <summary>Offers the games service's sign-in, once on each device.</summary>
    public void GooglePlayLogin()
    {
        Preferences preferences = Stage.Current.Preferences;
        if (preferences.Has(PreferenceKey.SignInOffered) || playlogin || games.IsSignedIn)
        {
            return;
        }

        games.SignIn(_ =>
        {
            ZPUtils.Log($"Google Success = {games.UserName} : {games.UserId}");
            playlogin = true;
            preferences.Set(PreferenceKey.SignInOffered, 1);
        });
    }

    /// <param name="score">How far the player is, in per cent.</param>
    public void GoogleGetAchievement(string achivename, float score) => games.ReportProgress(achivename, score);

    public void ShowAchievement()
    {
        if (games.IsSignedIn)
        {
            games.ShowAchievements();
            return;
        }

        games.SignIn(signedIn =>
        {
            if (signedIn)
            {
                games.ShowAchievements();
            }
        });
    }

    private static ZPEventHandler LoginHandler() => new()
    {
        Success = static answer => ZPUtils.Log("LoginByProviderSNS succ: ", answer),
        Fail = static answer => ZPUtils.Log("LoginByProviderSNS: ", answer),
    };

    private static ZPEventHandler Handler(string call, Action<bool, string> result) => new()
    {
        Success = answer =>
        {
            ZPUtils.Log($"{call} succ: {answer}");
            result(true, answer);
        },
        Fail = answer =>
        {
            ZPUtils.Log($"{call} fail: {answer}");
            result(false, answer);
        },
    };
}
