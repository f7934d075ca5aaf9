using System.Xml;
using System.Xml.Linq;
using ContentBuilder.Building;
using ContentBuilder.Skills;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using ContentBuilder.Tables.Making;
using Hollin.TovRPG;
using Row = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Maps;

/// <summary>
/// Makes all maps. Those of the campaign are called "Map_Stage01" in package "chapter01" and so on. One that lies in content/maps is taken from there; the
/// others follow the design. Who stands on a map comes from its table in either case.
/// </summary>
internal sealed class MapStep : IStep
{
    private const string Folder = "content/maps";

    public string Name => "maps";

    public IEnumerable<string> Inputs => [Folder, TablesStep.Folder, SoundNames.File];

    public void Make(string root, Output output)
    {
        if (ReadFirst(root, output) is not { } firstMap)
        {
            return;
        }

        // What is wrong with the tables is told by their own step.
        var design = new GameDesign(new RowReader(root, static _ => { }));
        var sounds = new SoundNames(design.Reader);
        GameTables tables = MakeTables(root, design);
        Dictionary<string, MapUnitPointData> units = tables.OfKind<MapUnitPointData>().ToDictionary(static table => table.Name, static table => table.Table);
        foreach (StageRow stage in design.Stages)
        {
            int chapter = ((stage.stage - 1) / Tov_Data.StagesInChapter) + 1;
            ChapterRow land = design.Chapters[chapter - 1];
            string name = Tov_Data.MapOfStage(stage.stage);
            List<Row> rows = units[name].param;
            try
            {
                XElement map = ReadWritten(root, name, rows, output) ?? new StageMap(firstMap, stage, rows, land).Write();
                UnitPoint.LetBossesResist(map, design.Bosses);
                output.Add(Tov_Data.PackageOfChapter(chapter), $"template/{name}", map.ToString());

                // What strikes those who stand in the wrong place, if the stage has such a thing. The map looks for it in this package.
                if (Surprises.Hazard(stage, land, sounds) is { } hazard)
                {
                    output.Add("ingameui", $"template/{Surprises.HazardOf(stage)}", hazard.ToString());
                }
            }
            catch (FormatException fault)
            {
                output.Problem($"{design.Reader.Place(stage)}: {fault.Message}");
            }
        }

        // The maps of all other modes.
        new FieldMaps(firstMap, design, tables, output).Add();
    }

    /// <summary>The map of the first stage, after which the others are made. Null if its file can't be read, and the problem is told.</summary>
    private static XElement? ReadFirst(string root, Output output)
    {
        string file = $"{Folder}/{Tov_Data.MapOfStage(1)}.xml";
        try
        {
            return XElement.Load(Path.Combine(root, file));
        }
        catch (XmlException fault)
        {
            output.Problem($"{file}({fault.LineNumber}): {fault.Message}");
            return null;
        }
    }

    /// <summary>
    /// The map that somebody has written by hand, or null if there is none for this stage. Only these are checked: the others are made after the first map,
    /// so they have no faults of their own.
    /// </summary>
    private static XElement? ReadWritten(string root, string name, List<Row> rows, Output output)
    {
        string file = $"{Folder}/{name}.xml";
        if (!File.Exists(Path.Combine(root, file)))
        {
            return null;
        }

        XElement map = WrittenMap.Read(Path.Combine(root, file), rows, problem => output.Problem($"{file}{problem}"));
        foreach (string fault in MapCheck.Faults(map))
        {
            output.Problem(file + fault);
        }

        return map;
    }

    /// <summary>The tables that say who stands on which map, and those from which they are worked out.</summary>
    private static GameTables MakeTables(string root, GameDesign design)
    {
        var tables = new GameTables();
        WrittenTables.Read(root, design.Reader, tables);
        HeroTables.Make(design, tables);
        SoldierTables.Make(design, tables);
        CampaignTables.Make(design, tables);
        return tables;
    }
}
