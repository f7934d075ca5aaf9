using System.Security.Cryptography;

namespace Hollin.TovRPG.Server;

/// <summary>A player's account. What the player owns is kept in <see cref="StoredRecord"/>s.</summary>
/// <param name="UserKey">The key that names the account in every request.</param>
/// <param name="UniqueKey">The key of the newest login. Older logins aren't valid any more.</param>
/// <param name="IsOutdated">Whether an older login was the last to ask if it still holds. It can't begin battles.</param>
internal sealed record Account(int UserKey, string Nickname, string UniqueKey, bool IsOutdated);

/// <summary>A login of a publisher's member, which leads to an account. Several may lead to the same one.</summary>
internal sealed record Login(string Member, int Provider, int UserKey);

/// <summary>Accounts and the logins that lead to them.</summary>
internal sealed class AccountBook(Database database)
{
    public Account? Of(int userKey) => database.Ask(
        "SELECT nickname, unique_key, is_outdated FROM account WHERE user_key = $0",
        [userKey],
        row => new Account(userKey, row.GetString(0), row.GetString(1), row.GetBoolean(2))).FirstOrDefault();

    public DateTime MadeAt(int userKey) => database.Ask(
        "SELECT made FROM account WHERE user_key = $0",
        [userKey],
        static row => Wire.ReadTime(row.GetString(0))).Single();

    public Login? LoginOf(string member) => database.Ask(
        "SELECT sns_type, user_key FROM login WHERE zp_key = $0",
        [member],
        row => new Login(member, row.GetInt32(0), row.GetInt32(1))).FirstOrDefault();

    /// <inheritdoc cref="IPublisherSave.MembersOf"/>
    public SavedMember[] MembersOf(Tov_SNS provider, Call call)
    {
        List<(string Member, int UserKey, string Nickname)> logins = database.Ask(
            "SELECT zp_key, user_key, nickname FROM login JOIN account USING (user_key) WHERE sns_type = $0",
            [(int)provider],
            static row => (row.GetString(0), row.GetInt32(1), row.GetString(2)));

        // The publisher's own members have numbers. Others come from somebody who uses the server without the game.
        return [.. logins.OrderByDescending(login => call.Of<PlayerProgress>(login.UserKey).seen)
            .Select(static login => new SavedMember(int.TryParse(login.Member, out int number) ? number : 0, login.Nickname))
            .Where(static member => member.Number > 0)];
    }

    public bool IsTaken(string nickname) => database.Ask("SELECT 1 FROM account WHERE nickname = $0", [nickname], static row => true).Count > 0;

    /// <summary>The accounts whose names contain a text, by name.</summary>
    public List<Account> Search(string text) => database.Ask(
        "SELECT user_key, nickname, unique_key, is_outdated FROM account WHERE instr(lower(nickname), lower($0)) > 0 ORDER BY nickname",
        [text],
        static row => new Account(row.GetInt32(0), row.GetString(1), row.GetString(2), row.GetBoolean(3)));

    public Account Make(string nickname, DateTime now)
    {
        database.Do("INSERT INTO account (nickname, unique_key, made) VALUES ($0, '', $1)", nickname, Wire.WriteTime(now));
        int userKey = database.Ask("SELECT last_insert_rowid()", [], static row => row.GetInt32(0)).Single();
        return Of(userKey)!;
    }

    public void Link(Login login) =>
        database.Do("INSERT INTO login (zp_key, sns_type, user_key) VALUES ($0, $1, $2)", login.Member, login.Provider, login.UserKey);

    /// <summary>Begins a new login. Older ones of the account aren't valid any more.</summary>
    public Account Enter(int userKey)
    {
        string uniqueKey = RandomNumberGenerator.GetHexString(32, lowercase: true);
        database.Do("UPDATE account SET unique_key = $1, is_outdated = 0 WHERE user_key = $0", userKey, uniqueKey);
        return Of(userKey)!;
    }

    public void SetOutdated(int userKey, bool outdated) => database.Do("UPDATE account SET is_outdated = $1 WHERE user_key = $0", userKey, outdated);

    /// <summary>Deletes an account with everything it owns. The database deletes its logins by itself.</summary>
    public void Delete(int userKey)
    {
        database.Do("DELETE FROM part WHERE owner = $0", userKey);
        database.Do("DELETE FROM account WHERE user_key = $0", userKey);
    }
}
