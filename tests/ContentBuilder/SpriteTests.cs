/*
 * Checks what becomes of pictures on their way through a build. Most tests draw plain bitmaps and
 * hand them to Build, which puts them into a package with a TestStep and returns the finished
 * sprites; Pixel then reads single pixels from their images. The first test instead looks at the
 * problems that a build tells when pictures listed in wanted.csv are missing.
 */
using System.Numerics;
using ContentBuilder.Building;
using SkiaSharp;
using Stagecraft;
using Xunit;

namespace Tests.Content;

public sealed class SpriteTests : IDisposable
{
    private readonly ContentRoot root = new();

    public void Dispose() => root.Dispose();

    [Fact]
    public void Pictures_that_are_asked_for_by_number_must_be_there()
    {
        // The stars from 1 to 3, a face for everybody in the table and for number 9, and hats by a table whose name is misspelt.
        root.Write("content/art/wanted.csv", """
            package,name,numbers,note
            kit,star{0:00},1..3,
            kit,face{0},data/People|9..9,
            kit,hat{0},data/Peple,
            """);
        // The ids are the numbers that data/People stands for. Together with 9..9, the second row
        // asks for face4, face7 and face9.
        root.Write("content/tables/data/People.csv", """
            id,name
            4,Ann
            7,Bo
            """);
        // One picture is left out of each of the first two rows: star03 and face7. The format
        // {0:00} writes two digits, hence star01.
        var step = new TestStep("kit", static (_, output) =>
        {
            foreach (string name in (string[])["star01", "star02", "face4", "face9"])
            {
                output.Add("kit", new SpriteSource(name, new SKBitmap(4, 4), new(0.5f)));
            }
        });

        Assert.Equal(
            [
                "content/art/wanted.csv(2): kit has no picture star03",
                "content/art/wanted.csv(3): kit has no picture face7",
                "content/art/wanted.csv(4): there is no table data/Peple",
            ],
            root.Build(step));
    }

    [Fact]
    public void A_trimmed_picture_loses_its_transparent_edges_and_is_held_at_the_same_point()
    {
        SKBitmap picture = Plain(30, 20, SKColors.Transparent);
        // The right and lower edges of the rectangle are exclusive, so the dot is 16 - 10 = 6
        // pixels wide and 9 - 5 = 4 high.
        picture.Erase(new SKColor(255, 0, 0, 128), new SKRectI(10, 5, 16, 9));

        // The pivot is a share of the picture, counted from below: it lies at x = 15 on the lower
        // edge, y = 20. Measured from the dot, that is 15 - 10 = 5 and 20 - 9 = 11 pixels.
        Sprite dot = Build(new SpriteSource("dot", picture, new(0.5f, 0)) { Trim = true })[0];

        Assert.Equal((6, 4), (dot.Image!.Width, dot.Image.Height));
        Assert.Equal(new Vector2(6, 4) / SpriteSource.PixelsPerUnit, dot.Size);
        // The colour comes out multiplied by its alpha: 255 × 128 / 255 = 128.
        Assert.Equal([128, 0, 0, 128], Pixel(dot, 0, 0));

        // The pivot was in the middle of the lower edge: 5 pixels to the right of the dot's left edge, and 11 below the dot.
        Assert.Equal(new Vector2(5 / 6f, -11 / 4f), dot.Pivot);
    }

    [Fact]
    public void Only_a_tiled_picture_has_a_rim_of_its_half_transparent_pixels()
    {
        // The colours differ because equal pictures share an image, and then one couldn't have a
        // rim without the other.
        SKColor green = new(0, 255, 0, 128), blue = new(0, 0, 255, 128);

        // All eight numbers differ, so that swapped sides, or a border taken for a margin, would
        // show.
        Vector4 border = new(1, 2, 3, 4), margin = new(5, 6, 7, 8);
        Sprite[] sprites = Build(
            new SpriteSource("strip", Plain(6, 6, green), new(0.5f)) { Tiled = true, Border = border, Margin = margin },
            new SpriteSource("glass", Plain(6, 6, blue), new(0.5f)));
        Sprite strip = sprites[0], glass = sprites[1];

        Assert.Equal((true, border, margin), (strip.Tiled, strip.Border, strip.Margin));
        // This is a corner of the rim: one column before the picture and one row past its last,
        // which is 5.
        Assert.Equal([0, 128, 0, 128], Pixel(strip, -1, 6));
        Assert.Equal([0, 0, 0, 0], Pixel(glass, -1, 3));
    }

    [Fact]
    public void Equal_pictures_share_an_image_whatever_their_size_and_pivot()
    {
        Sprite[] sprites = Build(
            new SpriteSource("glass", Plain(6, 6, SKColors.Blue), new(0.5f)),
            new SpriteSource("glass again", Plain(6, 6, SKColors.Blue), Vector2.Zero) { Size = new(60, 30) });

        // The same object is expected, not just equal pixels. Size and pivot belong to the sprite,
        // so they may differ.
        Assert.Same(sprites[0].Image, sprites[1].Image);
        Assert.Equal((new Vector2(60, 30), Vector2.Zero), (sprites[1].Size, sprites[1].Pivot));
    }

    private static SKBitmap Plain(int width, int height, SKColor colour)
    {
        // The pixels are not multiplied by alpha here, so a half-transparent colour goes into the
        // build as it was given.
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        picture.Erase(colour);
        return picture;
    }

    /// <summary>Red, green, blue and alpha of a pixel. The rim around the picture begins at -1.</summary>
    private static byte[] Pixel(Sprite sprite, int x, int y)
    {
        var pixels = new byte[sprite.Image!.Bytes];
        sprite.Image.Read(pixels);
        // Rows are as wide as the image with its rim, and a pixel takes 4 bytes. With an outer
        // width of 8, the pixel (-1, 6) begins at (7 × 8 + 0) × 4 = 224.
        int at = (((y + 1) * sprite.Image.OuterWidth) + x + 1) * 4;
        return pixels[at..(at + 4)];
    }

    /// <summary>Puts pictures into a package, and returns the sprites that come out.</summary>
    private Sprite[] Build(params SpriteSource[] pictures)
    {
        // The build must succeed before the package is opened. The sprites are returned in the
        // order of the pictures, so tests can take them by index.
        Assert.Empty(root.Build(new TestStep("art", (_, output) => Array.ForEach(pictures, picture => output.Add("art", picture)))));
        Package art = root.Open("art");
        return [.. pictures.Select(picture => art.Get<Sprite>(picture.Name)!)];
    }
}
