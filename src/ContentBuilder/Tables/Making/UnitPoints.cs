using System.Globalization;
using System.Reflection;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Point = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Tables.Making;

/// <summary>
/// Makes the rows that say who stands on a map. A row has factors on the unit's own numbers, with which the unit becomes as strong as the balance wants
/// it.
/// </summary>
internal sealed class UnitPoints(GameDesign design, CharacterData heroes)
{
    /// <summary>The units of a wave.</summary>
    /// <param name="source">The row of the design from which this is made. A fault is told with its file and line.</param>
    /// <param name="wave">Soldiers by letter, then captains by id: "SSPA+2013".</param>
    /// <param name="soldier">Makes a soldier from its letter.</param>
    /// <param name="captain">Makes a captain from its id.</param>
    public IEnumerable<Point> Wave(object source, string wave, Func<char, Point> soldier, Func<int, Point> captain)
    {
        string[] pieces = wave.Split('+');
        return [.. pieces[0].Select(soldier), .. pieces.Skip(1).Select(id => captain(Number(source, id)))];
    }

    /// <summary>A soldier of a level, with a factor if it is to be stronger or weaker than that level.</summary>
    public Point Soldier(object source, char letter, int level, float factor = 1)
    {
        SoldierRow kind = design.Soldier(letter, source);
        Point point = New(source, kind.id, level);
        point.unitType = (int)kind.fightsLike;
        point.attack = point.health = factor;
        return point;
    }

    /// <summary>A hero or a boss as a captain or a boss of the map.</summary>
    /// <param name="source">The row of the design from which this is made. A fault is told with its file and line.</param>
    /// <param name="id">The hero or boss.</param>
    /// <param name="level">From 0.</param>
    /// <param name="grade">From 0.</param>
    /// <param name="wanted">The attack and the health that the unit shall have.</param>
    /// <param name="charge">The part of its skill that is charged at the start, from 0 to below 1. To a map, a 1 means that nothing is charged.</param>
    public Point Hero(object source, int id, int level, int grade, (float Attack, float Health) wanted, float charge)
    {
        Point point = New(source, id, level);
        point.grade = grade;
        point.skillCool = charge;
        if (heroes.Rows().Find(row => row.Id == id) is not { } hero)
        {
            design.Reader.Problem($"{design.Reader.Place(source)}: there is no hero {id}");
            return point;
        }

        if (grade < 0 || grade >= hero.attack.Length)
        {
            design.Reader.Problem($"{design.Reader.Place(source)}: hero {id} has no grade {grade + 1}");
            return point;
        }

        // On a map a hero's numbers are those of its grade's band, plus what the band adds for each level from the first one on.
        point.attack = wanted.Attack / (hero.attack[grade] + (hero.attackPlus[grade] * level));
        point.health = wanted.Health / (hero.health[grade] + (hero.healthPlus[grade] * level));
        return point;
    }

    /// <summary>Marks a unit as the boss, whose fall ends the battle.</summary>
    public static Point AsBoss(Point point, float scale)
    {
        point.boss = 1;
        point.bossScale = scale;
        return point;
    }

    /// <summary>
    /// Changes the factors of some units by a rule of the design: "soldier speed 0.8" for all soldiers, "hero skillCool 0.5" for captains and boss, and
    /// "enemy attack 1.1" or only "attack 1.1" for everybody.
    /// </summary>
    public void ApplyRule(object source, string rule, IEnumerable<Point> points)
    {
        string[] words = rule.Split(' ');
        string side = words.Length == 2 ? "enemy" : words[0];
        FieldInfo? what = words.Length is 2 or 3 ? typeof(Point).GetField(words[^2]) : null;
        if (what?.FieldType != typeof(float) || side is not ("enemy" or "soldier" or "hero")
            || !float.TryParse(words[^1], CultureInfo.InvariantCulture, out float factor))
        {
            design.Reader.Problem($"{design.Reader.Place(source)}: \"{rule}\" is no rule");
            return;
        }

        // skillCool isn't a factor but the part of the skill that is charged, and a 1 would mean that nothing is.
        bool isCharge = what.Name == nameof(Point.skillCool);
        if (isCharge && factor is < 0 or >= 1)
        {
            design.Reader.Problem($"{design.Reader.Place(source)}: \"{rule}\" must name a part from 0 to below 1");
            return;
        }

        bool IsMeant(Point point)
        {
            bool isHero = point.unitType == (int)Tov_MapUnitPoint.MapUnitType.Hero;
            return side switch { "hero" => isHero, "soldier" => !isHero, _ => true };
        }

        foreach (Point point in points.Where(IsMeant))
        {
            // Of two charges the larger one counts.
            what.SetValue(point, isCharge ? Math.Max(point.skillCool, factor) : (float)what.GetValue(point)! * factor);
        }
    }

    /// <summary>Joins the groups in which the units of a map come, and numbers them from 1.</summary>
    public static List<Point> InGroups(params IEnumerable<Point>[] groups)
    {
        var all = new List<Point>();
        for (int i = 0; i < groups.Length; i++)
        {
            foreach (Point point in groups[i])
            {
                point.index = i + 1;
                all.Add(point);
            }
        }

        return all;
    }

    /// <summary>A unit with its own numbers.</summary>
    private Point New(object source, int id, int level) => design.Reader.WithPlaceOf(source, new Point
    {
        unitId = id,

        // The game draws a level from the first of these up to, but without, the second.
        minLevel = level,
        maxLevel = level + 1,
        bossScale = 1,
        attack = 1,
        health = 1,
        defence = 1,
        agility = 1,
        skillCool = 1,
        speed = 1,
        knockBack = 1,
        regKnockBack = 1,
        critical = 1,
        criticalChance = 1,
        evasion = 1,
        reduceCool = 1,
    });

    private int Number(object source, string text)
    {
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out int number))
        {
            design.Reader.Problem($"{design.Reader.Place(source)}: \"{text}\" is no hero");
        }

        return number;
    }
}
