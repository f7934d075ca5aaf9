/*
 * Checks that reading a table split into sheets tells a sheet whose file name lacks the number of
 * its place.
 */
using ContentBuilder.Tables;
using Xunit;

namespace Tests.Content;

public sealed class WrittenTablesTests
{
    /// <summary>The game asks for sheets by their numbers, so each must have its place.</summary>
    [Theory]
    [InlineData("2-late")]
    [InlineData("late")]
    public void A_sheet_without_its_number_is_told(string second)
    {
        using var root = new ContentRoot();
        Array.ForEach(["event", "mapdata", "server"], package => Directory.CreateDirectory(Path.Combine(root.Folder, TablesStep.Folder, package)));
        root.Write($"{TablesStep.Folder}/data/SkillData/0-early.csv", "id\n1\n");
        // Places count from 0, so the sheet after 0-early must begin with 1-. The name 2-late
        // leaves a gap, and late has no number.
        root.Write($"{TablesStep.Folder}/data/SkillData/{second}.csv", "id\n2\n");

        var problems = new List<string>();
        WrittenTables.Read(root.Folder, new RowReader(root.Folder, problems.Add), new GameTables());

        Assert.Equal([$"{TablesStep.Folder}/data/SkillData/{second}.csv(1): the name of this sheet must begin with 1-"], problems);
    }
}
