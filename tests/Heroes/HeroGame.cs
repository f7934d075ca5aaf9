using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Tests.Heroes;

/// <summary>The real game, in the hero menu of a new account.</summary>
internal static class HeroGame
{
    public const int Cinder = 1001, Colby = 1005, Rill = 3001;

    public static Tov_HeroMenuUI Menu => (Tov_HeroMenuUI)Tov_MainUI.Instance.menus[Tov_MenuType.Hero];

    public static Tov_UserInfo User => Tov_UserInfo.Instance;

    /// <param name="prepare">Heroes whom it gives stand in no squad.</param>
    public static GameRun Open(Action<Call>? prepare = null)
    {
        GameRun game = GameRun.Grown(0, call =>
        {
            call.Get<SquadBook>();
            prepare?.Invoke(call);
        });
        game.Play("""
            sleep 3
            gone LineNotice 20
            tap heroes
            wait heroList
            sleep 0.5
            """);
        return game;
    }

    /// <summary>Opens the page of the copy that stands in the first squad.</summary>
    public static void OpenPage(this GameRun game, int hero) =>
        game.Stage.Tap(Menu.inventory.items.First(cell => cell.heroData?.heroId == hero).Node);

    public static HeroCopy[] GiveHeroes(this Call call, int hero, int count) => [.. Enumerable.Range(0, count).Select(_ => call.GiveHero(hero))];

    public static int Listed(string list) => NodeFinder.Find(Stage.Current, list)!.GetAllBelow<Tov_HeroInvenItem>().Count(static cell => !cell.emptySlot);
}
