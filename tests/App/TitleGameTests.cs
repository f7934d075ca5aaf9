using Hollin.TovRPG;
using Stagecraft;
using Xunit;

namespace Tests.App;

/// <summary>What a player can do on the title while the content is downloaded: watch a fight, break boxes, and sort figures.</summary>
public sealed class TitleGameTests
{
    private const int ScoreForFigure = 100;

    [Fact]
    public async Task Two_sides_fight_on_the_title_before_anything_is_downloaded_and_nobody_is_hurt()
    {
        await using var game = new GameRun(downloads: true);
        GoToDownload(game);
        Tov_Soldier[] cast = [.. Tov_TitleSceneController.Instance.activeSFsm.Select(static machine => machine.Get<Tov_Soldier>()!)];

        game.Stage.RunSeconds(60);
        Assert.All(cast, static unit => Assert.Equal((false, unit.MaxHp()), (unit.isDead, unit.status.health)));

        // Nobody leaves the picture.
        Assert.All(cast, static unit => Assert.InRange(unit.Node.Position.X, -8, 8));
        IEnumerable<Tov_Soldier> struck = cast.Where(static unit => unit.getDamageInfo != null);
        Assert.Equal([Tov_SideLayer.Player, Tov_SideLayer.Enemy], struck.Select(static unit => unit.sideLayer).Distinct());
    }

    [Fact]
    public async Task The_sorting_game_opens_during_the_download_and_outlasts_it()
    {
        await using var game = new GameRun(downloads: true);
        GoToDownload(game);
        game.Play("""
            tap ok
            tap play
            wait toLeft
            """);
        Assert.True(game.Stage.Find<Tov_TitleUI>()!.patchGameUI.Node.IsActive);
        game.Play("sleep 1");
        Tov_TitleMiniGame sorting = game.Stage.Find<Tov_TitleMiniGame>()!;
        game.Play(sorting.characters[0].gender == Tov_TitleMiniGame.Left ? "key left" : "key right");
        Assert.Equal(ScoreForFigure, sorting.score);
        game.Play("""
            tap game/close
            wait guest 60
            """);
    }

    [Fact]
    public async Task A_broken_box_leaves_gold_and_a_new_box_comes()
    {
        await using GameRun game = GameRun.Join();
        game.Restart();
        game.Play("""
            wait msg
            sleep 2
            # One of the two boxes, by the name of its template.
            tap Boxes/103
            """);
        Tov_Title_ItemManager boxes = game.Stage.Find<Tov_Title_ItemManager>()!;
        Assert.Single(boxes.itemList);

        // The box takes two seconds to break, and the next one comes two more seconds later. Shortly before that there is only the other box.
        game.Play("sleep 3.7");
        Assert.Single(boxes.mapObject);
        game.Play("""
            tap item_gold
            gone item_gold 3
            sleep 1
            """);
        Assert.Equal([false, false], boxes.mapObject.Select(static box => box.Get<Tov_Ware>()!.isDead));
    }

    [Fact]
    public async Task Neither_the_sorting_game_nor_keys_in_it_sign_in_and_the_back_key_closes_it()
    {
        await using GameRun game = GameRun.Join();
        game.Restart();
        game.Play("""
            wait msg
            sleep 2
            tap play
            sleep 1
            tap toLeft
            key enter
            key back
            sleep 3
            gone toLeft
            # Now the back key asks whether to leave, and closes the question again.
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

        // A mistake costs nothing, but the figure stays at the front of the queue.
        Assert.Equal((12 * ScoreForFigure, front), (sorting.score, sorting.characters[0].charInfo));
        Assert.True(sorting.failEffect.IsActive);

        // The sign of a mistake goes after half a second.
        game.Play("gone miss 0.6");

        // A sorted figure runs off as a "runner" from a pool. An empty pool changes nothing about the score.
        AwaitNextGame();
        sorting.pool.poolObjects.Clear();
        Sort(8, correctly: true);
        Assert.Equal(8 * ScoreForFigure, sorting.score);

        // The second score is lower, so the first one stays the best.
        AwaitNextGame();
        Assert.Equal((12 * ScoreForFigure, 0), (sorting.bestScore, sorting.score));

        void Sort(int figures, bool correctly)
        {
            for (int i = 0; i < figures; i++)
            {
                bool belongsLeft = sorting.characters[0].gender == Tov_TitleMiniGame.Left;
                game.Play($"""
                    tap {(belongsLeft == correctly ? "toLeft" : "toRight")}
                    sleep 0.05
                    """);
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

    /// <summary>Starts a new player's game and goes to the question whether to download the content.</summary>
    private static void GoToDownload(GameRun game)
    {
        game.StartServer();
        game.Restart("en");
        game.Play("""
            wait agree
            tap agree
            # The question names the megabytes of the download.
            wait "MB"
            """);
    }
}
