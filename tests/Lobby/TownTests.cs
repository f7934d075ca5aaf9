using System.Numerics;
using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Lobby;

public sealed class TownTests : IDisposable
{
    /// <summary>The landscape moves this many times as far as the finger.</summary>
    private const float Reach = 1.8f;

    /// <summary>The end of the landscape's way to the right and up, in world units.</summary>
    private static readonly Vector2 End = new(6, 2.6f);

    /// <summary>A point of the screen that belongs to the landscape.</summary>
    private static readonly Vector2 Meadow = new(640, 170);

    private readonly LobbyStage lobby = new(opens: false);

    public TownTests()
    {
        // The first squad has two heroes, with an empty slot between them.
        foreach ((int slot, int hero) in new[] { (0, 2017), (2, 1001) })
        {
            lobby.Player.heroInven.AddItem(new Tov_InvenHeroData { invenKey = slot + 1, heroId = hero }, countup: false);
            lobby.Player.SetScenarioHero(0, slot, slot + 1);
        }

        lobby.UI.startType = Tov_MenuType.Lobby;
        lobby.UI.Init();
        Run(1);
    }

    private Tov_LobbyGround Ground => lobby.Stage.Find<Tov_LobbyGround>()!;

    private Tov_LobbyMainSystem Town => lobby.Stage.Find<Tov_LobbyMainSystem>()!;

    public void Dispose() => lobby.Dispose();

    [Fact]
    public void The_landscape_goes_further_than_the_finger_and_has_ends()
    {
        // The finger moves by one world unit. The landscape follows within two seconds.
        Press(Meadow);
        Drag(Meadow + new Vector2(Sprite.UnitsPerWorldUnit, 0));
        Assert.Equal(Reach, Ground.targetPosition.X, 0.01f);
        Assert.InRange(Ground.Node.Position.X, 0.01f, 0.5f);
        lobby.Stage.RunSeconds(2);
        Assert.InRange(Ground.Node.Position.X, 0.8f * Reach, Reach);

        // This would lead beyond both ends.
        Drag(Meadow + new Vector2(600, 300));
        Assert.Equal(End, Ground.targetPosition);
        Release();

        // Once the landscape rests, a finger that goes down on another widget doesn't move it.
        lobby.Stage.RunSeconds(8);
        Vector2 place = Ground.Node.Position;
        Press(NodeFinder.PointOf(lobby.Stage.FindNode("heroes")!));
        Drag(Meadow);
        Assert.Equal(place, Ground.Node.Position);
    }

    [Fact]
    public void A_fling_that_is_held_ends_soon()
    {
        Press(Meadow);
        Drag(Meadow - new Vector2(400, 0));
        lobby.Stage.RunSeconds(4);
        Drag(Meadow + new Vector2(400, 0));
        Release();
        Press(Meadow);

        // The landscape goes on towards its end until the finger has rested on it for a fifth of a second, which is 12 frames. The press was the first.
        const int HoldFrames = 12;
        Run(HoldFrames - 1);
        Assert.Equal(End.X, Ground.targetPosition.X);

        // From then on it goes only 3.5 world units further. After three frames a little of that way is behind it.
        const float StoppingWay = 3.5f;
        Run(3);
        Assert.InRange(Ground.targetPosition.X - Ground.Node.Position.X, StoppingWay - 0.5f, StoppingWay);
    }

    [Fact]
    public void The_fair_is_always_beyond_the_end_that_comes_into_view()
    {
        // The view reaches this far to either side of the middle, in world units. At first the fair stands beyond its right edge.
        const float HalfView = 10.2f;
        Node fair = Town.backPanel.nextPanels!;
        Assert.InRange(fair.Position.X, HalfView, float.MaxValue);

        // The player drags the landscape to the right until its left end comes into view, and the fair waits there.
        Press(Meadow);
        Drag(Meadow + new Vector2(400, 0));
        lobby.Stage.RunSeconds(3);
        Assert.InRange(fair.Position.X, float.MinValue, -HalfView);
    }

    [Fact]
    public void The_first_squad_strolls_about_and_answers_a_tap()
    {
        Assert.Equal([2017, 1001], Town.soldierList.Select(static hero => hero.unit.id));
        float[] before = [.. Town.soldierList.Select(static hero => hero.Node.Position.X)];
        lobby.Stage.RunSeconds(1);
        Assert.All(Town.soldierList.Zip(before), static pair => Assert.NotEqual(pair.Second, pair.First.Node.Position.X));

        Tov_Soldier hero = Town.soldierList[0];
        Tap(hero);
        Assert.Equal("action", hero.sfsm.curStateName);

        // The hero says something for three seconds.
        Assert.NotEqual("", NodeFinder.TextOf(lobby.Stage.Find<HeroLine>()!.Node));
        lobby.Stage.RunSeconds(3.2f);
        Assert.Null(lobby.Stage.Find<HeroLine>());

        // A player who leaves in the middle of a line doesn't find it there later.
        Tap(hero);
        Assert.NotNull(lobby.Stage.Find<HeroLine>());
        lobby.UI.ChangeMenu(Tov_MenuType.Hero);
        Run(1);
        lobby.UI.ChangeMenu(Tov_MenuType.Lobby);
        lobby.Stage.RunSeconds(4);
        Assert.Equal(Tov_MenuType.Lobby, lobby.UI.curMenuType);
        Assert.Null(lobby.Stage.Find<HeroLine>());
    }

    [Fact]
    public void Who_strolls_still_walks_when_the_player_comes_back()
    {
        Assert.All(Town.soldierList, static hero => Assert.Equal(("move", "walk"), (hero.sfsm.curStateName, hero.anim.State)));
        lobby.UI.ChangeMenu(Tov_MenuType.Hero);
        Run(1);
        lobby.UI.ChangeMenu(Tov_MenuType.Lobby);
        Run(3);
        Assert.All(Town.soldierList, static hero => Assert.Equal(("move", "walk"), (hero.sfsm.curStateName, hero.anim.State)));
    }

    private void Tap(Tov_Soldier hero)
    {
        Press(lobby.Stage.Screen.MainCamera!.WorldToScreen(hero.anim.Get<BoxCollider>()!.Centre));
        Release();
    }

    private void Press(Vector2 point)
    {
        lobby.Stage.Input.PointerDown(point);
        Run(1);
    }

    private void Drag(Vector2 point)
    {
        lobby.Stage.Input.PointerMove(point);
        Run(1);
    }

    private void Release()
    {
        lobby.Stage.Input.PointerUp(lobby.Stage.Input.Pointer);
        Run(1);
    }

    private void Run(int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            lobby.Stage.RunFrame();
        }
    }
}
