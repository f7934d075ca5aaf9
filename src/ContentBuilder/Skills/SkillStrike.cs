using System.Globalization;
using ContentBuilder.Tables.Design;

namespace ContentBuilder.Skills;

/// <summary>One of the strikes that <see cref="ActiveSkillRow.strikes"/> describes.</summary>
internal sealed record SkillStrike(float Start, float Width, string Effects)
{
    /// <summary>The strikes of a skill. One that can't be read fails with a FormatException.</summary>
    public static SkillStrike[] Of(ActiveSkillRow row) => row.shape == "Single" && row.strikes.Length == 0
        ? throw new FormatException("a skill of the shape Single needs a strike")
        : [.. row.strikes.Select(Read)];

    private static SkillStrike Read(string text) =>
        text.Split(':') is [var start, var width, var effects]
        && float.TryParse(start, CultureInfo.InvariantCulture, out float from)
        && float.TryParse(width, CultureInfo.InvariantCulture, out float length)
            ? new SkillStrike(from, length, effects)
            : throw new FormatException($"\"{text}\" is not written as start:width:effects");
}
