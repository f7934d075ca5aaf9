using System.Text.Json;
using ContentBuilder.Building;
using Stagecraft;

namespace ContentBuilder.Atlases;

/// <summary>Sprites of one or several packages on common pages. Equal pictures take one place.</summary>
/// <param name="holder">The package that has the pages.</param>
/// <param name="layoutCode">Changes with the code that lays sprites out.</param>
internal sealed class Atlas(string holder, string layoutCode)
{
    /// <summary>What every graphics card of the last fifteen years takes.</summary>
    public const int LargestPage = 8192;

    /// <summary>Room on each side of a picture: two pixels between neighbours, which keep out of each other's smoothed edges.</summary>
    private const int Around = 1;

    private readonly List<(KeptSprite Sprite, KeptOutput From)> sprites = [];
    private readonly Lock gate = new();
    private readonly List<Skyline> pages = [];
    private readonly Dictionary<string, (int Page, int X, int Y)> places = [];

    public string Holder => holder;

    public bool IsEmpty => sprites.Count == 0;

    public string Mark => Fingerprints.Of(sprites.Select(static pair => pair.Sprite.ToString()).Order(StringComparer.Ordinal).Append(layoutCode));

    public void Add(KeptSprite sprite, KeptOutput from) => sprites.Add((sprite, from));

    /// <summary>A package's entry "atlas.json", and "page/0" and so on for the holder.</summary>
    public IEnumerable<(string Entry, byte[] Data)> Make(string package)
    {
        LayOut();
        yield return ("atlas.json", JsonSerializer.SerializeToUtf8Bytes(
            new AtlasData(
                [.. pages.Select(static page => new AtlasPageData(page.Reach, page.Depth))],
                [.. sprites
                    .Select(static pair => pair.Sprite)
                    .Where(sprite => sprite.Package == package)
                    .OrderBy(static sprite => sprite.Name, StringComparer.Ordinal)
                    .Select(sprite => Describe(sprite, places[sprite.Mark]))],
                package == holder ? null : holder),
            PackageFile.Json));
        for (int i = 0; package == holder && i < pages.Count; i++)
        {
            yield return ($"page/{i}", Draw(i));
        }
    }

    private void LayOut()
    {
        lock (gate)
        {
            if (pages.Count > 0)
            {
                return;
            }

            KeptSprite[] pictures = [.. sprites
                .Select(static pair => pair.Sprite)
                .DistinctBy(static sprite => sprite.Mark)
                .OrderByDescending(static sprite => sprite.Height)
                .ThenByDescending(static sprite => sprite.Width)
                .ThenBy(static sprite => sprite.Mark, StringComparer.Ordinal)];
            int side = Side(pictures);
            foreach (KeptSprite picture in pictures)
            {
                places[picture.Mark] = Place(pages, side, picture);
            }
        }
    }

    private byte[] Draw(int number)
    {
        var page = new Page(pages[number].Reach, pages[number].Depth);

        // Where a picture is used both ways, the repeated edge is the one that matters.
        foreach ((KeptSprite sprite, KeptOutput from) in sprites
            .Where(pair => places[pair.Sprite.Mark].Page == number)
            .OrderByDescending(static pair => pair.Sprite.Tiled)
            .DistinctBy(static pair => pair.Sprite.Mark))
        {
            (_, int x, int y) = places[sprite.Mark];
            page.Draw(from.Read(sprite.Mark), sprite.Width, sprite.Height, x, y, sprite.Tiled);
        }

        return page.Pixels;
    }

    /// <summary>A page as small as the pictures allow, about as wide as high.</summary>
    private static int Side(KeptSprite[] pictures)
    {
        if (pictures.Length == 0)
        {
            return 1;
        }

        double area = pictures.Sum(static picture => (double)(picture.Width + (2 * Around)) * (picture.Height + (2 * Around)));
        int widest = pictures.Max(static picture => picture.Width) + (2 * Around);
        return Math.Min(LargestPage, Math.Max(widest, (int)Math.Sqrt(area * 1.06)));
    }

    private static (int Page, int X, int Y) Place(List<Skyline> pages, int side, KeptSprite picture)
    {
        for (int i = 0; ; i++)
        {
            if (i == pages.Count)
            {
                pages.Add(new Skyline(side, LargestPage));
            }

            if (pages[i].Add(picture.Width + (2 * Around), picture.Height + (2 * Around)) is { } at)
            {
                return (i, at.X + Around, at.Y + Around);
            }

            if (pages[i].Depth == 0)
            {
                throw new InvalidDataException($"{picture.Package}/{picture.Name} is larger than a page: {picture.Width} by {picture.Height}.");
            }
        }
    }

    private static AtlasSpriteData Describe(KeptSprite sprite, (int Page, int X, int Y) at) => new(
        sprite.Name,
        at.Page,
        [at.X, at.Y, sprite.Width, sprite.Height],
        [sprite.Size.X, sprite.Size.Y],
        [sprite.Pivot.X, sprite.Pivot.Y],
        Sides(sprite.Border),
        Sides(sprite.Margin),
        sprite.Tiled);

    private static float[]? Sides(System.Numerics.Vector4 sides) =>
        sides == default ? null : [sides.X, sides.Y, sides.Z, sides.W];
}
