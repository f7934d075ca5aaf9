using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Landscapes;

/// <summary>A landscape. Each of its stages arranges the same things differently.</summary>
/// <param name="Title">Its name, for whoever reads the file.</param>
/// <param name="Use">
/// Where the game shows it, in words. If they begin with "chapter", it gets as many stages as a chapter of the campaign has, otherwise one for each of its hours.
/// </param>
/// <param name="Seed">Decides how things are arranged.</param>
/// <param name="Sky">The colours of the sky, from the outermost ring on, or from the top down if it has no light.</param>
/// <param name="Colours">The colours of classes that the pieces have here in place of the usual ones.</param>
/// <param name="Cards">What stands there, row behind row, such as meadows, hills and mountains.</param>
/// <param name="Hours">The hours of the stages, which take turns; all stages are by day without them.</param>
/// <param name="Light">
/// The sun or the moon: a piece of the folder "sky", and its place as that of things on a <see cref="ThemeCard"/>, but with y from the floor. Its size and
/// its side mean nothing. At night the full moon hangs there instead.
/// </param>
/// <param name="Weather">An effect that plays before everything, such as rain.</param>
/// <param name="Lane">How far the camera can go, in world units. 0 is for a landscape without an end, which comes round again.</param>
/// <param name="Units">Whether units walk there.</param>
/// <param name="Sights">Things of the land's story along the way. Each stage has them in another order.</param>
/// <param name="Home">Where the chapter's boss lives. It stands at the end of the last stage.</param>
/// <param name="Dragged">Whether the player drags the landscape past a camera that stands still. It then begins in the middle of the lane.</param>
internal sealed record Theme(
    string Title,
    string Use,
    uint Seed,
    SKColor[] Sky,
    Dictionary<string, SKColor> Colours,
    ThemeCard[] Cards,
    string[]? Hours = null,
    Spot? Light = null,
    string? Weather = null,
    double Lane = 0,
    bool Units = true,
    string[]? Sights = null,
    string? Home = null,
    bool Dragged = false)
{
    /// <summary>The hour that has no light of its own in <see cref="ThemeBook.Hours"/>.</summary>
    public const string Day = "day";

    /// <summary>The hour of a stage, counted from 1.</summary>
    public string HourOf(int stage) => Hours is { } hours ? hours[(stage - 1) % hours.Length] : Day;
}
