using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Point = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of the campaign's stages, and of who stands on all maps but those of the towers.</summary>
internal static class CampaignTables
{
    /// <summary>The map of the guild raid, for which the game asks by this name.</summary>
    public const string RaidMap = "Map_PowerTest";

    public static void Make(GameDesign design, GameTables tables)
    {
        // A sheet for each chapter, with a row for each stage.
        IEnumerable<StageRow[]> chapters = design.Stages.Chunk(Tov_Data.StagesInChapter);
        tables.Add<ScenarioData, ScenarioData.Param>([.. chapters.Select(chapter => design.MakeRows(chapter, Scenario))]);

        List<FirstClear.Param> rewards = design.MakeRows(
            design.Stages,
            static stage => new FirstClear.Param { itemId = stage.firstItem, count = stage.firstCount });
        tables.Add("server", nameof(FirstClear), new FirstClear { sheets = [new() { list = rewards }] });

        var points = new UnitPoints(design, tables.Get<CharacterData>());
        foreach (StageRow stage in design.Stages)
        {
            AddMap(tables, Tov_Data.MapOfStage(stage.stage), Stage(design, points, stage));
        }

        foreach (WeekDungeonRow dungeon in design.WeekDungeons)
        {
            AddDungeon(design, tables, points, dungeon);
        }

        AddMap(tables, RaidMap, Raid(design, points));
    }

    /// <summary>Adds a map for each difficulty of a dungeon. Who its boss is and at which level stands in the game's own table of dungeons.</summary>
    private static void AddDungeon(GameDesign design, GameTables tables, UnitPoints points, WeekDungeonRow dungeon)
    {
        if (tables.Get<WeekDungeonInfo>().Rows().Find(row => row.id == dungeon.id) is not { } info)
        {
            design.Reader.Problem($"{design.Reader.Place(dungeon)}: {nameof(WeekDungeonInfo)} has no dungeon {dungeon.id}");
            return;
        }

        int difficulties = info.bossLevel.Length;
        int[] lengths =
            [dungeon.strength.Length, dungeon.bossHealth.Length, dungeon.bossAttack.Length, dungeon.weakness.Length, dungeon.waves.Length];
        if (Array.Exists(lengths, length => length != difficulties))
        {
            string place = design.Reader.Place(dungeon);
            design.Reader.Problem($"{place}: each column from strength to waves needs {difficulties} entries, as bossLevel of {nameof(WeekDungeonInfo)} has");
            return;
        }

        if (dungeon.reinforcements.Length != dungeon.atBossHealth.Length)
        {
            design.Reader.Problem($"{design.Reader.Place(dungeon)}: reinforcements and atBossHealth go together");
        }

        for (int difficulty = 0; difficulty < difficulties; difficulty++)
        {
            List<Point> units = Dungeon(design, points, dungeon, difficulty, info.heroId, info.bossLevel[difficulty] - 1);
            AddMap(tables, Tov_WeekDungeonManager.MapName(dungeon.id, difficulty), units);
        }
    }

    /// <summary>Adds the table that says who stands on a map.</summary>
    private static void AddMap(GameTables tables, string name, List<Point> points) =>
        tables.Add("mapdata", name, new MapUnitPointData { param = points });

    /// <summary>What the player reads about a stage, and what it costs and brings.</summary>
    private static ScenarioData.Param Scenario(StageRow stage) => new()
    {
        stage = stage.stage,
        name = $"stage_{stage.stage}",
        power = Balance.ToldPower(Balance.CampaignPower(stage.stage) * stage.strength),
        ticket = stage.ticket,
        gold = Balance.Gold(stage.stage),
        uexp = Balance.PlayerExperience(stage.ticket),
        hexp = Balance.HeroExperience(stage.stage),
        gp = Balance.GuildCoins(stage.stage),
        elixir = Balance.Elixir(stage.stage),
        Boss = stage.marker,
    };

