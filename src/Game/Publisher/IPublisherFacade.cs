using Stagecraft;

namespace ZenvoPlus;

/// <summary>
/// The publisher's side of the bridge. Its methods carry the names that the publisher gave them. What takes time is answered
/// later, as a text sent to the object "ZenvoPlus": key|method|text to OnEvent, or in pieces key|method|index|count|text to OnEvent2, with the index from 1.
/// </summary>
public interface IPublisherFacade
{
    void initialize(Stage activity);

    /// <param name="properties">What a <see cref="PropertyBuilder"/> has collected, as JSON.</param>
    void setProperties(string properties);

    /// <summary>Opens the help for players. Returns false if that isn't possible.</summary>
    /// <param name="force_lang">"KO" or "EN".</param>
    /// <param name="type_cd">The kind of help page: the game always sends "b", and the desktop has only one.</param>
    bool openCustomerCenter(string force_lang, string type_cd);

    /// <summary>Answers under the key "main". Returns false if the store doesn't sell the product.</summary>
    bool purchase(string storeInAppId);

    /// <summary>Asks for the purchases that were paid but never finished. The answer comes under the key.</summary>
    void retryUnfinishedPurchase(string key);

    /// <summary>Tells the store that the game has delivered the goods.</summary>
    /// <param name="purchaseId">The id of the product or of the transaction. Either will do.</param>
    /// <param name="payId">The order's id.</param>
    void finishPurchase(string purchaseId, string payId);

    /// <summary>Answers under the key "main".</summary>
    void getPriceLocalization(string[] productIds);

    /// <summary>Changes what <see cref="isAdvertiseTerm"/> and <see cref="isAdvertiseNightTerm"/> tell.</summary>
    void setAdvertisePolicy(bool adTermsAgree, bool adNightAgree);

    /// <summary>Whether the player allows news about the game.</summary>
    bool isAdvertiseTerm();

    /// <summary>Whether such news may also come at night.</summary>
    bool isAdvertiseNightTerm();

    /// <summary>Asks for the player's consent to the terms, unless it was given before.</summary>
    void checkPublisherPolicy(string key);

    /// <summary>Whether messages from the publisher's server may come.</summary>
    void setPushAllow(bool allow);

    /// <summary>Whether reminders that the game itself has set may come.</summary>
    void setLocalPushAllow(bool allow);

    /// <summary>Sets a reminder, which replaces an earlier one of the same id.</summary>
    /// <param name="intervalTime">Milliseconds from now.</param>
    /// <param name="jsonMessage">A <see cref="Hollin.TovRPG.Tov_LocalPush"/>.</param>
    void registerAlarm(int alarmId, long intervalTime, string jsonMessage);

    /// <param name="key">The key under which the answer comes.</param>
    /// <param name="provider">"GUEST", "GOOGLE", "FB" or "APPLE".</param>
    /// <param name="provider_user_srl">The player's id at the provider; null for a guest.</param>
    /// <param name="accesstoken">The game always sends null, and for the secret too.</param>
    void LoginByProviderSNS(string key, string provider, string? provider_user_srl, string? accesstoken, string? accesstoken_secret);

    void LogoutByProviderSNS();
}
