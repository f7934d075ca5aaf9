using Hollin.TovRPG;
using Hollin.TovRPG.Server;
using Stagecraft;

namespace Tests.Heroes;

/// <summary>The real game, in the hero menu of an account that has just finished the main guide, and so has four heroes.</summary>
internal static class HeroGame
{
    public const int Cinder = 1001, Colby = 1005, Rill = 3001;

    /// <summary>The elixir for one level of a hero of rank C without stars, and that for all levels up to its cap at level 10.</summary>
    public const int LevelCost = 17, CostToCap = 9 * LevelCost;

    public static Tov_HeroMenuUI Menu => (Tov_HeroMenuUI)Tov_MainUI.Instance.menus[Tov_MenuType.Hero];

    public static Tov_UserInfo User => Tov_UserInfo.Instance;

    /// <summary>Cinder's power. At his first level it is his attack of 90 plus a tenth of his health of 972.</summary>
    /// <param name="strength">How many times as strong he is as at his first level.</param>
    /// <param name="attack">The attack that his equipment adds.</param>
    public static int CinderPower(float strength = 1, float attack = 0) => (int)MathF.Round((187.2f * strength) + attack);

    /// <param name="prepare">Heroes whom it gives stand in no squad.</param>
    public static GameRun Open(Action<Call>? prepare = null)
    {
        GameRun game = GameRun.Grown(days: 0, call =>
        {
            // The squads are formed when they are first asked for. Whoever comes later stands in none.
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

    /// <summary>Opens the page of a hero's first copy in the list, where those who stand in a squad come first.</summary>
    public static void OpenPage(this GameRun game, int hero) =>
        game.Stage.Tap(Menu.inventory.items.First(cell => cell.heroData?.heroId == hero).Node);

    public static HeroCopy[] GiveHeroes(this Call call, int hero, int count) => [.. Enumerable.Range(0, count).Select(_ => call.GiveHero(hero))];

    /// <summary>The number of heroes in a list, whose empty cells don't count.</summary>
    /// <param name="list">The name of the list's object.</param>
    public static int Listed(string list) => NodeFinder.Find(Stage.Current, list)!.GetAllBelow<Tov_HeroInvenItem>().Count(static cell => !cell.emptySlot);
}
