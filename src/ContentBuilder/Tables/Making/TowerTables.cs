using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Point = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the tables of the towers' floors: what the player reads about them, their maps, and who stands there.</summary>
internal static class TowerTables
{
    /// <summary>The package of the maps, of which each tower has one.</summary>
    private const string MapPackage = "topmap";

    public static void Make(GameDesign design, GameTables tables)
    {
        List<IGrouping<int, FloorRow>> towers = [.. design.Floors.GroupBy(static floor => floor.tower)];
        tables.Add<TopInfo, TopInfo.Param>([.. towers.Select(tower => tower.Select(floor => design.Reader.MadeFrom(floor, Info(floor))))]);
        tables.Add("mapdata", nameof(TopMapData), new TopMapData
        {
            sheets = [.. towers.Select(tower => new TopMapData.Sheet { list = [.. tower.Select(floor => design.Reader.MadeFrom(floor, Map(floor)))] })],
        });

        var points = new UnitPoints(design, tables.Get<CharacterData>());
        foreach (FloorRow floor in design.Floors)
        {
            tables.Add("mapdata", Map(floor).data, new MapUnitPointData { param = Units(design, points, floor) });
        }
    }

    private static TopInfo.Param Info(FloorRow floor) => new()
    {
        floor = floor.floor,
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

    private static TopMapData.Param Map(FloorRow floor) => new()
    {
        index = floor.floor - 1,
        map = $"Map_Top{floor.tower}",
        data = $"Top{floor.tower}_{floor.floor:00}",
        bundle = MapPackage,
    };

    private static List<Point> Units(GameDesign design, UnitPoints points, FloorRow floor)
    {
        float strength = Balance.FloorStrength(floor.tower, floor.floor) * floor.tuning;
        List<Point> all = UnitPoints.InGroups(floor.enemy.Select((id, i) =>
        {
            BossRow? boss = design.Bosses.Find(row => row.id == id);
            HeroRow? hero = design.Heroes.Find(row => row.id == id);

            // If nobody has this id, the row that is made below complains.
            (float attack, float health) = boss != null ? (Balance.TowerBossAttack, Balance.TowerBossHealth)
                : hero != null ? (design.RoleOf(hero).attack * hero.attackLean, design.RoleOf(hero).health * hero.healthLean)
                : (1, 1);
            (float, float) wanted = Balance.TowerHero(attack, health, strength);
            Point point = points.Hero(floor, id, floor.level[i] - 1, floor.Grade[i] - 1, wanted, Balance.TowerCharge);
            point.overpower = floor.Overpower[i];

            // A boss only has the size of one here. If it were marked as a boss, its fall would end the fight.
            point.applyScale = boss != null ? 1 : 0;
            point.bossScale = boss?.scale ?? 1;
            return point;
        }));
        foreach (string rule in floor.rules)
        {
            points.Rule(floor, rule, all);
        }

        return all;
    }
}
