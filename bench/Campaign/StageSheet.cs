using System.Globalization;
using System.Text.RegularExpressions;

namespace Bench.Campaign;

/// <summary>The design's table of stages, as far as the balance turns on it.</summary>
internal sealed partial class StageSheet
{
    private readonly string file = BenchStage.DesignTable("stages");
    private readonly string[] lines;

    public StageSheet() => lines = File.ReadAllLines(file);

    public int Count => lines.Length - 1;

    public float Strength(int stage) => Number(stage, "strength");

    /// <summary>How strong captains and bosses are beside the soldiers.</summary>
    public float Heroes(int stage) => Number(stage, "heroes");

    public void SetHeroes(int stage, float value)
    {
        Group old = Row().Match(lines[stage]).Groups["heroes"];
        lines[stage] = string.Create(CultureInfo.InvariantCulture, $"{lines[stage][..old.Index]}{value:0.##}{lines[stage][(old.Index + old.Length)..]}");
    }

    public void Save() => File.WriteAllText(file, string.Join('\n', lines) + '\n');

    private float Number(int stage, string column) => float.Parse(Row().Match(lines[stage]).Groups[column].Value, CultureInfo.InvariantCulture);

    [GeneratedRegex("""^\d+,("[^"]*"|[^,]*),(?<strength>[\d.]+),(?<heroes>[\d.]+),""")]
    private static partial Regex Row();
}
