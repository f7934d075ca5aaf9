/*
 * Logs in, joins, links and deletes against a test server, and checks which account each request
 * reaches. Two numbers must be kept apart: the member's, sent as the text zp_key, and the
 * account's user_key, which Join returns and which requests for an existing account pass as the
 * second argument of Ask. LogIn and Connect go without that key, because they come before the
 * account is known. xUnit makes a new instance, and so a new server, for each test case, which is
 * why member 7 can join afresh each time.
 */
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

/// <summary>How the publisher's members, who are known by a number, get to their accounts.</summary>
public sealed class AccountTests : IDisposable
{
    /// <summary>
    /// The user_key in the answer to a login whose member has no account. Real keys start at 1, so
    /// the two can't be confused.
    /// </summary>
    private const int NoAccount = 0;

    private readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_member_finds_the_same_account_again()
    {
        Assert.Equal(NoAccount, LogIn("7").user_key);
        int key = server.Join("7", "Cinder");
        Assert.InRange(key, 1, int.MaxValue);
        Tov_NetUserCheck.ResultInfo found = LogIn("7");
        Assert.Equal((key, "Cinder", (int)Tov_SNS.GUEST), (found.user_key, found.nickname, found.sns_type));

        // A member who asks for a new account gets the old one, under its old name.
        Assert.Equal(key, server.Join("7", "Another"));
        // Join returns only the key, so the name has to be read from the account itself.
        Assert.Equal("Cinder", server.Load(key).User!.nickname);
    }

    [Theory]
    [InlineData("ab", Tov_NetErrorCode.NOT_USE_NICKNAME, Label = "too short")]
    [InlineData("abcdefghi", Tov_NetErrorCode.NOT_USE_NICKNAME, Label = "too long")]
    [InlineData("ab cd", Tov_NetErrorCode.NOT_USE_NICKNAME, Label = "a space")]
    [InlineData("힣힣힣", Tov_NetErrorCode.NOT_USE_NICKNAME, Label = "the very last Hangul syllable, the only one that isn't allowed")]
    [InlineData("Admin7", Tov_NetErrorCode.NOT_USE_NICKNAME, Label = "the name of somebody who runs the game")]
    [InlineData("cinder", Tov_NetErrorCode.EXIST_NICKNAME, Label = "taken, in other letters")]
    [InlineData("다랑논", Tov_NetErrorCode.SUCCESS, Label = "Hangul")]
    public void A_name_needs_three_to_eight_allowed_letters_and_must_be_free(string name, int result)
    {
        // Takes the name that "cinder" runs into. Member 8 does the asking below, since member 7
        // would just get the old account back.
        server.Join("7", "Cinder");
        Assert.Equal(result, server.Ask(Connect("8", name)).Result);
    }

    [Fact]
    public void A_newer_login_ends_the_older_one()
    {
        server.Join("7", "Cinder");
        Tov_NetUserCheck.ResultInfo older = LogIn("7");
        Tov_NetUserCheck.ResultInfo newer = LogIn("7");

        // Before a battle the client asks whether its login still holds. The server lets a battle begin if it was the newest one that asked last.
        Assert.False(StillHolds(older));
        // The older login asked last and was turned down, so the start is refused although a newer
        // login exists.
        Assert.Equal(Tov_NetErrorCode.SECTION_TIME_OVER, Start());
        Assert.True(StillHolds(newer));
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Start());

        // Both logins share one user_key, so only auth_key tells them apart.
        bool StillHolds(Tov_NetUserCheck.ResultInfo login) =>
            server.Ask(new Tov_NetSectionCheck { data = { auth_key = login.unique_key } }, login.user_key).Answer.auth_result;

        // What every start of a battle does first.
        int Start() => server.Touch(newer.user_key, static call =>
        {
            try
            {
                call.RequireNewestLogin();
                return Tov_NetErrorCode.SUCCESS;
            }
            catch (Refusal refusal)
            {
                // Caught inside the callback, so that the refusal's code becomes the result of
                // Touch and can be compared.
                return refusal.Code;
            }
        });
    }

    [Fact]
    public void A_linked_login_leads_to_the_account_until_it_is_deleted()
    {
        const string Member = "7", OtherPlayer = "8", GoogleLogin = "9";
        int key = server.Join(Member, "Cinder");
        int other = server.Join(OtherPlayer, "Sorrel");
        // Member 8 already has an account of its own, while 9 has none and can be linked.
        Assert.Equal(Tov_NetErrorCode.ALREADY_DELEGATE, Link(OtherPlayer));
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Link(GoogleLogin));

        // The answer may have been lost, so the client may ask again.
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Link(GoogleLogin));
        Tov_NetUserCheck.ResultInfo linked = LogIn(GoogleLogin);
        Assert.Equal((key, (int)Tov_SNS.GOOGLE), (linked.user_key, linked.sns_type));

        // Nobody can delete somebody else's account.
        var delete = new Tov_NetUserUnscribe { data = { zp_key = Member } };
        Assert.Equal(Tov_NetErrorCode.EXIST_NOT_USER, server.Ask(delete, other).Result);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(delete, key).Result);
        Assert.Equal(Tov_NetErrorCode.EXIST_NOT_USER, server.Ask(new Tov_UserGame(), key).Result);
        Assert.Equal(NoAccount, LogIn(GoogleLogin).user_key);
        // Before the deletion, joining again would have returned the old key.
        Assert.NotEqual(key, server.Join(Member, "Cinder"));

        int Link(string member) =>
            server.Ask(new Tov_NetAccountConnection { data = { zp_key = member, sns_type = (int)Tov_SNS.GOOGLE } }, key).Result;
    }

    private Tov_NetUserCheck.ResultInfo LogIn(string member) => server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = member } }).Answer;

    private static Tov_UserConnect Connect(string member, string name) => new() { data = { zp_key = member, nickname = name } };
}
