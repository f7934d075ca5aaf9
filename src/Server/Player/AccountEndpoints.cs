namespace Hollin.TovRPG.Server;

/// <summary>Tells a client where everything is, and whether it is too old.</summary>
[Endpoint("version")]
internal sealed class VersionCheck : Handler<Tov_NetVersionCheck.userData, Tov_NetVersionCheck.ResultInfo>
{
    public override bool HasEnvelope => false;

    protected override bool NeedsAccount => false;

    protected override Tov_NetVersionCheck.ResultInfo Answer(Tov_NetVersionCheck.userData body, Call call) => new()
    {
        server_url = call.Server.ServerAddress,
        cdn_url = call.Server.ContentAddress,
        cdn_version = call.Server.Content.Version,
        server_version = ContentShelf.ClientVersion,
        version_result = body.client_version < ContentShelf.ClientVersion ? Tov_GameManager.UpdateNeeded : 0,
    };
}

/// <summary>Finds the account of a publisher's member and begins a new login. For a new player the answer has no account key.</summary>
[Endpoint("user/check")]
internal sealed class UserCheck : Handler<Tov_NetUserCheck.userData, Tov_NetUserCheck.ResultInfo>
{
    protected override bool NeedsAccount => false;

    /// <summary>Begins a new login to the account behind a publisher's member.</summary>
    public static Account Enter(Login login, int language, Call call)
    {
        Account account = call.Accounts.Enter(login.UserKey);
        call.Of<PlayerProgress>(account.UserKey).LogIn(language, call);

        // The player may have paid for a battle that the end of the program broke off.
        Battle.SettleBrokenOff(account, call);
        return account;
    }

    protected override Tov_NetUserCheck.ResultInfo Answer(Tov_NetUserCheck.userData body, Call call)
    {
        if (call.Accounts.LoginOf(body.zp_key) is not { } login)
        {
            return new() { zp_key = body.zp_key };
        }

        Account account = Enter(login, language: body.nation, call);
        return new()
        {
            user_key = account.UserKey,
            zp_key = login.Member,
            nickname = account.Nickname,
            sns_type = login.Provider,
            device_type = body.os,
            recent_time = Wire.WriteTime(call.Now),
            unique_key = account.UniqueKey,
        };
    }
}

/// <summary>Makes the account of a new player. A member who has one already gets that, under its own name.</summary>
[Endpoint("user/connect")]
internal sealed class UserConnect : Handler<Tov_UserConnect.userData, Tov_UserConnect.ResultInfo>
{
    protected override bool NeedsAccount => false;

    protected override Tov_UserConnect.ResultInfo Answer(Tov_UserConnect.userData body, Call call)
    {
        if (body.zp_key.Length == 0)
        {
            throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER, "nobody is logged in");
        }

        if (call.Accounts.LoginOf(body.zp_key) is not { } login)
        {
            Nicknames.Check(body.nickname, call);
            login = new Login(body.zp_key, body.sns_type, call.Accounts.Make(body.nickname, call.Now).UserKey);
            call.Accounts.Link(login);
            call.Server.BackUpSoon();
        }

        Account account = UserCheck.Enter(login, language: body.nation, call);
        return new()
        {
            user_key = account.UserKey,
            zp_key = login.Member,
            nickname = account.Nickname,
            email = body.email,
            sns_type = login.Provider,
            device_type = body.device_type,
            recent_time = Wire.WriteTime(call.Now),
            unique_key = account.UniqueKey,
        };
    }
}

/// <summary>
/// Answers whether this is the newest login of its account. Clients ask before each battle, and for an older login the start that follows is refused
/// too.
/// </summary>
[Endpoint("user/auth")]
internal sealed class SectionCheck : Handler<Tov_NetSectionCheck.userData, Tov_NetSectionCheck.ResultInfo>
{
    protected override Tov_NetSectionCheck.ResultInfo Answer(Tov_NetSectionCheck.userData body, Call call)
    {
        bool isNewest = body.auth_key.Length > 0 && body.auth_key == call.Account.UniqueKey;
        call.Accounts.SetOutdated(call.UserKey, !isNewest);
        call.Get<PlayerProgress>().seen = call.Now;
        return new() { auth_result = isNewest };
    }
}

/// <summary>Lets another provider's login lead to the account.</summary>
[Endpoint("user/account/interlock")]
internal sealed class AccountConnection : Handler<Tov_NetAccountConnection.userData, NoData>
{
    protected override NoData Answer(Tov_NetAccountConnection.userData body, Call call)
    {
        Login? known = call.Accounts.LoginOf(body.zp_key);
        if (body.zp_key.Length == 0 || (known != null && known.UserKey != call.Account.UserKey))
        {
            throw new Refusal(Tov_NetErrorCode.ALREADY_DELEGATE, "that login is nobody's, or has another account");
        }

        // A player may ask again for a link that exists already.
        if (known == null)
        {
            call.Accounts.Link(new Login(body.zp_key, body.sns_type, call.Account.UserKey));
        }

        return new();
    }
}

/// <summary>Deletes the account of the player who asks.</summary>
[Endpoint("user/withdraw")]
internal sealed class UserUnscribe : Handler<Tov_NetUserUnscribe.userData, NoData>
{
    protected override NoData Answer(Tov_NetUserUnscribe.userData body, Call call)
    {
        if (call.Accounts.LoginOf(body.zp_key)?.UserKey != call.Account.UserKey)
        {
            throw new Refusal(Tov_NetErrorCode.EXIST_NOT_USER, "that login leads elsewhere");
        }

        call.Get<Friends>().RemoveAll(call);
        call.DeleteAccount();
        return new();
    }
}
