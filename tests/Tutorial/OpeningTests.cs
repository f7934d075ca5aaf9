using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.Tutorial;

public sealed class OpeningTests
{
    /// <summary>The numbers of all lines up to the end of the battle. Those from 20 on belong to the opening's pictures.</summary>
    private static readonly int[] Lines = [20, 21, 22, 23, 24, 25, 26, 27, 28, 1, 2, 3, 4, 5, 6, 7];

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
        while (lines.LastOrDefault() != 3)
        {
            lines.AddRange(game.ReadLines());
        }

        foreach (int slot in (int[])[0, 1, 2])
        {
            game.Play($"wait mask/circle 30\nsleep {secondsBeforeSkill}");
            Assert.Equal($"slot{slot}", Overlay.tutorialMask.position!.Name);

            // After the last skill the next line comes in five seconds, not earlier and not later.
            game.Play(slot < 2 ? "tap mask/circle" : "tap mask/circle\nsleep 4.8\ngone panel/page 0\nwait panel/page 0.4");
            lines.AddRange(game.ReadLines());
        }

        Assert.Equal(Lines, lines);
        Assert.Equal(3, Tov_UnitManager.Instance.PlayerHeroCount);

        // So does the bow after the last line.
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

    [Fact]
    public async Task A_boss_that_falls_has_its_two_lines_and_no_more()
    {
        await using GameRun game = GameRun.AtOpening();
        ReadUpTo(game, 2);
        game.ReadLines();
        Tov_UnitManager.Instance.GetBossUnit()!.GetDamage(float.MaxValue);
        Assert.Equal([8, 9], game.ReadLines());
        game.Play("wait bow 6");
    }

    /// <summary>
    /// Nobody uses this formation's own squad at present. Only a tenth of each hit reaches its heroes, and they have ten thousand times the usual
    /// health.
    /// </summary>
    [Fact]
    public async Task The_second_formation_of_the_opening_places_heroes_who_are_too_strong_to_fall()
    {
        await using GameRun game = GameRun.AtOpening();
        ReadUpTo(game, line: 1);
        Tov_Map map = Tov_IntroSceneController.Instance.sceneMap;
        Tov_IntroFormaiton formation = map.startFomation!.Get<Tov_IntroFormaiton>()!;
        formation.heroSlot.heroInven.SetDataToItem();
        Tov_InvenHeroData own = formation.heroSlot.heroInven.GetItems()[^1];
        formation.heroSlot.OpenSlotCount = 1;
        formation.heroSlot.slotInfos[0] = new Tov_HeroSlotInfo { heroId = own.heroId, invenKey = own.invenKey, coolDown = 0.5f };
        formation.SetUnit(map.playerRoot);

        // The opening has brought its own three heroes already.
        Tov_Soldier_Hero hero = Assert.Single(Tov_UnitManager.Instance.unitGroup["P_Player"].Skip(3)).Get<Tov_Soldier_Hero>()!;
        Assert.Equal((own.heroId, hero.maxCool / 2, 0.9f), (hero.unit.id, hero.skillCool, hero.status.defence));
        Assert.InRange(hero.MaxHp(), 10_000 * hero.unit.status.health, float.MaxValue);
    }

    [Theory]
    [InlineData(20, false)]
    [InlineData(26, true)]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(3, true)]
    [InlineData(5, true)]
    [InlineData(7, true)]
    public async Task Skipping_at_any_line_leads_to_the_name_and_nothing_follows(int line, bool afterIt)
    {
        await using GameRun game = GameRun.AtOpening();
        ReadUpTo(game, line);
        if (afterIt)
        {
            // Line 5 is followed by a circled control, which has to be pressed.
            Overlay.CloseDialog();
            game.Play(line == 5 ? "wait mask/circle 30\ntap mask/circle\nsleep 1" : "sleep 0.5");
        }

        // The pictures make way for the battle, and that for the name.
        game.Play((line >= 20 ? "tap skip\n" : "") + "tap skip\nwait inputName 0.1\nsleep 40\ntap inputName");
        Assert.Equal((1, false), (game.Stage.Clock.Scale, Overlay.Node.IsActive));
    }

    [Fact]
    public void Whoever_ends_the_program_at_any_step_comes_to_a_free_lobby_with_the_gifts()
    {
        string[] steps =
        [
            "wait panel/page",
            "tap skip\ntap skip\nwait inputName\ntap inputName\ntype Wren\ntap ok\nwait loading",
            "wait leaveGuide 30\ngone loading",
            "sleep 3\ntap panel/page\ntap mask/circle\nsleep 3\ntap mask/circle\nsleep 5\ntap panel/page\ntap mask/circle\nwait start",
            "sleep 1\ntap start\nwait pause 30",
            "wait next 240",
            "sleep 4\ntap next\nwait stage0 30",
            "wait Popup_TutorialEnd",
        ];
        Parallel.For(1, steps.Length + 1, Playing.FewAtOnce, taken =>
        {
            GameRun game = GameRun.AtOpening();
            game.Play(string.Join('\n', steps[..taken]));
            game.Restart("en");
            GoOnToTheLobby(game);
            Assert.Single(Tov_UserInfo.Instance.heroInven.GetItems(), static hero => hero.heroId == Tov_TutorialManager.RewardHero);
            game.Change(static call => Assert.True(call.Get<Hollin.TovRPG.Server.PlayerProgress>() is { IsGuided: false, hasTutorialReward: true }));
            game.Play("key back\nwait Popup_End 1");
            game.DisposeAsync().AsTask().GetAwaiter().GetResult();
        });
    }

    /// <summary>Presses whatever leads on, as a player would who follows the guide, until the lobby is free.</summary>
    private static void GoOnToTheLobby(GameRun game)
    {
        string[] waysOn =
        [
            "agree", "guest", "Screen/msg", "skip", "inputName", "panel/page", "mask/circle",
            "Popup_ScenarioSlot/start", "ResultUI/next", "ok", "home", "world", "setOff",
        ];
        string? press = null;
        for (int second = 0; second < 400; second++)
        {
            game.Play("sleep 1");
            press = Array.Find(waysOn, CanPress);
            if (press == "world" && !Tutorial.IsLeading)
            {
                return;
            }

            game.Play(press switch { null => "", "inputName" => "tap inputName\ntype Wren\ntap ok\nwait loading", _ => $"tap {press}" });
        }

        Assert.Fail($"The player is stuck in {game.Scene} at step {Tutorial.curTutorialType}, pressing {press}.");

        // A guide that still leads the player is followed instead of left by the home button.
        bool CanPress(string name) =>
            NodeFinder.Find(game.Stage, name) is { } found
            && NodeFinder.WhyNot(game.Stage, found) == null
            && (name != "home" || !Tutorial.IsLeading);
    }

    /// <summary>Closes lines and presses circles until a line shows.</summary>
    private static void ReadUpTo(GameRun game, int line) => Assert.True(game.Stage.RunUntil(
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
        frames: (int)(120 / Clock.FrameTime)));
}
