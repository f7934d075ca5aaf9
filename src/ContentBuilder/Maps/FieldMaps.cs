using System.Globalization;
using System.Xml.Linq;
using ContentBuilder.Building;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using ContentBuilder.Tables.Making;
using Hollin.TovRPG;
using Row = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Maps;

/// <summary>
/// Makes the maps on which nobody marches: dungeons of the week, floors of the towers, the guild raid. Both sides meet in the middle of one view.
/// </summary>
internal sealed class FieldMaps(XElement firstMap, GameDesign design, GameTables tables, Output output)
{
    /// <summary>The groups of those who stand there at the start, and of those who come again and again in the raid.</summary>
    private const string Enemies = Squad.EnemyGroup, RaidWave = "P_Wave";

    /// <summary>The x at which the enemy's first rank stands.</summary>
    private const float Front = 3.5f;

    /// <summary>
    /// The x at which those wait who come later. It comes into view when the camera follows the squad, and a wide window shows it from the start, so
    /// <see cref="Tov_BossHealthEvent"/> hides them until then.
    /// </summary>
    private const float Aside = 11;

    /// <summary>
    /// The area that the camera may show: its middle, and half its size. <see cref="Tov_Map"/> sets the same for stages in a window of the usual shape.
    /// </summary>
    private const string ViewMiddle = "0 1.955587", HalfView = "12.41 9";

    /// <summary>The landscapes of the dungeons, by element from fire to dark.</summary>
    private static readonly string[] Quarries = ["day-fire", "day-sun", "day-water", "day-moon"];

    /// <summary>The landscapes of the towers, by their numbers in the design.</summary>
    private static readonly string[] Towers = ["tower-normal", "tower-fire", "tower-light", "tower-water", "tower-dark"];

    private readonly Dictionary<string, MapUnitPointData> points =
        tables.OfKind<MapUnitPointData>().ToDictionary(static table => table.Name, static table => table.Table);

    public void Add()
    {
        foreach (WeekDungeonRow dungeon in design.WeekDungeons)
        {
            bool hasUnits = points.ContainsKey(Tov_WeekDungeonManager.MapName(dungeon.id, difficulty: 0));
            if (!hasUnits || tables.Get<WeekDungeonInfo>().Rows().Find(row => row.id == dungeon.id) is not { } info)
            {
                // The step of the tables tells what is wrong with this dungeon, and makes no units for it.
                continue;
            }

            // The table calls the element a nation, and counts it from 1.
            int element = info.nation - 1;
            for (int difficulty = 0; difficulty < dungeon.strength.Length; difficulty++)
            {
                string name = Tov_WeekDungeonManager.MapName(dungeon.id, difficulty);
                output.Add("weekmap", $"template/{name}", Dungeon(dungeon, difficulty, Quarries[element], points[name].param).ToString());
            }
        }

        for (int tower = 0; tower < Towers.Length; tower++)
        {
            output.Add(TowerTables.MapPackage, $"template/{TowerTables.MapOf(tower)}", Tower(Towers[tower]).ToString());
        }

        output.Add("powermap", $"template/{CampaignTables.RaidMap}", Raid(points[CampaignTables.RaidMap].param).ToString());
    }

    /// <summary>Makes the map of a dungeon: a boss with its wave, and groups that join them when the boss's health falls.</summary>
    private XElement Dungeon(WeekDungeonRow dungeon, int difficulty, string land, List<Row> units)
    {
        XElement map = EmptyMap(land);
        var groups = new List<string>();
        foreach (IGrouping<int, Row> group in units.GroupBy(static unit => unit.index))
        {
            // Only the first group stands there at the start.
            bool isFirst = group.Key == 1;
            string name = isFirst ? Enemies : $"P_Help{group.Key - 1}";
            AddGroup(map, name, isFirst ? Front : Aside, [.. group]);
            groups.Add(name);
        }

        IEnumerable<string> bossHealth = dungeon.atBossHealth.Select(static part => part.ToString(CultureInfo.InvariantCulture));
        Events(map).Add(new XElement(
            nameof(Tov_BossHealthEvent),
            new XAttribute("eventName", "BossHealthEvent"),
            new XAttribute("landing", "effect/fx_boss_drop"),
            new XAttribute("health", string.Join('|', bossHealth)),
            new XAttribute("group", string.Join('|', groups.Skip(1).Select(static name => "#" + name)))));
        UnitPoint.LetBossesResist(map, design.Bosses);
        foreach (XElement boss in UnitPoint.Bosses(map))
        {
            boss.SetAttributeValue("weakness", dungeon.weakness[difficulty]);
        }

        return map;
    }

