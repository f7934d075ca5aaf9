using System.Globalization;
using Hollin.TovRPG;
using Stagecraft;

namespace Bench;

/// <summary>
/// Measures what power doesn't tell of a duel: "bench -- leaders [SQUADS]". Squads drawn by chance fight the same rivals under each of
/// their heroes as the leader, in the arena and at sea. And squads of one element meet others of equal power, whose element theirs beats, shares or loses to.
/// </summary>
internal static class LeaderBench
{
    /// <summary>The fights of each squad under each of its leaders.</summary>
    private const int FightsEach = 6;

    /// <summary>The level and the grade of all heroes.</summary>
    private const int Level = 100, Grade = 3;

    /// <summary>The game seconds after which a duel hangs. The game itself ends every duel some seconds before.</summary>
    private const float Longest = 200;

    /// <summary>The game seconds after the end of a duel within which the game notes its result.</summary>
    private const float ResultDelay = 2;

    private static readonly Tov_SceneGameType[] Modes = [Tov_SceneGameType.PVP, Tov_SceneGameType.War];

    private static readonly Tov_Nation[] Elements = [Tov_Nation.CHU, Tov_Nation.WEI, Tov_Nation.WU, Tov_Nation.OTHER];

    public static void Run(string[] words)
    {
        const int RankB = 2, RankA = 3;
        const int IdColumn = 0, RoleColumn = 5;
        int squads = words is [var count, ..] ? int.Parse(count, CultureInfo.InvariantCulture) : 60;
        Dictionary<int, string> roles = File.ReadLines(BenchStage.DesignTable("heroes")).Skip(1).Select(static line => line.Split(','))
            .ToDictionary(static row => int.Parse(row[IdColumn], CultureInfo.InvariantCulture), static row => row[RoleColumn]);
        int[] heroes;
        ILookup<Tov_Nation, int> byElement;
        using (BenchStage.Open())
        {
            heroes = [.. Tov_Data.Instance.GetCollectionBookData(CollectionBookData.Heroes)
                .Where(static row => row.worth is RankB or RankA)
                .Select(static row => row.id)];
            byElement = heroes.ToLookup(static hero => (Tov_Nation)Tov_Data.Instance.GetHeroParam(hero)!.nation);
        }

        foreach (Tov_SceneGameType mode in Modes)
        {
            PrintLeaders(mode, squads, heroes, roles);
            PrintElements(mode, squads, byElement);
        }
    }

    /// <summary>Prints how much the choice of the leader changes, and which roles do well or badly in the first slot.</summary>
    private static void PrintLeaders(Tov_SceneGameType mode, int squads, int[] heroes, Dictionary<int, string> roles)
    {
        Duel[] duels =
        [
            .. from squad in Enumerable.Range(1, squads)
               let dice = new Random(squad)
               let own = Five(dice, heroes)
               let rivals = Five(dice, heroes)
               from leader in own
               from fight in Enumerable.Range(0, FightsEach)
               select new Duel(mode, [leader, .. own.Where(hero => hero != leader)], rivals, Seed: (squad * 100) + fight, Equal: false),
        ];
        (int Leader, float Won)[] fought = [.. duels.Zip(Jobs.Run(duels, static duel => duel.Fight()), static (duel, won) => (duel.Own[0], won ? 1f : 0))];
        (int Leader, float Won)[][] bySquad = [.. fought.Chunk(SquadRules.Size * FightsEach)];
        Console.WriteLine($"\n{mode}: {fought.Length} duels, {Won(fought):P0} won");

        // The best and the worst leader are found with the first half of their fights and measured with the second, or luck would count for them.
        var leaders = bySquad.Select(static squad => squad.Chunk(FightsEach)
            .Select(static fights => (First: Won(fights[..(FightsEach / 2)]), Second: Won(fights[(FightsEach / 2)..]))).ToArray()).ToArray();
        float best = leaders.Average(static squad => squad.MaxBy(static leader => leader.First).Second);
        float worst = leaders.Average(static squad => squad.MinBy(static leader => leader.First).Second);
        Console.WriteLine($"  {best:P0} with the leader who had done best before, {worst:P0} with the one who had done worst");

        var gains = bySquad.SelectMany(static squad => squad.Select(fight => (fight.Leader, Gain: fight.Won - Won(squad))));
        foreach (var role in gains.GroupBy(fight => roles[fight.Leader], static fight => fight.Gain).OrderByDescending(static role => role.Average()))
        {
            int points = (int)MathF.Round(100 * role.Average());
            Console.WriteLine($"  led by a {role.Key}: {points:+0;-0} points ({role.Count()} duels)");
        }
    }

