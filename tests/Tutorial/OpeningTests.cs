using System.Numerics;
using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;
using Xunit;

namespace Tests.Tutorial;

public sealed class OpeningTests
{
    /// <summary>The lines of the battle that come before its first and its third skill.</summary>
    private const int PressFirstPortrait = 3, HoldOnToYourHats = 5;

    /// <summary>The first line of the opening's pictures. Those of the battle follow them, and are numbered from 1.</summary>
    private const int FirstOfPictures = 20;

    /// <summary>The numbers of all lines up to the end of the battle.</summary>
    private static readonly int[] Lines = [FirstOfPictures, 21, 22, 23, 24, 25, 26, 27, 28, 1, 2, PressFirstPortrait, 4, HoldOnToYourHats, 6, 7];

    private static Tov_TutorialManager Tutorial => Tov_TutorialManager.Instance;

    private static Tov_StoryUI Overlay => Tutorial.StoryUI!;

    [Theory]
    [InlineData(0, 1, Label = "a quick player")]
    [InlineData(90, 1, Label = "a player who waits before each skill")]
    [InlineData(90, 4, Label = "another battle with such a player")]
    public async Task The_script_holds_however_long_the_player_takes(float secondsBeforeSkill, int seed)
    {
        await using GameRun game = GameRun.AtOpening(seed);
        List<int> lines = [];
        while (lines.LastOrDefault() != PressFirstPortrait)
        {
            lines.AddRange(game.ReadLines());
        }

        const int LastSlot = 2;
        for (int slot = 0; slot <= LastSlot; slot++)
        {
            game.Play($"""
                wait mask/circle 30
                sleep {secondsBeforeSkill}
                """);
            Assert.Equal($"slot{slot}", Overlay.tutorialMask.position!.Name);
            game.Play("tap mask/circle");
            if (slot == LastSlot)
            {
                // Here the next line comes in five seconds, not earlier and not later.
                game.Play("""
                    sleep 4.8
                    gone panel/page 0
                    wait panel/page 0.4
                    """);
            }

            lines.AddRange(game.ReadLines());
        }

        Assert.Equal(Lines, lines);
        Assert.Equal(3, Tov_UnitManager.Instance.PlayerHeroCount);

        // The bow comes five seconds after the last line.
        game.Play("""
            sleep 4.8
            gone bow 0
            wait bow 0.4
            sleep 2
            tap takeBow
            wait inputName 30
            tap inputName
            type Wren
            tap ok
            wait leaveGuide 30
            """);
        Assert.Equal(TutorialType.Guide_1, Tutorial.curTutorialType);
    }

    /// <summary>Such a press is still meant for the opening's last line. A message about the skill would stay while the battle waits for its first line.</summary>
    [Fact]
    public async Task A_press_on_the_closed_curtain_reaches_no_portrait()
    {
        await using GameRun game = GameRun.AtOpening();
        ReadUpTo(game, line: 28);
        Overlay.CloseDialog();
        Assert.True(game.Stage.RunUntil(static () => Tov_IntroSceneController.Instance.curtain is { IsActive: true }));
        game.Play("sleep 0.3");
        Vector2 portrait = NodeFinder.PointOf(game.Stage.FindNode("slot0")!);
        game.Stage.Input.PointerDown(portrait);
        game.Stage.RunFrame();
        game.Stage.Input.PointerUp(portrait);
        game.Stage.RunFrame();
        Assert.Empty(Tov_MessageManager.Instance.toastList);
    }

    [Fact]
    public async Task A_boss_that_falls_has_its_two_lines_and_no_more()
    {
        // The battle runs after its second line.
        await using GameRun game = GameRun.AtOpening();
        ReadUpTo(game, line: 2);
        game.ReadLines();
        Tov_UnitManager.Instance.GetBossUnit()!.GetDamage(float.MaxValue);
        Assert.Equal([8, 9], game.ReadLines());
        game.Play("wait bow 6");
    }

