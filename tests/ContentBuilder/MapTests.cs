using System.Xml.Linq;
using ContentBuilder.Building;
using ContentBuilder.Maps;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Content;

/// <summary>A fault in a written map is told before a player stands on a stage that never begins or ends.</summary>
public sealed class MapTests : IDisposable
{
    private const int Units = 15;
    private const int Boss = 12;

    private readonly ContentRoot root = new();

    public void Dispose() => root.Dispose();

    [Theory]
    [InlineData("", "", null)]
    [InlineData("""event="StartEvent" """, """event="Start" """, "no event is called Start")]
    [InlineData("""eventName="LoadEvent" """, """eventName="StartEvent" """, "there are two events StartEvent")]
    [InlineData("""eventCount="6" """, """eventCount="2" """, "the boss comes when eventCount enemies are left; 3 of them are its own group")]
    [InlineData("""<object id="P_Boss">""", """<object id="P_Late">""", "the battle ends with one boss, in P_Boss")]
    [InlineData("""<Tov_MapUnitPoint row="14"/>""", "", "nobody stands for the rows 14")]
    [InlineData("""row="14" """, """row="13" """, "row 13 is taken or isn't there")]
    public void Faults_of_a_map(string text, string changed, string? fault)
    {
        string map = File.ReadAllText(Path.Combine(Folders.FindRoot(AppContext.BaseDirectory), "content/maps/Map_Stage01.xml"));
        text = text.TrimEnd();
        Assert.Contains(text, map);
        root.Write("map.xml", text.Length == 0 ? map : map.Replace(text, changed.TrimEnd()));

        var faults = new List<string>();
        List<MapUnitPointData.Param> units = [.. Enumerable.Range(0, Units).Select(static i => new MapUnitPointData.Param { boss = i == Boss ? 1 : 0 })];
        XElement read = WrittenMap.Read(Path.Combine(root.Folder, "map.xml"), units, faults.Add);
        faults.AddRange(MapCheck.Faults(read));

        Assert.Equal(fault == null, faults.Count == 0);
        Assert.True(fault == null || faults.Exists(found => found.EndsWith(fault, StringComparison.Ordinal)), string.Join('\n', faults));
    }

    [Fact]
    public void Pictures_that_are_asked_for_by_number_must_be_there()
    {
        root.Write("content/art/wanted.csv", "package,name,numbers,note\nkit,star{0:00},1..3,\nkit,face{0},data/People|9..9,\n");
        root.Write("content/tables/data/People.csv", "id,name\n4,Ann\n7,Bo\n");
        var step = new TestStep("kit", static (_, output) =>
        {
            foreach (string name in (string[])["star01", "star02", "face4", "face9"])
            {
                output.Add("kit", new SpriteSource(name, new SkiaSharp.SKBitmap(4, 4), new(0.5f)));
            }
        });

        Assert.Equal(
            ["content/art/wanted.csv(2): kit has no picture star03", "content/art/wanted.csv(3): kit has no picture face7"],
            root.Build(step));
    }
}
