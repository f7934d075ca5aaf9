using Stagecraft;

namespace ZenvoPlus;

/// <summary>
/// The publisher's side of the bridge. Its methods have the names that the publisher gave them. An answer that takes time comes later, as a text sent
/// to the object "ZenvoPlus": key|method|text to OnEvent, or in pieces key|method|index|count|text to OnEvent2.
/// </summary>
public interface IPublisherFacade
{
    void initialize(Stage activity);

    void setProperties(string properties);

    bool openCustomerCenter(string force_lang, string type_cd);

    /// <summary>Buys a product. The answer comes under the key "main".</summary>
    bool purchase(string storeInAppId);

    void retryUnfinishedPurchase(string key);

    void finishPurchase(string purchaseId, string payId);

    /// <summary>Asks how the store writes the prices of products. The answer comes under the key "main".</summary>
    void getPriceLocalization(string[] productIds);

    void setAdvertisePolicy(bool adTermsAgree, bool adNightAgree);

    bool isAdvertiseTerm();

    bool isAdvertiseNightTerm();

    void checkPublisherPolicy(string key);

    void setPushAllow(bool allow);

    void setLocalPushAllow(bool allow);

    /// <param name="intervalTime">The time until the reminder, in milliseconds.</param>
    void registerAlarm(int alarmId, long intervalTime, string jsonMessage);

    void LoginByProviderSNS(string key, string provider, string? provider_user_srl, string? accesstoken, string? accesstoken_secret);

    void LogoutByProviderSNS();
}