    /// <summary>Makes the map of a tower, with five empty places. The game reads who stands there when a floor is played.</summary>
    private XElement Tower(string land)
    {
        XElement map = EmptyMap(land);
        map.Element(nameof(Tov_Map))!.SetAttributeValue("loadData", "yes");

        // Nothing but the usual size is known of those who will stand here.
        AddGroup(map, Enemies, Front, [.. Enumerable.Range(0, Balance.EnemiesOnFloor).Select(static _ => new Row { bossScale = 1 })]);
        return map;
    }

    /// <summary>Makes the map of the raid: a boss with its escort at the start, and then one wave again and again, each time stronger.</summary>
    private XElement Raid(List<Row> units)
    {
        XElement map = EmptyMap("guild-raid");
        XElement field = map.Element(nameof(Tov_Map))!;

        // The raid's scene brings the first group and the event the second, so the map brings none by itself.
        field.SetAttributeValue("allLoad", "no");
        field.SetAttributeValue("formationName", "RaidFomation");
        AddGroup(map, Enemies, Front, Group(number: 1));
        AddGroup(map, RaidWave, Front, Group(number: 2));

        // The raid's boss always resists every condition.
        const float Always = 1;
        string[] all = [.. Enum.GetNames<Tov_AntiCondition>().Except([nameof(Tov_AntiCondition.None)])];
        foreach (XElement point in UnitPoint.Bosses(map))
        {
            UnitPoint.Resist(point, all, all.Select(static _ => Always));
        }

        Events(map).Add(new XElement(
            nameof(Tov_RegenEvent),
            new XAttribute("eventName", "RegenEvent"),
            new XAttribute("group", "#" + RaidWave),
            new XAttribute("waveTimer", RaidBalance.WaveSeconds),
            new XAttribute("levelPlus", RaidBalance.LevelPlus),
            new XAttribute("bossEffectName", "fx_boss_drop"),
            new XElement("statusPlus", new XAttribute("attack", RaidBalance.AttackPlus), new XAttribute("health", RaidBalance.HealthPlus))));
        return map;

        Row[] Group(int number) => [.. units.Where(unit => unit.index == number)];
    }

    /// <summary>The first stage's map without its waves and events, in another landscape, on a field that is hardly wider than the camera's view.</summary>
    private XElement EmptyMap(string land)
    {
        var map = new XElement(firstMap);
        map.Element(nameof(LandMusic))!.Remove();
        StageMap.Find(map, "land").Element("use")!.SetAttributeValue("template", $"{land}/stage-1");
        StageMap.Find(map, "points").RemoveNodes();
        Events(map).RemoveNodes();
        Events(map).Add(new XElement(nameof(Tov_EventManager)));
        XElement field = map.Element(nameof(Tov_Map))!;
        field.SetAttributeValue("mapCentre", ViewMiddle);
        field.SetAttributeValue("mapExtents", HalfView);
        return map;
    }

    private static XElement Events(XElement map) => StageMap.Find(map, "events");

    private static void AddGroup(XElement map, string name, float front, Row[] units)
    {
        var group = new XElement("object", new XAttribute("id", name));
        StageMap.Find(map, "points").Add(group);
        StageMap.Place(group, front, units);
    }
}
