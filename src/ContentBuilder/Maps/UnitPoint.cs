using System.Globalization;
using System.Reflection;
using System.Xml.Linq;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Row = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Maps;

/// <summary>Writes the points of a map at which units stand.</summary>
internal static class UnitPoint
{
    /// <summary>The columns of the table that have another name than the fields of the game, by the fields' names.</summary>
    private static readonly Dictionary<string, string> Columns = new() { ["criticalHit"] = "critical", ["addElementDamage"] = "addElemnetDamage" };

    public static XElement Write(Row row)
    {
        var point = new XElement(nameof(Tov_MapUnitPoint));
        Fill(point, row);
        return point;
    }

    /// <summary>Gives a point the numbers of a row. What the game assumes anyway is left out.</summary>
    public static void Fill(XElement point, Row row)
    {
        point.SetAttributeValue("unitId", row.unitId);
        point.SetAttributeValue("unitType", ((Tov_MapUnitPoint.MapUnitType)row.unitType).ToString());
        point.SetAttributeValue("minLevel", row.minLevel);
        point.SetAttributeValue("maxLevel", row.maxLevel);
        Set(point, "grade", row.grade, usual: 0);
        Set(point, "bossScale", row.bossScale, usual: 1);
        if (row.boss == 1)
        {
            point.SetAttributeValue("boss", "yes");
        }

        if (row.applyScale == 1)
        {
            point.SetAttributeValue("applyScale", "yes");
        }

        // Nearly all of these are factors, and the game assumes that they are 1. In skillCool a 1 stands for a skill that isn't charged.
        Tov_UnitStatus usual = Tov_UnitStatus.SetOne();
        var factors = new XElement("settingStatus");
        foreach (FieldInfo field in typeof(Tov_UnitStatus).GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            string column = Columns.GetValueOrDefault(field.Name, field.Name);
            if (typeof(Row).GetField(column)?.GetValue(row) is float value)
            {
                Set(factors, field.Name, value, (float)field.GetValue(usual)!);
            }
        }

        if (factors.HasAttributes)
        {
            point.Add(factors);
        }
    }

    /// <summary>The points of a map's bosses.</summary>
    public static IEnumerable<XElement> Bosses(XElement map) =>
        map.Descendants(nameof(Tov_MapUnitPoint)).Where(static point => (string?)point.Attribute("boss") == "yes");

    /// <summary>Lets the bosses of a map resist conditions. A hero who stands in as a boss has no row among them, and resists like the first one.</summary>
    public static void LetBossesResist(XElement map, List<BossRow> bosses)
    {
        foreach (XElement point in Bosses(map))
        {
            BossRow boss = bosses.Find(row => row.id == (int)point.Attribute("unitId")!) ?? bosses[0];
            Resist(point, boss.resistances, boss.resistanceChances);
        }
    }

    public static void Resist(XElement point, IEnumerable<string> conditions, IEnumerable<float> chances)
    {
        point.SetAttributeValue("antiConditions", string.Join('|', conditions));
        point.SetAttributeValue("antiConditionValue", string.Join('|', chances.Select(static chance => chance.ToString(CultureInfo.InvariantCulture))));
    }

    /// <summary>Writes a value, unless it is the one that the game assumes anyway.</summary>
    private static void Set(XElement element, string name, float value, float usual)
    {
        if (value != usual)
        {
            element.SetAttributeValue(name, value.ToString("0.####", CultureInfo.InvariantCulture));
        }
    }
}