    /// <summary>
    /// Beside the formation that places the opening's heroes, the map has this one, which nobody uses at present. Only a tenth of each hit reaches its heroes,
    /// and they have ten thousand times the usual health.
    /// </summary>
    [Fact]
    public async Task The_openings_reserved_formation_places_heroes_who_are_too_strong_to_fall()
    {
        await using GameRun game = GameRun.AtOpening();
        ReadUpTo(game, line: 1);
        Tov_Map map = Tov_IntroSceneController.Instance.sceneMap;
        Tov_IntroFormaiton formation = map.startFomation!.Get<Tov_IntroFormaiton>()!;
        formation.heroSlot.heroInven.SetDataToItem();
        Tov_InvenHeroData own = formation.heroSlot.heroInven.GetItems()[^1];
        formation.heroSlot.OpenSlotCount = 1;

        // The hero begins with half of the skill's charge.
        formation.heroSlot.slotInfos[0] = new Tov_HeroSlotInfo { heroId = own.heroId, invenKey = own.invenKey, coolDown = 0.5f };
        formation.SetUnit(map.playerRoot);

        // The opening has brought its own three heroes already.
        Tov_Soldier_Hero hero = Assert.Single(Tov_UnitManager.Instance.unitGroup["P_Player"].Skip(3)).Get<Tov_Soldier_Hero>()!;
        Assert.Equal((own.heroId, hero.maxCool / 2, 0.9f), (hero.unit.id, hero.skillCool, hero.status.defence));
        Assert.InRange(hero.MaxHp(), 10_000 * hero.unit.status.health, float.MaxValue);
    }

    [Theory]
    [InlineData(FirstOfPictures, false, Label = "at the beginning")]
    [InlineData(26, true, Label = "in the middle of the pictures")]
    [InlineData(1, false, Label = "at the beginning of the battle")]
    [InlineData(2, true, Label = "while the battle runs")]
    [InlineData(PressFirstPortrait, true, Label = "while the first portrait is circled")]
    [InlineData(HoldOnToYourHats, true, Label = "during the third skill")]
    [InlineData(7, true, Label = "after the last line")]
    public async Task Skipping_at_any_line_leads_to_the_name_and_nothing_follows(int line, bool afterIt)
    {
        await using GameRun game = GameRun.AtOpening();
        ReadUpTo(game, line);
        if (afterIt)
        {
            Overlay.CloseDialog();
            game.Play("sleep 0.5");
        }

        if (line == HoldOnToYourHats)
        {
            game.Play("""
                wait mask/circle 30
                tap mask/circle
                sleep 1
                """);
        }

        // The pictures make way for the battle, and that for the name.
        if (line >= FirstOfPictures)
        {
            game.Play("tap skip");
        }

        game.Play("""
            tap skip
            wait inputName 0.1
            # Nothing that was under way may come up later.
            sleep 40
            tap inputName
            """);
        Assert.Equal((1, false), (game.Stage.Clock.Scale, Overlay.Node.IsActive));
    }

    /// <summary>The camera is still coming closer to the hero then. The closing pictures stand in the same world, and must show whole.</summary>
    [Fact]
    public async Task Skipping_a_skill_leaves_no_close_look_at_the_closing_pictures()
    {
        await using GameRun game = GameRun.AtOpening();
        ReadUpTo(game, PressFirstPortrait);
        Overlay.CloseDialog();
        game.Play("tap mask/circle");
        Tov_CameraControl camera = Tov_IntroSceneController.Instance.cameraControl;
        Assert.True(game.Stage.RunUntil(() => camera.mainCam!.Size < camera.orthoSize));
        game.Play("""
            tap skip
            sleep 3
            """);
        Assert.Equal(camera.orthoSize, camera.mainCam!.Size);
    }

