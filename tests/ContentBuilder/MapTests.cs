using System.Xml.Linq;
using ContentBuilder.Building;
using ContentBuilder.Maps;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Content;

/// <summary>A fault in a written map is told before a player stands on a stage that never begins or ends.</summary>
public sealed class MapTests : IDisposable
{
    /// <summary>The number of units on the first stage's map, and the boss's place among them.</summary>
    private const int Units = 15, Boss = 12;

    private readonly ContentRoot root = new();

    public void Dispose() => root.Dispose();

    /// <summary>
    /// Replaces a text in the first stage's map. A text that ends with a quotation mark has a space behind it here, which doesn't count.
    /// </summary>
    [Theory]
    [InlineData("", "", null)]
    [InlineData("""event="StartEvent" """, """event="Start" """, "no event is called Start")]
    [InlineData("""eventName="LoadEvent" """, """eventName="StartEvent" """, "there are two events StartEvent")]
    [InlineData("""eventCount="6" """, """eventCount="2" """, "the boss comes when eventCount enemies are left; 3 of them are its own group")]
    [InlineData("""<object id="P_Boss">""", """<object id="P_Late">""", "the battle ends with one boss, in P_Boss")]
    [InlineData("""<Tov_MapUnitPoint row="14"/>""", "", "nobody stands for the rows 14")]
    [InlineData("""row="14" """, """row="13" """, "row 13 is taken or isn't there")]
    public void A_map_on_which_a_battle_could_not_begin_or_end_is_refused(string text, string changed, string? fault)
    {
        string map = File.ReadAllText(Path.Combine(Folders.FindRoot(AppContext.BaseDirectory), "content/maps/Map_Stage01.xml"));
        text = text.TrimEnd();
        Assert.Contains(text, map);
        root.Write("map.xml", text.Length == 0 ? map : map.Replace(text, changed.TrimEnd()));

        var faults = new List<string>();
        List<MapUnitPointData.Param> units = [.. Enumerable.Range(0, Units).Select(static i => new MapUnitPointData.Param { boss = i == Boss ? 1 : 0 })];
        XElement read = WrittenMap.Read(Path.Combine(root.Folder, "map.xml"), units, faults.Add);
        faults.AddRange(MapCheck.Faults(read));

        if (fault == null)
        {
            Assert.Empty(faults);
        }
        else
        {
            Assert.Contains(faults, found => found.EndsWith(fault, StringComparison.Ordinal));
        }
    }
    [Fact]
    public void A_misspelt_surprise_is_refused()
    {
        XElement map = XElement.Parse("<object><object id='points'/><object id='events'/></object>");
        new Surprises(map, new StageRow { surprises = ["rabbit"] }, []).Add();
        Assert.Single(map.Descendants(nameof(Tov_MapNPCPoint)));

        Assert.Throws<FormatException>(() => new Surprises(map, new StageRow { surprises = ["rabit"] }, []).Add());
    }
}
