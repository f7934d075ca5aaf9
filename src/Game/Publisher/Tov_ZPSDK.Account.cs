using ZenvoPlus;

namespace Hollin.TovRPG;

// The player's account with the publisher.
public sealed partial class Tov_ZPSDK
{
    /// <summary>Signs in with the account that belongs to this device.</summary>
    /// <returns>Always true. The handler learns whether the player could sign in.</returns>
    public bool loginByGuest(ZPEventHandler? handler = null)
    {
        ZPUtils.Log("ZP:: loginByGuest");
        Bridge.LoginByProviderSNS("GUEST", provider_user_srl: null, accesstoken: null, accesstoken_secret: null, handler ?? LoginHandler());
        return true;
    }

    /// <summary>Signs in with an account that the player has elsewhere.</summary>
    /// <param name="type">"GOOGLE", "FB" or "APPLE".</param>
    /// <param name="provider_user_srl">The player's id there.</param>
    /// <param name="handler">Gets the answer. Without one it is only written to the log.</param>
    /// <returns>Always true, as with <see cref="loginByGuest"/>.</returns>
    public bool loginByProviderSNS(string type, string provider_user_srl, ZPEventHandler? handler = null)
    {
        ZPUtils.Log("ZP:: loginByProviderSNS");

        // No token is asked for, so the id is all that a sign-in takes. The log must not have it.
        ZPUtils.Log($"{type} ***");
        Bridge.LoginByProviderSNS(type, provider_user_srl, accesstoken: null, accesstoken_secret: null, handler ?? LoginHandler());
        return true;
    }

    public void logoutByProviderSNS() => Bridge.LogoutByProviderSNS();

    /// <summary>Asks for the player's consent where it is not given yet. Without a handler a refusal ends the program.</summary>
    public void CheckPublisherPolicy(ZPEventHandler? handler = null) => Bridge.CheckPublisherPolicy(handler ?? policyHandler);

    /// <summary>Opens the help for players. If that isn't possible, only the log tells it.</summary>
    /// <inheritdoc cref="IPublisherFacade.openCustomerCenter" path="/param"/>
    public void OpenCustomerCenter(string force_lang, string type_cd)
    {
        ZPUtils.Log("ZP::OpenCustomerCenter");
        if (!Bridge.OpenCustomerCenter(force_lang, type_cd))
        {
            ZPUtils.LogWarning("Open customer center failed?");
        }
    }

    private static ZPEventHandler LoginHandler() => new()
    {
        Success = static answer => ZPUtils.Log("LoginByProviderSNS succ: ", answer),
        Fail = static answer => ZPUtils.Log("LoginByProviderSNS: ", answer),
    };
}
