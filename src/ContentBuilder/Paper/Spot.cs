using SkiaSharp;

namespace ContentBuilder.Paper;

/// <summary>A single thing: "piece x y size #side". A negative size mirrors, the side is the colour of its party.</summary>
internal sealed record Spot(string Piece, double X, double Y, double Size = 1, SKColor? Side = null);
