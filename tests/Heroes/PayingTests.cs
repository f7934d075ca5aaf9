using System.Numerics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using static Tests.Equipment.EquipGame;
using static Tests.Heroes.HeroGame;

namespace Tests.Heroes;

/// <summary>Every button of the heroes, the equipment and the airship that spends something, pressed by an impatient player on a bad line.</summary>
public sealed class PayingTests
{
    private const string ToTheForge = "equipment pieces/equip10001 upgrade materials/unpicked materials/unpicked";

    /// <summary>The controls that lead to a button, which are tapped one after the other, the button, and the page that it asks.</summary>
    public static TheoryData<string, string, string> Buttons => new()
    {
        { "heroes hero2017", "levelUp", "user/general/level/up" },
        { "heroes hero1001 promote", "ok", "user/general/grade/up" },
        { "heroes hero1005 overpowerTab copies/hero1005", "overpower", "user/general/limit/up" },
        { "heroes retireTab rankD retireButton", "ok", "user/general/decomposition" },
        { $"heroes combineTab {FiveTimes("picks/unpicked")} combine", "ok", "user/general/compose" },
        { "heroes moreSlots", "ok", "user/general/iven/upgrade" },
        { "equipment expand", "ok", "user/treasure/iven/upgrade" },
        { "equipment sell", "ok", "user/equip/sell" },
        { "equipment craftTab material0", "craft", "user/equip/production" },
        { $"equipment combineTab {FiveTimes("spares/unpicked")} combine", "ok", "user/equip/compose" },
        { ToTheForge, "forgeIt", "user/equip/reinforce" },
        { "airship ember/raise", "ok", "user/element/up" },
        { "airship reset", "ok", "user/element/init" },
    };

    [Theory]
    [MemberData(nameof(Buttons))]
    public async Task A_double_tap_pays_once(string way, string button, string page)
    {
        await using GameRun game = Open(way);
        Wiretap line = Wiretap.On(game.Stage);
        Vector2 point = NodeFinder.PointOf(NodeFinder.Find(game.Stage, button)!);
        for (int tap = 0; tap < 2; tap++)
        {
            game.Stage.Input.PointerDown(point);
            game.Stage.Input.PointerUp(point);
            game.Stage.RunSeconds(0.15f);
        }

        game.Play("sleep 3");
        Assert.Single(line.Asked, page);
        game.AssertMatchesServer();
    }

    [Theory]
    [MemberData(nameof(Buttons))]
    public async Task After_a_lost_answer_nobody_plays_on_with_goods_that_are_gone(string way, string button, string page)
    {
        await using GameRun game = Open(way);
        Errors.Allow($"Error {Tov_NetErrorCode.CONNECTION_ERROR}", "result:0");
        Wiretap.LoseFirst(game.Stage, page);
        game.Play($"""
            tap {button}
            wait Popup_Message
            """);
        Assert.NotEmpty(game.Differences());

        game.Play("key back");
        Assert.True(game.Stage.RunUntil(() => game.Scene == Tov_GameManager.Scene.Title, frames: 600));
    }

    [Theory]
    [InlineData("equipment sell")]
    [InlineData("heroes retireTab rankD retireButton")]
    public async Task Whoever_has_spent_the_goods_on_another_device_is_asked_to_sign_in_again(string way)
    {
        await using GameRun game = Open(way);
        Errors.Expect($"Error {Tov_NetErrorCode.NOT_POSSIBLE}");
        game.Change(static call =>
        {
            call.Accounts.Enter(call.UserKey);
            call.Get<EquipBook>().list.Clear();
            call.Get<HeroBook>().list.Clear();
        });
        game.Play("""
            tap ok
            wait "This account was used on another device."
            tap ok
            """);
        Assert.True(game.Stage.RunUntil(() => game.Scene == Tov_GameManager.Scene.Title, frames: 600));
    }

    [Fact]
    public async Task An_upgrade_that_is_closed_before_its_answer_still_shows_its_prize()
    {
        await using GameRun game = Open(ToTheForge);
        PressAndClose(game, "forgeIt");

        // It has used up two of the six pieces.
        game.Play("""
            wait prize
            tap prize/ok
            expect total 4/100
            """);
        game.AssertMatchesServer();
    }

    [Fact]
    public async Task A_piece_that_is_put_on_shows_even_if_its_list_was_closed_before_the_answer()
    {
        await using GameRun game = Open("heroes hero2017");
        game.Play("""
            gone weapon/frame
            tap weapon
            tap unpicked
            sleep 1
            """);
        PressAndClose(game, "putOn");
        game.Play("wait weapon/frame");
        game.AssertMatchesServer();
    }

    private static string FiveTimes(string control) => string.Join(' ', Enumerable.Repeat(control, 5));

    /// <summary>Presses a button, and closes its popup while the request still waits behind others.</summary>
    private static void PressAndClose(GameRun game, string button)
    {
        for (int i = 0; i < 8; i++)
        {
            new Tov_NetHeroCollectionList().Request(Tov_UserInfo.Instance.userKey);
        }

        game.Play($"""
            tap {button}
            wait busy
            key back
            gone busy
            """);
    }

    /// <summary>The lobby of a player who can pay for everything, from which a way of controls was tapped.</summary>
    private static GameRun Open(string way)
    {
        GameRun game = GameRun.Grown(0, static call =>
        {
            // The squads are formed when they are first asked for. Whoever comes later stands in none.
            call.Get<SquadBook>();
            call.Cinder().GainExp(CostToCap, call);
            call.GiveHeroes(Colby, 6);
            call.GivePiece(PaperSabre);
            call.GivePieces(PaperSpear, 5);
            call.SetAmount(Tov_Property.Promotion_1, 100);
            call.SetAmount(Tov_Property.Equip_Material_0, 20);
            call.SetAmount(Tov_Property.Gem, 500);
            call.SetAmount(AirshipRules.Points, 10);

            // One lantern has a level that a reset takes back. Only the first reset was free.
            (call.Get<Airship>().lanterns, call.Get<Airship>().resets) = ([1, 2, 1, 1], 1);
        });
        game.Play("""
            sleep 3
            gone LineNotice 20
            """);
        Array.ForEach(way.Split(' '), control => game.Play($"tap {control}"));
        game.Play("sleep 1");
        return game;
    }
}
