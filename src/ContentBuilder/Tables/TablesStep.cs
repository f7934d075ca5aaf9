using ContentBuilder.Building;
using ContentBuilder.Tables.Checks;
using ContentBuilder.Tables.Design;
using ContentBuilder.Tables.Making;
using ContentBuilder.Texts;
using Hollin.TovRPG;

namespace ContentBuilder.Tables;

/// <summary>Makes all tables: those that are written row by row, and those whose rows follow a formula. Then checks what the game relies on.</summary>
internal sealed class TablesStep : IStep
{
    public const string Folder = "content/tables";

    /// <summary>The table of sounds, which lies beside them.</summary>
    public const string Sounds = "content/sounds/soundlist.csv";

    public string Name => "tables";

    public IEnumerable<string> Inputs => [Folder, Sounds, GameTexts.Folder];

    public void Make(string root, Output output)
    {
        var reader = new RowReader(root, output.Problem);

        // What is wrong with the texts themselves is told by their own step.
        var texts = new GameTexts(root, static _ => { });
        var tables = new GameTables();
        WrittenTables.Read(root, reader, tables);

        tables.Add<SoundList, SoundList.Param>(reader.Read<SoundList.Param>(Sounds));

        // Heroes come first, since the maps of the campaign and of the towers look their numbers up.
        var design = new GameDesign(reader);
        HeroTables.Make(design, tables);
        GrowthTables.Make(design, tables);
        SoldierTables.Make(design, tables);
        CampaignTables.Make(design, tables);
        TowerTables.Make(design, tables);
        AirshipTable.Make(design, tables);
        CollectionTable.Make(design, tables);
        DialogueTables.Make(design, tables, texts);

        ReferenceCheck.Run(tables, texts, reader);
        TableChecks.Run(tables, reader);
        tables.Write(output);
    }
}
