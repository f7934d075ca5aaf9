using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.App;

public sealed class TitleGameTests
{
    [Fact]
    public async Task The_title_is_alive_before_anything_is_downloaded()
    {
        await using var game = new GameRun(downloads: true);
        game.StartServer();
        game.Restart("en");
        game.Play("wait agree\ntap agree\nwait \"MB\"");
        Tov_Soldier[] cast = [.. Tov_TitleSceneController.Instance.activeSFsm.Select(static machine => machine.Get<Tov_Soldier>()!)];

        // Two sides fight on the title for as long as one likes. Nobody is hurt, and nobody leaves the picture.
        game.Stage.RunSeconds(60);
        Assert.All(cast, static unit => Assert.Equal((false, unit.MaxHp()), (unit.isDead, unit.status.health)));
        Assert.All(cast, static unit => Assert.InRange(unit.Node.Position.X, -8, 8));
        IEnumerable<Tov_Soldier> struck = cast.Where(static unit => unit.getDamageInfo != null);
        Assert.Equal([Tov_SideLayer.Player, Tov_SideLayer.Enemy], struck.Select(static unit => unit.sideLayer).Distinct());

        // The sorting game opens during the download and outlasts it.
        game.Play("tap ok\ntap play\nwait toLeft");
        Assert.True(game.Stage.Find<Tov_TitleUI>()!.patchGameUI.Node.IsActive);
        game.Play("sleep 1");
        Tov_TitleMiniGame sorting = game.Stage.Find<Tov_TitleMiniGame>()!;
        game.Play(sorting.characters[0].gender == Tov_TitleMiniGame.Left ? "key left" : "key right");
        Assert.Equal(100, sorting.score);
        game.Play("tap game/close\nwait guest 60");
    }

    [Fact]
    public async Task Boxes_break_and_come_back_and_playing_signs_nobody_in()
    {
        await using GameRun game = GameRun.Join();
        game.Restart();
        game.Play("wait msg\nsleep 2\ntap Boxes/103");
        Tov_Title_ItemManager boxes = game.Stage.Find<Tov_Title_ItemManager>()!;
        Assert.Single(boxes.itemList);

        // The box takes two seconds to break, and the next one comes two more seconds later.
        game.Play("sleep 3.7");
        Assert.Single(boxes.mapObject);
        game.Play("""
            tap item_gold
            gone item_gold 3
            sleep 0.4
            tap play
            sleep 1
            tap toLeft
            key enter
            key back
            sleep 3
            """);
        Assert.Equal([false, false], boxes.mapObject.Select(static box => box.Get<Tov_Ware>()!.isDead));
        game.Play("""
            key back
            wait notice
            key back
            gone notice
            """);
        Assert.Equal(Tov_GameManager.Scene.Title, game.Scene);
    }

    [Fact]
    public async Task Sorting_scores_and_the_best_score_stays()
    {
        await using var game = new GameRun();
        game.StartServer();
        game.Restart("en");
        game.Play("""
            wait agree
            tap agree
            wait guest
            sleep 2
            tap play
            expect game/time 00.00 sec
            sleep 1
            """);
        Tov_TitleMiniGame sorting = game.Stage.Find<Tov_TitleMiniGame>()!;
        Sort(12, correctly: true);
        Tov_TitleMiniGame.CharInfo front = sorting.characters[0].charInfo;
        Sort(1, correctly: false);
        Assert.Equal((1200, front), (sorting.score, sorting.characters[0].charInfo));
        Assert.True(sorting.failEffect.IsActive);

        // The sign of a mistake goes after half a second.
        game.Play("gone miss 0.6");

        // Without runners the game counts all the same.
        AwaitNextGame();
        sorting.pool.poolObjects.Clear();
        Sort(8, correctly: true);
        Assert.Equal(800, sorting.score);
        AwaitNextGame();
        Assert.Equal((1200, 0), (sorting.bestScore, sorting.score));

        void Sort(int figures, bool correctly)
        {
            for (int i = 0; i < figures; i++)
            {
                game.Play((sorting.characters[0].gender == Tov_TitleMiniGame.Left) == correctly ? "tap toLeft\nsleep 0.05" : "tap toRight\nsleep 0.05");
            }
        }

        // Two seconds after the time is up the next game begins.
        void AwaitNextGame()
        {
            game.Stage.RunSeconds(sorting.curTime + 1.9f);
            Assert.False(sorting.startGame);
            game.Stage.RunSeconds(0.2f);
            Assert.True(sorting.startGame);
        }
    }
}
