using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Row = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Maps;

/// <summary>Makes the map of a stage from that of the first one: another land, other units, and the stage's surprises.</summary>
/// <param name="units">Who stands there. The index of each is the number of its group: those of the waves come first, and the boss's is the last.</param>
internal sealed class StageMap(XElement firstMap, StageRow stage, List<Row> units, ChapterRow land)
{
    /// <summary>The number of waves before the boss.</summary>
    public const int Waves = 3;

    /// <summary>The x at which the squad sets off.</summary>
    private const float Start = 4;

    /// <summary>World units from wave to wave, and from the start to the first one.</summary>
    private const float WaveDistance = 13;

    /// <summary>The boss comes when only this many units of the last wave are left.</summary>
    private const int LeftForBoss = 3;

    /// <summary>The tune of the big bosses. The others fight to the tune of the land.</summary>
    private const string BossMusic = "bg25";

    public XElement Write()
    {
        var map = new XElement(firstMap);
        int inChapter = ((stage.stage - 1) % Tov_Data.StagesInChapter) + 1;
        Find(map, "land").Element("use")!.SetAttributeValue("template", $"{land.theme}/stage-{inChapter}");
        XElement music = map.Element(nameof(LandMusic))!;
        music.SetAttributeValue("tune", $"sound/{land.music}");
        music.SetAttributeValue("drums", land.drums.Length > 0 ? $"sound/{land.drums}" : null);
        music.SetAttributeValue("boss", stage.bigBoss ? $"sound/{BossMusic}" : null);
        if (land.air.Length > 0)
        {
            music.AddAfterSelf(new XElement(nameof(Ambience), new XAttribute("clip", $"sound/{land.air}")));
        }

        foreach (IGrouping<int, Row> group in units.GroupBy(static unit => unit.index))
        {
            // The boss lands and its escort marches in near the camera, wherever that is then. So only the heights of their places count.
            bool isBoss = group.Key > Waves;
            string name = isBoss ? Squad.BossGroup : $"P_Enemy{group.Key}";
            float front = isBoss ? 0 : XOfWave(group.Key);
            Place(Find(map, name), front, [.. group]);
        }

        // The game counts the boss's own group among those who are left, though nobody sees it yet.
        map.Descendants(nameof(Tov_BossEvent)).Single().SetAttributeValue("eventCount", LeftForBoss + units.Count(static unit => unit.index > Waves));
        new Surprises(map, stage, units).Add();
        return map;
    }

    /// <summary>The x of a place that is counted in waves: 1 is where the first wave stands, and 1.5 is half way from there to the second.</summary>
    public static float XOfWave(float wave) => Start + (wave * WaveDistance);

    /// <summary>The object of a map with this id.</summary>
    public static XElement Find(XElement map, string id) => map.Descendants("object").Single(o => (string?)o.Attribute("id") == id);

    /// <summary>Fills a group with units in their ranks.</summary>
    /// <param name="front">The x of the first rank.</param>
    public static void Place(XElement group, float front, Row[] rows)
    {
        group.RemoveNodes();
        Vector2[] places = Ranks.Places(rows);
        for (int i = 0; i < rows.Length; i++)
        {
            group.Add(At(front + places[i].X, places[i].Y, UnitPoint.Write(rows[i])));
        }
    }

    /// <summary>An object at a place of the map.</summary>
    public static XElement At(float x, float y, params object[] content) =>
        new("object", new XAttribute("at", string.Create(CultureInfo.InvariantCulture, $"{x:0.##} {y:0.##}")), content);
}
