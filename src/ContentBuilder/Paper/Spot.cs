using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>A single thing with a place of its own, written as "piece x y size #side". Whatever holds spots tells what x and y are measured in.</summary>
/// <param name="Size">Factor on the size of the piece.</param>
/// <param name="IsMirrored">Whether the piece is mirrored, for which its size is written with a minus.</param>
/// <param name="Side">The colour of the party that the thing belongs to, if any.</param>
internal sealed record Spot(string Piece, double X, double Y, double Size, bool IsMirrored, SKColor? Side);
