using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

public sealed class AccountTests : IDisposable
{
    private readonly TestServer server = new();

    public void Dispose() => server.Dispose();

    [Fact]
    public void A_member_finds_the_same_account_again()
    {
        Assert.Equal(0, server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = "7" } }).Answer.user_key);
        int key = server.Join("7", "Cinder");
        Assert.InRange(key, 1, int.MaxValue);
        Tov_NetUserCheck.ResultInfo found = server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = "7" } }).Answer;
        Assert.Equal((key, "Cinder", (int)Tov_SNS.GUEST), (found.user_key, found.nickname, found.sns_type));

        // A member who asks for a new account gets the old one, under its old name.
        Assert.Equal(key, server.Join("7", "Another"));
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
        server.Join("7", "Cinder");
        Assert.Equal(result, server.Ask(Connect("8", name)).Result);
    }

    [Fact]
    public void A_newer_login_ends_the_older_one()
    {
        server.Join("7", "Cinder");
        Tov_NetUserCheck.ResultInfo older = server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = "7" } }).Answer;
        Tov_NetUserCheck.ResultInfo newer = server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = "7" } }).Answer;

        Assert.False(Check(older));
        Assert.Equal(Tov_NetErrorCode.SECTION_TIME_OVER, Start());
        Assert.True(Check(newer));
        Assert.Equal(Tov_NetErrorCode.SUCCESS, Start());

        bool Check(Tov_NetUserCheck.ResultInfo login) =>
            server.Ask(new Tov_NetSectionCheck { data = { auth_key = login.unique_key } }, login.user_key).Answer.auth_result;

        // The check with which every start of a battle begins.
        int Start() => server.Touch(newer.user_key, static (PlayerProgress _, Call call) =>
        {
            try
            {
                call.RequireNewestLogin();
                return Tov_NetErrorCode.SUCCESS;
            }
            catch (Refusal refusal)
            {
                return refusal.Code;
            }
        });
    }

    [Fact]
    public void A_linked_login_leads_to_the_account_until_it_is_deleted()
    {
        int key = server.Join("7", "Cinder");
        int other = server.Join("8", "Sorrel");
        Assert.Equal(Tov_NetErrorCode.ALREADY_DELEGATE, server.Ask(Link("8"), key).Result);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(Link("9"), key).Result);

        // The answer may have been lost, so the client may ask again.
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(Link("9"), key).Result);
        Tov_NetUserCheck.ResultInfo linked = server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = "9" } }).Answer;
        Assert.Equal((key, (int)Tov_SNS.GOOGLE), (linked.user_key, linked.sns_type));

        Assert.Equal(Tov_NetErrorCode.EXIST_NOT_USER, server.Ask(new Tov_NetUserUnscribe { data = { zp_key = "7" } }, other).Result);
        Assert.Equal(Tov_NetErrorCode.SUCCESS, server.Ask(new Tov_NetUserUnscribe { data = { zp_key = "7" } }, key).Result);
        Assert.Equal(Tov_NetErrorCode.EXIST_NOT_USER, server.Ask(new Tov_UserGame(), key).Result);
        Assert.Equal(0, server.Ask(new Tov_NetUserCheck(setinfo: false) { data = { zp_key = "9" } }).Answer.user_key);
        Assert.NotEqual(key, server.Join("7", "Cinder"));

        static Tov_NetAccountConnection Link(string member) => new() { data = { zp_key = member, sns_type = (int)Tov_SNS.GOOGLE } };
    }

    private static Tov_UserConnect Connect(string member, string name) => new() { data = { zp_key = member, nickname = name } };
}
