using System.Globalization;
using CsvHelper;

namespace ContentBuilder.Interface;

/// <summary>A line of the lists in content/art/interface/sprites.</summary>
/// <param name="Package">Where the sprite goes.</param>
/// <param name="Name">What it is called there.</param>
/// <param name="Picture">
/// What it shows: "piece:NAME" in all its states or "piece:NAME:STATE"; "GROUP/ICON"; "KIND:ID" of icons.csv; "SHAPE:GROUP/ICON" on a token;
/// "stars:FULL/ALL" in a row, or "grade:COUNT" as one star with a number; "land:FOLDER/PIECE" of the landscapes.
/// </param>
/// <param name="Colours">Pairs like "main=water", or "ground=water" for a token.</param>
/// <param name="Size">The longer side in units, or that of one star. It is left out for pieces, and where the picture has its usual size.</param>
/// <param name="Letters">A word on the picture.</param>
[CsvRecord]
internal sealed partial record NamedSprite(string Package, string Name, string Picture, string Colours, float? Size, string Letters)
{
    /// <summary>What stands before the first colon of <see cref="Picture"/>; empty if there is none.</summary>
    public string Kind => Picture.Contains(':') ? Picture[..Picture.IndexOf(':')] : "";

    /// <summary>What stands behind it.</summary>
    public string What => Picture[(Picture.IndexOf(':') + 1)..];

    /// <summary>The numbers of "stars:FULL/ALL".</summary>
    public (int Full, int All) Stars => What.Split('/') is [var full, var all]
        ? (int.Parse(full, CultureInfo.InvariantCulture), int.Parse(all, CultureInfo.InvariantCulture))
        : throw new FormatException($"'{Picture}' is not written as stars:FULL/ALL.");
}
