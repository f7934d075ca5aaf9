using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Tests.Server;
using Xunit;

namespace Tests.App;

public sealed class GrownAccountTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(7)]
    [InlineData(30)]
    [InlineData(90)]
    public void A_grown_account_is_as_strong_as_the_curve_says_and_has_room_left(int days)
    {
        using var server = new TestServer(withContent: true);
        int player = server.JoinGrown(days);
        Tov_UserGame.ResultInfo loaded = server.Load(player);
        int power = server.Touch(player, call => call.Table<ProgressCurve>().At(days).power);

        Assert.InRange(loaded.UserGeneralSlot[0].battle_point, power * 0.95, power * 1.05);

        // After a week the campaign has unlocked everything.
        Assert.Equal(days >= 7, loaded.LastStageTid >= UnlockStage.All.Max());

        // There must be room for a draw of eleven heroes, but not for more than a few draws.
        Assert.InRange(loaded.User!.max_general_inven - loaded.UserGeneral.Length, 11, 50);
    }

    [Fact]
    public async Task The_game_loads_what_was_given_and_the_clock_moves_for_the_server_too()
    {
        await using GameRun game = GameRun.Grown(7, static call =>
        {
            call.SetAmount(Tov_Property.Gem, 12);
            call.Get<Tickets>().count = 0;
        });
        Assert.Equal((12, 0), (Tov_UserInfo.Instance.cash, Tov_UserInfo.Instance.ticket));

        // A ticket comes back every three minutes.
        game.Play("clock +30m");
        game.Reload();

        Assert.Equal((12, 10), (Tov_UserInfo.Instance.cash, Tov_UserInfo.Instance.ticket));
    }
}