    /// <summary>Lets a duel that has begun run to its end, and returns whether the player has won.</summary>
    public static bool PlayToEnd(Stage stage)
    {
        float begin = stage.Clock.Time;
        while (!Tov_SceneController.Instance.bWillEnd && stage.Clock.Time - begin < Longest)
        {
            stage.Outside.Wait();
            stage.RunFrame();
        }

        if (!Tov_SceneController.Instance.bWillEnd)
        {
            throw new InvalidOperationException($"A duel goes on after {Longest} seconds.");
        }

        // The game itself decides who has won. So a duel in which both squads fall together counts as lost.
        stage.RunSeconds(ResultDelay);
        return Tov_SceneController.Instance.resultInfo.clear;
    }

    private static float Won((int Leader, float Won)[] fights) => fights.Average(static fight => fight.Won);

    /// <summary>Prints how squads of one element do against others of equal power.</summary>
    private static void PrintElements(Tov_SceneGameType mode, int squads, ILookup<Tov_Nation, int> heroes)
    {
        (string, Func<Tov_Nation, Tov_Nation>)[] cases =
        [
            ("beaten element", static own => Elements.First(other => Tov_Soldier_Hero.Beats(own, other))),
            ("same element", static own => own),
            ("element that beats the own", Tov_Soldier_Hero.Against),
        ];
        foreach ((string name, Func<Tov_Nation, Tov_Nation> rival) in cases)
        {
            Duel[] duels =
            [
                .. from squad in Enumerable.Range(1, squads * FightsEach)
                   let dice = new Random(squad)
                   let own = Elements[squad % Elements.Length]
                   select new Duel(mode, Five(dice, [.. heroes[own]]), Five(dice, [.. heroes[rival(own)]]), Seed: squad, Equal: true),
            ];
            bool[] won = Jobs.Run(duels, static duel => duel.Fight());
            Console.WriteLine($"  five against five of the {name}: {won.Count(static one => one) / (float)won.Length:P0} of {won.Length} won");
        }
    }

    private static int[] Five(Random dice, int[] heroes)
    {
        int[] shuffled = [.. heroes];
        dice.Shuffle(shuffled);
        return shuffled[..SquadRules.Size];
    }

    /// <param name="Equal">Whether the player's squad gets the power of its rivals.</param>
    private sealed record Duel(Tov_SceneGameType Mode, int[] Own, int[] Rivals, int Seed, bool Equal)
    {
        public bool Fight()
        {
            using Stage stage = BenchStage.Open(Seed);
            if (Mode == Tov_SceneGameType.PVP)
            {
                new DuelTrial(Own, Rivals, Level, Grade).Begin(stage);
            }
            else
            {
                new BattleTrial { Squad = Own, Level = Level, Grade = Grade, Prepare = SetSail, ChangeScene = Tov_GameManager.Instance.SetGuildWarBattleScene }.Begin();
                stage.RunUntil(static () => Tov_SceneController.InstanceOrNone is { bInit: true });
            }

            if (Equal)
            {
                HeroPower.SetPlayers(HeroPower.Of(Tov_SideLayer.Enemy));
            }

            return PlayToEnd(stage);
        }

        private void SetSail(Tov_UserInfo player)
        {
            var enemy = new Tov_GuildWarUser { enemy = true };
            enemy.SetEnemySquad(new()
            {
                general_list =
                [
                    .. Rivals.Select(static id => new UserGeneralData
                    {
                        user_general_idx = id,
                        general_key = id,
                        user_general_lv = Level,
                        user_general_grade = Grade,
                    }),
                ],
            });
            player.guildWarManager.battleEnemyInfo = enemy;
            foreach ((int slot, int key) in PlayerSquad.Campaign(index: 0).Keys.Index())
            {
                PlayerSquad.War.Set(slot, key);
            }
        }
    }
}
