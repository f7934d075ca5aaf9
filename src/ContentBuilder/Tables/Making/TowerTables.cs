using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Point = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of the towers' floors: what the player reads about them, their maps, and who stands there.</summary>
internal static class TowerTables
{
    /// <summary>The package of the maps.</summary>
    public const string MapPackage = "topmap";

    /// <summary>The package of the tables that say who stands on which map.</summary>
    private const string MapDataPackage = "mapdata";

    /// <summary>The player reads of a power with which most fights are won. With a floor's own strength it would be every other one.</summary>
    private const float ToldMargin = 1.2f;

    public static void Make(GameDesign design, GameTables tables)
    {
        List<IGrouping<int, FloorRow>> towers = [.. design.Floors.GroupBy(static floor => floor.tower)];
        tables.Add<TopInfo, TopInfo.Param>([.. towers.Select(tower => design.MakeRows(tower, Info))]);
        List<TopMapData.Sheet> maps = [.. towers.Select(tower => new TopMapData.Sheet { list = design.MakeRows(tower, Map) })];
        tables.Add(MapDataPackage, nameof(TopMapData), new TopMapData { sheets = maps });

        var points = new UnitPoints(design, tables.Get<CharacterData>());
        foreach (FloorRow floor in design.Floors)
        {
            tables.Add(MapDataPackage, UnitsTable(floor), new MapUnitPointData { param = Units(design, points, floor) });
        }
    }

    /// <summary>The name of a tower's map. Towers count from 0.</summary>
    public static string MapOf(int tower) => $"Map_Top{tower}";

    /// <summary>The name of the table that says who defends a floor.</summary>
    private static string UnitsTable(FloorRow floor) => $"Top{floor.tower}_{floor.floor:00}";

    /// <summary>What the player reads about a floor before the fight.</summary>
    private static TopInfo.Param Info(FloorRow floor) => new()
    {
        floor = floor.floor,
        power = Balance.ToldPower(Balance.FloorStrength(floor.tower, floor.floor) * Balance.PowerOfStrength * ToldMargin),
        gem = floor.gem,
        reward = floor.reward,
        rewardcount = floor.rewardcount,
        bonus = floor.bonus,
        bonuscount = floor.bonuscount,
        enemy = floor.enemy,
        Overpower = floor.Overpower,
        Grade = floor.Grade,
        level = floor.level,
    };

    /// <summary>Where a floor is fought. All floors of a tower have the same map.</summary>
    private static TopMapData.Param Map(FloorRow floor) => new()
    {
        index = floor.floor - 1,
        map = MapOf(floor.tower),
        data = UnitsTable(floor),
        bundle = MapPackage,
    };

    /// <summary>Those who defend a floor, with the numbers that its rules give them. A rule such as "hero speed 0.8" changes all heroes there.</summary>
    private static List<Point> Units(GameDesign design, UnitPoints points, FloorRow floor)
    {
        // The checks of the tables tell of a list that is too short. Until then only those stand here who are in all lists.
        int defenders = new[] { floor.enemy, floor.level, floor.Grade, floor.Overpower }.Min(static list => list.Length);
        List<Point> all = UnitPoints.InGroups(Enumerable.Range(0, defenders).Select(place => Defender(design, points, floor, place)));
        foreach (string rule in floor.rules)
        {
            points.ApplyRule(floor, rule, all);
        }

        return all;
    }

    /// <summary>The hero or boss at a place of the floor's lists, counted from 0.</summary>
    private static Point Defender(GameDesign design, UnitPoints points, FloorRow floor, int place)
    {
        int id = floor.enemy[place];
        BossRow? boss = design.Bosses.Find(row => row.id == id);
        (float attack, float health) = FactorsOf(design, id, boss);
        float strength = Balance.FloorStrength(floor.tower, floor.floor) * floor.tuning;
        Point point = points.Hero(
            floor,
            id,
            level: floor.level[place] - 1,
            grade: floor.Grade[place] - 1,
            wanted: Balance.TowerHero(attack, health, strength),
            charge: Balance.TowerCharge);
        point.overpower = floor.Overpower[place];

        // A boss only has the size of one here. If it were marked as a boss, its fall would end the fight.
        point.applyScale = boss != null ? 1 : 0;
        point.bossScale = boss?.scale ?? 1;
        return point;
    }

    /// <summary>How strong somebody is beside the average hero. An id that nobody has gets 1; <see cref="UnitPoints.Hero"/> complains about it.</summary>
    private static (float Attack, float Health) FactorsOf(GameDesign design, int id, BossRow? boss)
    {
        if (boss != null)
        {
            return (Balance.TowerBossAttack, Balance.TowerBossHealth);
        }

        HeroRow? hero = design.Heroes.Find(row => row.id == id);
        return hero == null ? (1, 1) : (design.RoleOf(hero).attack * hero.attackFactor, design.RoleOf(hero).health * hero.healthFactor);
    }
}
