using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Lobby;

/// <summary>What players see right after a day, a week and a season of the arena have ended.</summary>
public sealed class MidnightTests
{
    [Theory]
    [InlineData("tap friends\ngone busy\ntap sendAll\ngone friends/mark", "wait friends/mark")]
    [InlineData("tap shop\ntap toItems\ngone busy\ntap ItemShop1/buy\ntap ok\nwait \"It's yours!\"\ntap ok\nwait ItemShop1/soldOut", "gone ItemShop1/soldOut")]
    [InlineData(
        "tap events\nwait dayPassTab\ntap packagesTab\ntap first/buy\ntap ok\ntap pay\ntap Popup_Message/ok\nexpect first/limit 0/1",
        "expect first/limit 1/1")]
    [InlineData("tap world\ngone toWorld\ntap tower\nwait tower2/weekLock", "gone tower2/weekLock")]
    [InlineData("tap mailbox\ntap closeMail", "sleep 3\ntap mailbox\ntap goodsTab\nwait \"The arena season is over\"")]
    public async Task The_new_day_shows_without_a_restart(string before, string after)
    {
        await using GameRun game = GameRun.Grown(days: 10, start: new(2027, 1, 17, 23, 0, 0), prepare: static call =>
        {
            call.JoinArena(score: 600);
            call.JoinTower(tower: 2);
            call.GiveFriends(5);
            call.Give(Tov_Property.Heart, 100);
        });
        game.Play($"{before}\nclock 2027-01-18 00:01\n{after}");
    }
}
