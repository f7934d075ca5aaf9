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
    /// <summary>A map with an enemy, and a boss with an escort of one. Its units are the rows 0 to 2 of the map's table.</summary>
    private const string Map = """
        <object id="map">
          <object id="P_Player"/>
          <object id="points">
            <object id="P_Enemy1"><object><Tov_MapUnitPoint row="0"/></object></object>
            <object id="P_Boss"><object><Tov_MapUnitPoint row="1"/></object><object><Tov_MapUnitPoint row="2"/></object></object>
          </object>
          <Tov_UnitMoveEvent eventName="UnitMoveEvent"><squence><entry groups="#P_Player"/></squence></Tov_UnitMoveEvent>
          <Tov_StartEvent eventName="StartEvent"/>
          <Tov_LoadEvent eventName="LoadEvent"/>
          <Tov_BossEvent eventName="BossEvent" eventCount="2"/>
          <use template="field/trigger" event="StartEvent"/>
        </object>
        """;

    private const int Units = 3, Boss = 1;

    private readonly ContentRoot root = new();

    public void Dispose() => root.Dispose();

    /// <summary>
    /// Replaces a text in the map. A text that ends with a quotation mark has a space behind it here, which doesn't count.
    /// </summary>
    [Theory]
    [InlineData("", "", null)]
    [InlineData("""trigger" event="StartEvent" """, """trigger" event="Start" """, "no event is called Start")]
    [InlineData("""eventName="LoadEvent" """, """eventName="StartEvent" """, "there are two events StartEvent")]
    [InlineData("""eventName="UnitMoveEvent" """, """eventName="MoveEvent" """, "called UnitMoveEvent, whose first step is #P_Player")]
    [InlineData("""eventName="BossEvent" """, """eventName="Boss" """, "the boss never comes without a Tov_BossEvent called BossEvent")]
    [InlineData("""eventCount="2" """, """eventCount="1" """, "eventCount must be at least 2, the size of the boss's own group, or the boss never comes")]
    [InlineData("""<object id="P_Boss">""", """<object id="P_Late">""", "there must be one boss in the map, in P_Boss, or the battle never ends")]
    [InlineData("""<Tov_MapUnitPoint row="2"/>""", "", "no unit point names the rows 2")]
    [InlineData("""row="2" """, """row="1" """, "row 1 is taken or isn't there")]
    public void A_map_on_which_a_battle_could_not_begin_or_end_is_refused(string text, string changed, string? fault)
    {
        text = text.TrimEnd();
        Assert.Contains(text, Map);
        root.Write("map.xml", text.Length == 0 ? Map : Map.Replace(text, changed.TrimEnd()));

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

    /// <summary>All other maps are made after the first one, so without it there is only this to tell.</summary>
    [Fact]
    public void A_first_map_that_is_no_XML_is_told_with_its_line()
    {
        root.Write("content/maps/Map_Stage01.xml", "<object>\n</objet>");
        var output = new Output();
        new MapStep().Make(root.Folder, output);

        Assert.StartsWith("content/maps/Map_Stage01.xml(2): ", Assert.Single(output.Problems));
    }

    [Fact]
    public void A_misspelt_surprise_is_refused()
    {
        Assert.Single(MapWith("rabbit").Descendants(nameof(Tov_MapNPCPoint)));
        Assert.Throws<FormatException>(() => MapWith("rabit"));
    }

    [Fact]
    public void A_stage_has_no_more_wares_and_no_larger_ambush_than_it_has_room_and_soldiers_for()
    {
        XElement[] wares = [.. MapWith("ware 101 x2", "ware 102 x1").Descendants(nameof(Tov_MapWarePoint))];
        Assert.Equal(3, wares.DistinctBy(static ware => (string?)ware.Parent!.Attribute("at")).Count());
        Assert.Throws<FormatException>(() => MapWith("ware 101 x2", "ware 102 x2"));

        MapWith("ambush 1");
        Assert.Throws<FormatException>(() => MapWith("ambush 2"));
    }

    /// <summary>A map with these surprises, whose first wave is a single soldier.</summary>
    private static XElement MapWith(params string[] surprises)
    {
        XElement map = XElement.Parse("<object><object id='points'><object id='P_Enemy1'><object/></object></object><object id='events'/></object>");
        var soldier = new MapUnitPointData.Param { unitType = (int)Tov_MapUnitPoint.MapUnitType.Sword };
        new Surprises(map, new StageRow { surprises = surprises }, [soldier]).Add();
        return map;
    }
}
