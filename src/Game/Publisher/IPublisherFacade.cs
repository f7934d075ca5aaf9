using Stagecraft;

namespace ZenvoPlus;

/// <summary>
/// The publisher's side of the bridge. Its methods carry the names that the publisher gave them. What takes time is answered
/// later, as a text sent to the object "ZenvoPlus": key|method|text to OnEvent, or in pieces key|method|index|count|text to OnEvent2.
/// </summary>
public interface IPublisherFacade
{
    void initialize(Stage activity);

    void setProperties(string properties);

    bool openCustomerCenter(string force_lang, string type_cd);

    /// <summary>Answers under the key "main".</summary>
    bool purchase(string storeInAppId);

    void retryUnfinishedPurchase(string key);

    void finishPurchase(string purchaseId, string payId);

    /// <summary>Answers under the key "main".</summary>
    void getPriceLocalization(string[] productIds);

    void setAdvertisePolicy(bool adTermsAgree, bool adNightAgree);

    bool isAdvertiseTerm();

    bool isAdvertiseNightTerm();

    void checkPublisherPolicy(string key);

    void setPushAllow(bool allow);

    void setLocalPushAllow(bool allow);

    /// <param name="intervalTime">Milliseconds from now.</param>
    void registerAlarm(int alarmId, long intervalTime, string jsonMessage);

    void LoginByProviderSNS(string key, string provider, string? provider_user_srl, string? accesstoken, string? accesstoken_secret);

    void LogoutByProviderSNS();
}