    /// <summary>The units of a stage: three waves, and then the boss with its escorts.</summary>
    private static List<Point> Stage(GameDesign design, UnitPoints points, StageRow stage)
    {
        // On maps the levels of heroes count from 0.
        int level = stage.level - 1;
        (float, float) captains = Balance.Captain(stage.strength, tuning: stage.heroes);
        Point Soldier(char letter) => points.Soldier(stage, letter, level: stage.stage);
        Point Captain(int id) => points.Hero(stage, id, level, grade: 0, captains, Balance.CaptainCharge);

        (float, float) wanted = Balance.Boss(stage.bigBoss, stage.strength, tuning: stage.heroes);
        Point boss = points.Hero(stage, stage.boss, level, grade: 0, wanted, Balance.BossCharge);
        List<Point> all = UnitPoints.InGroups(
        [
            .. stage.waves.Select(wave => points.Wave(stage, wave, Soldier, Captain)),
            [UnitPoints.AsBoss(boss, BossScale(design, stage.boss)), .. points.Wave(stage, stage.escorts, Soldier, Captain)],
        ]);
        foreach (string rule in stage.rules)
        {
            points.ApplyRule(stage, rule, all);
        }

        return all;
    }

    /// <summary>Factor on the size of whoever is the boss.</summary>
    private static float BossScale(GameDesign design, int id) => design.Bosses.Find(boss => boss.id == id)?.scale ?? Balance.HeroAsBossScale;

    /// <summary>The units of a dungeon. The boss and its wave stand there from the start, and each reinforcement is a group of its own.</summary>
    /// <param name="level">The level of the boss and the captains, from 0.</param>
    private static List<Point> Dungeon(GameDesign design, UnitPoints points, WeekDungeonRow dungeon, int difficulty, int bossId, int level)
    {
        float strength = dungeon.strength[difficulty];

        // Soldiers go by the levels of the campaign's stages. They get the nearest one, and a factor for what is missing.
        int soldierLevel = design.Stages.MinBy(stage => MathF.Abs(stage.strength - strength))!.stage;
        float factor = strength / SoldierTables.Strength(design, soldierLevel);

        Point Soldier(char letter) => points.Soldier(dungeon, letter, soldierLevel, factor);
        Point Captain(int id) => points.Hero(dungeon, id, level, grade: 0, Balance.Captain(strength, tuning: 1), Balance.CaptainCharge);

        (float attack, float health) = Balance.Boss(big: true, strength, tuning: 1);
        (float, float) wanted = (attack * dungeon.bossAttack[difficulty], health * dungeon.bossHealth[difficulty]);
        Point boss = points.Hero(dungeon, bossId, level, grade: 0, wanted, Balance.BossCharge);
        return UnitPoints.InGroups(
        [
            [UnitPoints.AsBoss(boss, BossScale(design, bossId)), .. points.Wave(dungeon, dungeon.waves[difficulty], Soldier, Captain)],
            .. dungeon.reinforcements.Select(wave => points.Wave(dungeon, wave, Soldier, Captain)),
        ]);
    }

    /// <summary>
    /// The units of the raid: those who stand there at the start, and the wave after them, which has another boss. The map's own event makes all later waves
    /// from that second one.
    /// </summary>
    private static List<Point> Raid(GameDesign design, UnitPoints points)
    {
        const char Swordsman = 'S';
        Point[] Wave(int number)
        {
            // The raid gives its units factors instead of a strength, so it doesn't matter what the boss is wanted to have.
            int id = Tov_RegenEvent.FirstBoss + number;
            BossRow row = design.Bosses.Find(boss => boss.id == id) ?? throw new InvalidDataException($"bosses.csv has no boss {id}, whom the raid needs");
            int level = RaidBalance.Level + (number * RaidBalance.LevelPlus);
            Point boss = UnitPoints.AsBoss(points.Hero(row, row.id, level, grade: 0, wanted: (1, 1), Balance.BossCharge), row.scale);
            Point[] wave = [boss, .. Enumerable.Range(0, RaidBalance.Soldiers).Select(_ => points.Soldier(row, Swordsman, level))];
            foreach (Point point in wave)
            {
                point.attack = RaidBalance.Attack + (number * RaidBalance.AttackPlus);
                point.health = RaidBalance.Health + (number * RaidBalance.HealthPlus);
            }

            return wave;
        }

        return UnitPoints.InGroups([[.. Wave(0)], [.. Wave(1)]]);
    }
}