    [Fact]
    public void Whoever_ends_the_program_at_any_step_comes_to_a_free_lobby_with_the_gifts()
    {
        // The program ends after each of these steps in turn.
        string[] steps =
        [
            // The opening's first line.
            "wait panel/page",

            // The choice of a name.
            """
            tap skip
            tap skip
            wait inputName
            tap inputName
            type Wren
            tap ok
            wait loading
            """,

            // The lobby, where the main guide begins.
            """
            wait leaveGuide 30
            gone loading
            """,

            // The campaign's first stage, to which the guide leads.
            """
            sleep 3
            tap panel/page
            tap mask/circle
            sleep 3
            tap mask/circle
            sleep 5
            tap panel/page
            tap mask/circle
            wait start
            """,

            // The battle there, and its result.
            """
            sleep 1
            tap start
            wait pause 30
            """,
            "wait next 240",

            // The map again, where the guide gives its gifts.
            """
            sleep 4
            tap next
            wait stage0 30
            """,
            "wait Popup_TutorialEnd",
        ];
        Parallel.For(1, steps.Length + 1, Playing.FewAtOnce, taken =>
        {
            GameRun game = GameRun.AtOpening();
            game.Play(string.Join('\n', steps[..taken]));
            game.Restart("en");
            GoOnToTheLobby(game);
            Assert.Single(Tov_UserInfo.Instance.heroInven.GetItems(), static hero => hero.heroId == Tov_TutorialManager.RewardHero);
            game.Change(static call => Assert.True(call.Get<PlayerProgress>() is { IsGuided: false, hasTutorialReward: true }));

            // In a free lobby the back key asks whether to quit.
            game.Play("""
                key back
                wait Popup_End 1
                """);
            game.DisposeAsync().AsTask().GetAwaiter().GetResult();
        });
    }

    /// <summary>Presses whatever leads on, as a player would who follows the guide, until the lobby is free.</summary>
    private static void GoOnToTheLobby(GameRun game)
    {
        // What stands further to the front is pressed first. The lobby's button to the world can be pressed only when nothing lies over it.
        const string ToWorld = "world", Name = "inputName", Home = "home";
        const int MostSeconds = 400;
        string[] waysOn =
        [
            "agree", "guest", "Screen/msg", "skip", Name, "panel/page", "mask/circle",
            "Popup_ScenarioSlot/start", "ResultUI/next", "ok", Home, ToWorld, "setOff",
        ];
        string? press = null;
        for (int second = 0; second < MostSeconds; second++)
        {
            game.Play("sleep 1");
            press = Array.Find(waysOn, CanPress);
            if (press == ToWorld && !Tutorial.IsLeading)
            {
                return;
            }

            if (press != null)
            {
                game.Play($"tap {press}");
            }

            if (press == Name)
            {
                game.Play("""
                    type Wren
                    tap ok
                    wait loading
                    """);
            }
        }

        Assert.Fail($"The player is stuck in {game.Scene} at step {Tutorial.curTutorialType}, pressing {press}.");

        // A guide that still leads the player is followed instead of left by the home button.
        bool CanPress(string name) =>
            NodeFinder.Find(game.Stage, name) is { } found
            && NodeFinder.ObstacleTo(game.Stage, found) == null
            && (name != Home || !Tutorial.IsLeading);
    }

    /// <summary>Closes lines and presses circles until a line shows.</summary>
    private static void ReadUpTo(GameRun game, int line)
    {
        const int MostSeconds = 120;
        Assert.True(game.Stage.RunUntil(
            () =>
            {
                if (Overlay.tutorialMask.Node.IsActive)
                {
                    Overlay.MaskSelect();
                }
                else if (Overlay.dialogPanel.Node.IsActive && Tutorial.dialogData!.step != line)
                {
                    Overlay.CloseDialog();
                }

                return Overlay.dialogPanel.Node.IsActive && Tutorial.dialogData!.step == line;
            },
            frames: (int)(MostSeconds / Clock.FrameTime)));
    }
}
