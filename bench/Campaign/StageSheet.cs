using System.Globalization;
using System.Text.RegularExpressions;

namespace Bench.Campaign;

/// <summary>Reads and writes the strengths in the design's table of stages.</summary>
internal sealed partial class StageSheet
{
    private readonly string file = BenchStage.DesignTable("stages");

    /// <summary>The table's lines. The first one names the columns, so each stage has the line of its number.</summary>
    private readonly string[] lines;

    public StageSheet() => lines = File.ReadAllLines(file);

    public int Count => lines.Length - 1;

    public float Strength(int stage) => Number(stage, "strength");

    /// <summary>The factor by which a stage's captains and boss are tuned. It counts fully for their attack, and by its root for their health.</summary>
    public float Heroes(int stage) => Number(stage, "heroes");

    public void SetHeroes(int stage, float value)
    {
        string line = lines[stage];
        Group old = Row().Match(line).Groups["heroes"];
        lines[stage] = string.Create(CultureInfo.InvariantCulture, $"{line[..old.Index]}{value:0.##}{line[(old.Index + old.Length)..]}");
    }

    public void Save() => File.WriteAllText(file, string.Join('\n', lines) + '\n');

    private float Number(int stage, string column) => float.Parse(Row().Match(lines[stage]).Groups[column].Value, CultureInfo.InvariantCulture);

    /// <summary>The first four columns: the stage's number, its name, which may stand in quotes, and the two strengths.</summary>
    [GeneratedRegex("""^\d+,("[^"]*"|[^,]*),(?<strength>[\d.]+),(?<heroes>[\d.]+),""")]
    private static partial Regex Row();
}
