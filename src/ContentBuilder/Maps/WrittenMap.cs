using System.Xml;
using System.Xml.Linq;
using Hollin.TovRPG;
using Row = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Maps;

/// <summary>
/// Reads a map that was written by hand. Its unit points name a row of the map's table (row="0" is the first) and take their numbers from there.
/// </summary>
internal static class WrittenMap
{
    /// <param name="problem">Takes a fault, which begins with its line, as in "(12): row 3 is taken or isn't there".</param>
    public static XElement Read(string path, List<Row> rows, Action<string> problem)
    {
        XElement map;
        try
        {
            map = XElement.Load(path, LoadOptions.SetLineInfo);
        }
        catch (XmlException fault)
        {
            // The build fails, but goes on with an empty map to find what else is wrong.
            problem($"({fault.LineNumber}): {fault.Message}");
            return new XElement("object");
        }

        var untaken = new HashSet<int>(Enumerable.Range(0, rows.Count));
        foreach (XElement point in map.Descendants(nameof(Tov_MapUnitPoint)).Where(static point => point.Attribute("row") != null))
        {
            XAttribute place = point.Attribute("row")!;
            if (int.TryParse(place.Value, out int row) && untaken.Remove(row))
            {
                UnitPoint.Fill(point, rows[row]);
            }
            else
            {
                problem($"({((IXmlLineInfo)point).LineNumber}): row {place.Value} is taken or isn't there");
            }

            place.Remove();
        }

        if (untaken.Count > 0)
        {
            problem($"(1): no unit point names the rows {string.Join(", ", untaken)}");
        }

        return map;
    }
}
