using System.Text.Json;
using ContentBuilder.Building;
using Stagecraft;

namespace ContentBuilder.Atlases;

/// <summary>Lays sprites out on pages. Equal pictures take one place.</summary>
internal static class Atlas
{
    public const int LargestPage = 4096;

    /// <summary>Room on each side of a picture: two pixels between neighbours, which keep out of each other's smoothed edges.</summary>
    private const int Around = 1;

    /// <summary>The entries "atlas.json", "page/0" and so on.</summary>
    public static IEnumerable<(string Entry, byte[] Data)> Make(IReadOnlyList<KeptSprite> sprites, Func<KeptSprite, byte[]> pixels)
    {
        KeptSprite[] pictures = [.. sprites
            .OrderByDescending(static sprite => sprite.Tiled)
            .DistinctBy(static sprite => sprite.Mark)
            .OrderByDescending(static sprite => sprite.Height)
            .ThenByDescending(static sprite => sprite.Width)
            .ThenBy(static sprite => sprite.Mark, StringComparer.Ordinal)];
        int side = Side(pictures);
        var pages = new List<Skyline>();
        var places = new Dictionary<string, (int Page, int X, int Y)>();
        foreach (KeptSprite picture in pictures)
        {
            places[picture.Mark] = Place(pages, side, picture);
        }

        yield return ("atlas.json", JsonSerializer.SerializeToUtf8Bytes(
            new AtlasData(
                [.. pages.Select(static page => new AtlasPageData(page.Reach, page.Depth))],
                [.. sprites.OrderBy(static sprite => sprite.Name, StringComparer.Ordinal).Select(sprite => Describe(sprite, places[sprite.Mark]))]),
            PackageFile.Json));
        for (int i = 0; i < pages.Count; i++)
        {
            var page = new Page(pages[i].Reach, pages[i].Depth);
            foreach (KeptSprite picture in pictures.Where(picture => places[picture.Mark].Page == i))
            {
                (_, int x, int y) = places[picture.Mark];
                page.Draw(pixels(picture), picture.Width, picture.Height, x, y, picture.Tiled);
            }

            yield return ($"page/{i}", page.Pixels);
        }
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
