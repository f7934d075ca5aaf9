using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace ContentBuilder.Preview;

/// <summary>
/// Draws templates as the words of the command line ask: "[NAME=VALUE…] CELL…". The names are "view" (width x height in world units), "below", "scale",
/// "columns" and "ground", which <see cref="PreviewSheet"/> explains, and "battle" stands for the view of a battle. A cell such as
/// "hero/1001=attack1@0.1..0.9*9" becomes a row of moments.
/// </summary>
internal static class PreviewCommand
{
    /// <summary>What a battle shows from bottom to top, in world units.</summary>
    private const float BattleHeight = 720 / Stagecraft.Sprite.UnitsPerWorldUnit;

    public static void Run(string contentFolder, string file, ReadOnlySpan<string> words)
    {
        var sheet = new PreviewSheet(contentFolder);
        var cells = new List<string>();
        foreach (string word in words)
        {
            string[] pair = word.Split('=', 2);
            float Number() => float.Parse(pair[1], CultureInfo.InvariantCulture);
            switch (pair[0])
            {
                case "battle":
                    const float WindowShape = 1280 / 720f;
                    sheet.View = new Vector2(WindowShape * BattleHeight, BattleHeight);
                    sheet.Below = BattleHeight / 2;
                    sheet.MostColumns = 1;
                    break;
                case "view":
                    string[] size = pair[1].Split('x');
                    sheet.View = new Vector2(float.Parse(size[0], CultureInfo.InvariantCulture), float.Parse(size[1], CultureInfo.InvariantCulture));
                    break;
                case "below":
                    sheet.Below = Number();
                    break;
                case "scale":
                    sheet.Scale = Number();
                    break;
                case "columns":
                    sheet.MostColumns = (int)Number();
                    break;
                case "ground":
                    sheet.Ground = SKColor.Parse(pair[1]);
                    break;
                default:
                    cells.AddRange(Moments(word));
                    break;
            }
        }

        if (cells.Count == 0)
        {
            throw new FormatException("There is nothing to draw. Name a template, such as hero/1001.");
        }

        sheet.Write(file, cells);
    }

    /// <summary>Writes "hero/1001=attack1@0.1..0.9*9" out as nine cells, from second 0.1 to second 0.9.</summary>
    private static IEnumerable<string> Moments(string cell)
    {
        int at = cell.LastIndexOf('@');
        if (at < 0 || !cell[at..].Contains('*'))
        {
            return [cell];
        }

        string[] words = cell[(at + 1)..].Split("..");
        string[] end = words[1].Split('*');
        float from = float.Parse(words[0], CultureInfo.InvariantCulture);
        float to = float.Parse(end[0], CultureInfo.InvariantCulture);
        int count = int.Parse(end[1], CultureInfo.InvariantCulture);
        int steps = Math.Max(1, count - 1);
        IEnumerable<float> times = Enumerable.Range(0, count).Select(i => from + ((to - from) * i / steps));
        return times.Select(time => FormattableString.Invariant($"{cell[..at]}@{time:0.###}"));
    }
}
