using Hollin.TovRPG;
using Stagecraft;

namespace ZenvoPlus;

/// <summary>
/// The bridge between the game and the publisher. This file has the game's calls, and the other two have the publisher's answers and who hears them. Some
/// answers come either under a call's own key or under "main". Such a call keeps its handler for both: by the key, and in a field such as
/// <see cref="OnLogin"/>.
/// </summary>
public sealed partial class ZPPlugController : Component
{
    /// <summary>The name of the object to which the publisher sends its answers.</summary>
    public const string ObjectName = "ZenvoPlus";

    public static ZPPlugController Instance
    {
        get
        {
            Stage stage = Stage.Current;
            if (!stage.TryService(out ZPPlugController? controller))
            {
                Node node = stage.FindNode(ObjectName) ?? stage.Create(ObjectName);
                node.Add<ZPPlugController>();
                controller = stage.Service<ZPPlugController>();
            }

            controller.Connect();
            return controller;
        }
    }

    /// <summary>The publisher. It is that of the desktop, unless another one is set before the first use.</summary>
    internal IPublisherFacade? Facade { get; set; }

    public void Initialize(string jsonString)
    {
        ZPUtils.Log("ZP::Initialize - jsonString:", jsonString);
        Facade!.setProperties(jsonString);
    }

    public bool OpenCustomerCenter(string force_lang, string type_cd)
    {
        ZPUtils.Log($"ZP::OpenCustomerCenter {force_lang} {type_cd}");
        return Facade!.openCustomerCenter(force_lang, type_cd);
    }

    public bool Purchase(string storeInAppId, ZPEventHandler callback)
    {
        ZPUtils.Log($"ZP::Purchase {storeInAppId}");
        OnPurchase = callback;
        return Facade!.purchase(storeInAppId);
    }

    /// <summary>Asks for the purchases that were paid but never finished.</summary>
    public void RetryUnfinishedPurchase(ZPEventHandler? callback)
    {
        ZPUtils.Log("ZP::RetryUnfinishedPurchase");
        Facade!.retryUnfinishedPurchase(registerCallback(callback));
    }

    /// <summary>Tells the store that the game server has credited a purchase.</summary>
    /// <param name="purchaseId">The id of the product or of the transaction.</param>
    /// <param name="payId">The order's id.</param>
    /// <param name="callback">Never runs, since the store doesn't answer.</param>
    public void FinishPurchase(string purchaseId, string payId, ZPEventHandler? callback = null)
    {
        ZPUtils.Log($"ZP::FinishPurchase {purchaseId} {payId}");
        Facade!.finishPurchase(purchaseId, payId);
    }

    public void GetPriceLocalization(string[] productID, ZPEventHandler callback)
    {
        ZPUtils.Log($"ZP::PriceLocalization product count: {productID.Length}");
        OnPriceLocalization = callback;
        Facade!.getPriceLocalization(productID);
    }

    public void SetAdvertisePolicy(bool adTermsAgree, bool adNightAgree)
    {
        ZPUtils.Log($"ZP::SetAdvertisePolicy {adTermsAgree} {adNightAgree}");
        Facade!.setAdvertisePolicy(adTermsAgree, adNightAgree);
    }

    public bool IsAdvertiseTerm()
    {
        ZPUtils.Log("ZP::IsAdvertiseTerm");
        return Facade!.isAdvertiseTerm();
    }

    public bool IsAdvertiseNightTerm()
    {
        ZPUtils.Log("ZP::IsAdvertiseNightTerm");
        return Facade!.isAdvertiseNightTerm();
    }

    public void CheckPublisherPolicy(ZPEventHandler? callback)
    {
        ZPUtils.Log("ZP::CheckPublisherPolicy");
        OnCheckPublisherPolicy = callback;
        Facade!.checkPublisherPolicy(registerCallback(callback));
    }

    public void SetPushAllow(bool allow)
    {
        ZPUtils.Log($"ZP::SetPushAllow {allow}");
        Facade!.setPushAllow(allow);
    }

    public void SetLocalPushAllow(bool allow)
    {
        ZPUtils.Log($"ZP::SetLocalPushAllow {allow}");
        Facade!.setLocalPushAllow(allow);
    }

    /// <param name="intervalTime">Milliseconds from now.</param>
    public void RegisterAlarm(int alarmId, long intervalTime, string jsonMessage)
    {
        ZPUtils.Log("ZP::RegisterAlarm");
        Facade!.registerAlarm(alarmId, intervalTime, jsonMessage);
    }

    public void LoginByProviderSNS(string provider, string? provider_user_srl, string? accesstoken, string? accesstoken_secret, ZPEventHandler? callback)
    {
        ZPUtils.Log("ZP::LoginByProviderSNS");
        OnLogin = callback;
        Facade!.LoginByProviderSNS(registerCallback(callback), provider, provider_user_srl, accesstoken, accesstoken_secret);
    }

    public void LogoutByProviderSNS()
    {
        // This is the publisher's own text for a logout. It names the login that is forgotten.
        ZPUtils.Log("ZP::LoginByProviderSNS UDID Cache Delete");
        Facade!.LogoutByProviderSNS();
    }

    protected override void OnCreated() => Node.Root.SurvivesScenes = true;

    private void Connect()
    {
        if (Facade == null)
        {
            Facade = Stage.Service<DesktopPublisher>();
            Facade.initialize(Stage);
        }
    }

    /// <summary>Remembers the handler of a call, and returns the key under which the answer will come. Without a handler the key is empty.</summary>
    private string registerCallback(ZPEventHandler? callback)
    {
        if (callback == null)
        {
            return "";
        }

        string key = Guid.NewGuid().ToString();
        handlerMap.Add(key, callback);
        return key;
    }
}
