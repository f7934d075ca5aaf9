using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>
/// A single thing, written as "piece x y size #side". A negative size mirrors it. The side is the colour of the party that it belongs to.
/// </summary>
internal sealed record Spot(string Piece, double X, double Y, double Size = 1, SKColor? Side = null);
