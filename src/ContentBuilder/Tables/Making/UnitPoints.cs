using System.Globalization;
using System.Reflection;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Point = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Tables.Making;

/// <summary>Makes the rows of who stands on a map. A point's factors bring a unit from its own numbers to those that the balance wants.</summary>
internal sealed class UnitPoints(GameDesign design, CharacterData heroes)
{
    /// <summary>Soldiers by letter, then captains by id: "SSPA+2013".</summary>
    /// <param name="source">The base row, for complaints.</param>
    /// <param name="wave">What stands there.</param>
    /// <param name="soldier">Makes a soldier from its letter.</param>
    /// <param name="captain">Makes a captain from its id.</param>
    public IEnumerable<Point> Wave(object source, string wave, Func<char, Point> soldier, Func<int, Point> captain)
    {
        string[] pieces = wave.Split('+');
        return [.. pieces[0].Select(soldier), .. pieces.Skip(1).Select(id => captain(Number(source, id)))];
    }

    /// <summary>A soldier of a level. One that is to be of another strength than its level takes a factor.</summary>
    public Point Soldier(object source, char letter, int level, float factor = 1)
    {
        SoldierRow kind = design.Soldier(letter, source);
        Point point = New(source, kind.id, level);
        point.unitType = (int)kind.fightsLike;
        point.attack = point.health = factor;
        return point;
    }

    /// <param name="source">The base row, for complaints.</param>
    /// <param name="id">The hero or boss.</param>
    /// <param name="level">From 0.</param>
    /// <param name="grade">From 0.</param>
    /// <param name="wanted">Attack and health.</param>
    /// <param name="charge">Part of the skill that is ready at the start.</param>
    public Point Hero(object source, int id, int level, int grade, (float Attack, float Health) wanted, float charge)
    {
        Point point = New(source, id, level);
        point.grade = grade;
        point.skillCool = charge;
        if (heroes.Rows(0).Find(row => row.Id == id) is not { } hero)
        {
            design.Reader.Problem($"{design.Reader.Place(source)}: there is no hero {id}");
            return point;
        }

        // On a map the level counts whole, in the band of the grade.
        point.attack = wanted.Attack / (hero.attack[grade] + (hero.attackPlus[grade] * level));
        point.health = wanted.Health / (hero.health[grade] + (hero.healthPlus[grade] * level));
        return point;
    }

    public static Point AsBoss(Point point, float scale)
    {
        point.boss = 1;
        point.bossScale = scale;
        return point;
    }

    /// <summary>Applies "soldier speed 0.8", "hero skillCool 0.5", "enemy …" for both, or "attack 1.1" without a side.</summary>
    public void Rule(object source, string rule, IEnumerable<Point> points)
    {
        string[] words = rule.Split(' ');
        string side = words.Length == 3 ? words[0] : "enemy";
        FieldInfo? what = typeof(Point).GetField(words[^2]);
        if (what?.FieldType != typeof(float) || side is not ("enemy" or "soldier" or "hero")
            || !float.TryParse(words[^1], CultureInfo.InvariantCulture, out float factor))
        {
            design.Reader.Problem($"{design.Reader.Place(source)}: \"{rule}\" is no rule");
            return;
        }

        foreach (Point point in points.Where(point => side == "enemy" || (side == "hero") == (point.unitType == 0)))
        {
            // A charge is a state, not a statistic: the fuller one counts.
            what.SetValue(point, what.Name == nameof(Point.skillCool) ? Math.Max(point.skillCool, factor) : (float)what.GetValue(point)! * factor);
        }
    }

    /// <summary>Numbers the groups in which the units of a map come, from 1.</summary>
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

    private Point New(object source, int id, int level) => design.Reader.MadeFrom(source, new Point
    {
        unitId = id,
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
