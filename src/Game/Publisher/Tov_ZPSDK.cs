using Stagecraft;
using ZenvoPlus;

namespace Hollin.TovRPG;

/// <summary>
/// Leads from the game to all outside services: the publisher with its store and reminders, achievements, and the count of where players come from.
/// This file starts them, and has the reminders and the count.
/// </summary>
public sealed partial class Tov_ZPSDK
{
    /// <summary>The game's id in its second store. It has none there, so this stays empty.</summary>
    public string OneStoreID = "";

    /// <summary>1 for the publisher's test server, and 0 for that of the players. It is sent with every purchase.</summary>
    public int zpType;

    /// <summary>The application that a touch on a reminder opens: this game.</summary>
    private const string PackageIdentifier = "com.hollin.tovrpg";

    private readonly AttributionService attribution = new();

    /// <summary>
    /// What <see cref="CheckPublisherPolicy"/> does with the player's answer to the publisher's terms if its caller doesn't say. Whoever refuses can't play.
    /// </summary>
    private readonly ZPEventHandler policyHandler;

    public Tov_ZPSDK() => policyHandler = new ZPEventHandler
    {
        Success = _ => AfSendEvent("af_permission_start", "0"),
        Fail = static _ => Stage.Current.Device.Quit(),
    };

    private static ZPPlugController Bridge => ZPPlugController.Instance;

    /// <summary>
    /// Starts the publisher's services and the social sign-in. The game calls it once, at its start. A second call would find the sign-in ready, and so would run
    /// neither of the two actions.
    /// </summary>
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

    /// <summary>Sets a reminder that the device shows to the player later.</summary>
    /// <param name="id">Its <see cref="AlarmNumber"/>.</param>
    /// <param name="time">Milliseconds from now.</param>
    public void RegisterAlarm(int id, long time, string title, string content) => Bridge.RegisterAlarm(id, time, JSON.ToJson(new Tov_LocalPush
    {
        type = "game",
        title = title,
        content = content,
        url = PackageIdentifier,
        title_color = "FFFFFFFF",
        content_color = "FFFFFFFF",
        noti_bg_color = "FF000000",
        priority = "max",
    }));

    /// <summary>Sets whether the publisher may send messages to the device.</summary>
    public void SetPushAllow(bool allow)
    {
        ZPUtils.Log($"ZP::SetPushAllow - allow: {allow}");
        Bridge.SetPushAllow(allow);
    }

    /// <summary>Counts an event for the statistics of where players come from.</summary>
    /// <param name="name">The event's name, which begins with "af_".</param>
    /// <param name="who">The key of the player's account, or "0" for what happens before the login.</param>
    public void AfSendEvent(string name, string who) => attribution.Send(name, "UserIdx", who);
}
