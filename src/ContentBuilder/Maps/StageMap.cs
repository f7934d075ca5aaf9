using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Row = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Maps;

/// <summary>Makes the map of a stage from that of the first one: another land, other units, and the stage's surprises.</summary>
internal sealed class StageMap(XElement model, StageRow stage, List<Row> units, ChapterRow land)
{
    /// <summary>The x at which the squad sets off.</summary>
    private const float Start = 4;

    /// <summary>Between waves, and from the start to the first.</summary>
    private const float WaveDistance = 13;

    private const int Waves = 3;

    /// <summary>So many are left of the last wave when the boss comes.</summary>
    private const int Left = 3;

    /// <summary>The tune of those who are more than somebody's double.</summary>
    private const string BossMusic = "bg25";

    public XElement Write()
    {
        var map = new XElement(model);
        int inChapter = ((stage.stage - 1) % Tov_Data.StagesInChapter) + 1;
        Object(map, "land").Element("use")!.SetAttributeValue("template", $"{land.theme}/stage-{inChapter}");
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
            bool isBoss = group.Key > Waves;
            Place(Object(map, isBoss ? "P_Boss" : $"P_Enemy{group.Key}"), isBoss ? 0 : Lane(group.Key), [.. group]);
        }

        map.Descendants(nameof(Tov_BossEvent)).Single().SetAttributeValue("eventCount", Left + units.Count(static unit => unit.index > Waves));
        new Surprises(map, stage, units).Add();
        return map;
    }

    /// <summary>A place of the lane: wave 1 stands at 1, half way to the next is 1.5.</summary>
    public static float Lane(float wave) => Start + (wave * WaveDistance);

    public static XElement Object(XElement map, string id) => map.Descendants("object").Single(o => (string?)o.Attribute("id") == id);

    /// <summary>Puts units in their ranks, the first one at a place of the lane.</summary>
    public static void Place(XElement group, float front, Row[] rows)
    {
        group.RemoveNodes();
        Vector2[] places = Ranks.Places(rows);
        for (int i = 0; i < rows.Length; i++)
        {
            group.Add(At(front + places[i].X, places[i].Y, UnitPoint.Write(rows[i])));
        }
    }

    public static XElement At(float x, float y, params object[] content) =>
        new("object", new XAttribute("at", string.Create(CultureInfo.InvariantCulture, $"{x:0.##} {y:0.##}")), content);
}
