using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Landscapes;

/// <summary>
/// One card of a landscape, such as a row of hills with trees. It can have a strip, which is repeated along the whole way, pieces scattered behind and
/// before the strip, and single things.
/// </summary>
/// <param name="At">The name of the <see cref="Depth"/> at which it hangs.</param>
/// <param name="Strip">The piece that is repeated, such as a hill.</param>
/// <param name="Raise">World units by which it hangs higher than usual at its depth.</param>
/// <param name="Scale">Factor on the size of the strip.</param>
/// <param name="Main">The main colour of its pieces, if it isn't the usual one of the depth.</param>
/// <param name="Behind">Pieces that are scattered behind the strip.</param>
/// <param name="Before">Pieces that are scattered before it.</param>
/// <param name="Place">
/// Single things, each with a place of its own in world units: x from the left edge of the window while the camera is at the lane's left end, and y from the
/// height at which the card's other things stand.
/// </param>
/// <param name="Pinned">
/// Things that every repeat of the strip has at the same place, such as a lamp on each bridge. Their x counts from the strip's left end.
/// </param>
/// <param name="Wind">World units by which its things drift in a second, or 0 for the usual wind of the depth. Only things that come round again drift.</param>
/// <param name="Name">The name of an object that holds the card's things together, if code or clips need one.</param>
/// <param name="Graph">
/// The animation of that object. Each thing lies in an object named like its piece, in which clips may move the object "moving".
/// </param>
internal sealed record ThemeCard(
    string At,
    string? Strip = null,
    double Raise = 0,
    double Scale = 1,
    SKColor? Main = null,
    Scatter? Behind = null,
    Scatter? Before = null,
    Spot[]? Place = null,
    Spot[]? Pinned = null,
    double Wind = 0,
    string? Name = null,
    string? Graph = null)
{
    /// <summary>The names of all pieces on the card.</summary>
    public IEnumerable<string> Pieces =>
    [
        .. Strip is { } strip ? [strip] : Array.Empty<string>(),
        .. Behind?.Pieces ?? [],
        .. Before?.Pieces ?? [],
        .. (Place ?? []).Concat(Pinned ?? []).Select(static spot => spot.Piece),
    ];

    /// <summary>Whether the card's things pass in front of the units.</summary>
    public bool IsInFront => At is "front" or "top";
}

/// <summary>
/// Pieces that stand along the way. Gaps and heights are in world units, each as a pair of the least and the most. Sizes are two factors, of which each piece
/// gets one.
/// </summary>
internal sealed record Scatter(string[] Pieces, double[] Gap, double[]? Height = null, double[]? Size = null);
