using System.Globalization;
using CsvHelper;

namespace ContentBuilder.Interface;

/// <summary>A line of the lists in content/art/interface/sprites.</summary>
/// <param name="Package">Where the sprite goes.</param>
/// <param name="Name">What it is called there.</param>
/// <param name="Picture">
/// What it shows. An icon is "GROUP/ICON", or "SHAPE:GROUP/ICON" on a token of that shape, or "KIND:ID" if icons.csv describes it. A piece of the interface is
/// "piece:NAME" in all its states, or "piece:NAME:STATE" in one. A row of stars is "stars:FULL/ALL", and one star with a number "grade:COUNT". A piece of the
/// landscapes is "land:FOLDER/PIECE".
/// </param>
/// <param name="Colours">Pairs like "main=water", or "ground=water" for a token.</param>
/// <param name="Size">The longer side in units; in a row of stars that of each star. Left out for pieces, and for the usual size.</param>
/// <param name="Letters">A word on the picture.</param>
[CsvRecord]
internal sealed partial record NamedSprite(string Package, string Name, string Picture, string Colours, float? Size, string Letters)
{
    /// <summary>What stands before the first colon of <see cref="Picture"/>; empty if there is none.</summary>
    public string Kind => Picture.Contains(':') ? Picture[..Picture.IndexOf(':')] : "";

    /// <summary>What stands behind that colon, or all of <see cref="Picture"/> if there is none.</summary>
    public string What => Picture[(Picture.IndexOf(':') + 1)..];

    /// <summary>The numbers of "stars:FULL/ALL".</summary>
    public (int Full, int All) Stars => What.Split('/') is [var full, var all]
        ? (int.Parse(full, CultureInfo.InvariantCulture), int.Parse(all, CultureInfo.InvariantCulture))
        : throw new FormatException($"'{Picture}' is not written as stars:FULL/ALL.");
}
