using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Landscapes;

/// <summary>Finds pieces and hours that a theme asks for in vain, and ground on which units would hardly be seen.</summary>
internal static class ThemeCheck
{
    /// <summary>The least contrast of the ground to the cream edge of units, where 1 is none.</summary>
    private const double LeastContrast = 2;

    /// <summary>The most colour that the ground may have, in per cent.</summary>
    private const double MostSaturation = 45;

    public static IEnumerable<string> Faults(ThemeBook book, Theme theme, PieceFolder pieces)
    {
        IEnumerable<string> wanted = theme.Cards.SelectMany(static card => card.Pieces).Concat(theme.Sights ?? []);
        if (theme.Home is { } home)
        {
            wanted = wanted.Append(home);
        }

        if (theme.Light is { } light)
        {
            wanted = wanted.Append("sky/" + light.Piece);
        }

        IEnumerable<string> missing = wanted.Where(piece => !pieces.Has(piece)).Select(static piece => $"there is no piece {piece}");
        IEnumerable<string> unknownHours = (theme.Hours ?? []).Except([.. book.Hours.Keys, Theme.Day]).Select(static hour => $"there is no hour {hour}");
        return [.. missing, .. unknownHours, .. theme.Units ? FaintGrounds(book, theme) : []];
    }

    /// <summary>The hours at which units would hardly be seen, because the ground is too pale for their cream edge or too colourful.</summary>
    private static IEnumerable<string> FaintGrounds(ThemeBook book, Theme theme) =>
        from name in theme.Hours?.Distinct() ?? [Theme.Day]
        let day = theme.Colours["ground"] // by day there is no hour to tint it
        let ground = book.Hours.TryGetValue(name, out Hour? hour) ? Tone.Tint(day, hour.Tint) : day
        where Tone.Contrast(ground, Tone.Cream) < LeastContrast || Saturation(ground) > MostSaturation
        select $"units drown on the ground at {name}: {Tone.Hex(ground)}";

    private static double Saturation(SKColor colour)
    {
        colour.ToHsl(out _, out float saturation, out _);
        return saturation;
    }
}
