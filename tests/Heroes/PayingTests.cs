using System.Numerics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;
using static Tests.Equipment.EquipGame;
using static Tests.Heroes.HeroGame;

namespace Tests.Heroes;

/// <summary>Every button of the hero and equipment menus that spends something, pressed by an impatient player on a bad line.</summary>
public sealed class PayingTests
{
    private const string ToTheForge = "tap equipment\ntap pieces/equip10001\ntap upgrade\ntap materials/unpicked\ntap materials/unpicked\n";

    /// <summary>The steps that lead to a button, the button, and the page that it asks.</summary>
    public static TheoryData<string, string, string> Buttons => new()
    {
        { "tap heroes\ntap hero2017", "levelUp", "user/general/level/up" },
        { "tap heroes\ntap hero1001\ntap promote", "ok", "user/general/grade/up" },
        { "tap heroes\ntap hero1005\ntap overpowerTab\ntap copies/hero1005", "overpower", "user/general/limit/up" },
        { "tap heroes\ntap retireTab\ntap rankD\ntap retireButton", "ok", "user/general/decomposition" },
        { $"tap heroes\ntap combineTab\n{Times(5, "tap picks/unpicked")}tap combine", "ok", "user/general/compose" },
        { "tap heroes\ntap moreSlots", "ok", "user/general/iven/upgrade" },
        { "tap equipment\ntap expand", "ok", "user/treasure/iven/upgrade" },
        { "tap equipment\ntap sell", "ok", "user/equip/sell" },
        { "tap equipment\ntap craftTab\ntap material0", "craft", "user/equip/production" },
        { $"tap equipment\ntap combineTab\n{Times(5, "tap spares/unpicked")}tap combine", "ok", "user/equip/compose" },
        { ToTheForge, "forgeIt", "user/equip/reinforce" },
    };

    [Theory]
    [MemberData(nameof(Buttons))]
    public async Task A_double_tap_pays_once(string steps, string button, string page)
    {
        await using GameRun game = Open(steps);
        Wiretap line = Wiretap.On(game, page);
        Vector2 point = NodeFinder.PointOf(NodeFinder.Find(game.Stage, button)!);
        for (int tap = 0; tap < 2; tap++)
        {
            game.Stage.Input.PointerDown(point);
            game.Stage.Input.PointerUp(point);
            game.Stage.RunSeconds(0.15f);
        }

        game.Play("sleep 3");
        Assert.Equal(1, line.Requests);
        game.AssertMatchesServer();
    }

    [Theory]
    [MemberData(nameof(Buttons))]
    public async Task After_a_lost_answer_nobody_plays_on_with_goods_that_are_gone(string steps, string button, string page)
    {
        await using GameRun game = Open(steps);
        Errors.Allow("Error -5000", "result:0");
        Wiretap.On(game, page).LosesAnswers = true;
        game.Play($"tap {button}\nwait Popup_Message");
        Assert.NotEmpty(game.Differences());

        game.Play("key back");
        Assert.True(game.Stage.RunUntil(() => game.Scene == Tov_GameManager.Scene.Title, frames: 600));
    }

    [Theory]
    [InlineData(ToTheForge + "tap forgeIt", "wait prize\ntap prize/ok\nexpect total 4/100", Label = "an upgrade, which uses up two of the six pieces")]
    [InlineData("tap heroes\ntap hero2017\ngone weapon/frame\ntap weapon\ntap unpicked\ntap putOn", "wait weapon/frame", Label = "a piece that is put on")]
    public async Task A_popup_that_is_closed_before_its_answer_leaves_no_stale_screen(string steps, string afterwards)
    {
        await using GameRun game = Open("");
        string[] lines = steps.Split('\n');
        game.Play(string.Join('\n', lines[..^1]) + "\nsleep 1");

        // The request has to wait behind others.
        for (int i = 0; i < 8; i++)
        {
            new Tov_NetHeroCollectionList().Request(Tov_UserInfo.Instance.userKey);
        }

        game.Play($"""
            {lines[^1]}
            wait busy
            key back
            gone busy
            {afterwards}
            """);
        game.AssertMatchesServer();
    }

    private static GameRun Open(string steps)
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
        });
        game.Play($"""
            sleep 3
            gone LineNotice 20
            {steps}
            sleep 1
            """);
        return game;
    }

    /// <summary>Counts the requests to one page. It can also lose their answers, after the server has acted on them.</summary>
    private sealed class Wiretap : Component
    {
        private string page = "";

        public int Requests { get; private set; }

        public bool LosesAnswers { get; set; }

        public static Wiretap On(GameRun game, string page)
        {
            Wiretap line = game.Stage.Create("wiretap").Add<Wiretap>();
            line.page = page;
            return line;
        }

        protected internal override void OnUpdate()
        {
            Tov_Network network = Tov_Network.Instance;
            network.netQueue = new(network.netQueue.Select(request => request.page == page && request is not Tapped ? Tap(request) : request));
        }

        private Tapped Tap(Tov_NetProtocol request)
        {
            Requests++;
            return new Tapped(request, LosesAnswers) { dataString = request.dataString };
        }
    }

    private sealed class Tapped(Tov_NetProtocol request, bool isLost) : Tov_NetProtocol(request.page)
    {
        protected override object? requestData => null;

        public override void Result(int ok, string text) => request.Result(isLost ? 0 : ok, text);
    }
}
