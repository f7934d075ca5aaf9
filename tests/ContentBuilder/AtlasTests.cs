/*
 * Builds small pictures into atlas pages and reads the pages back to check where the pictures lie
 * and what their pixels hold. Each test hands its drawing to Build, which runs it as a single step
 * in a temporary content root and demands a build without problems. The sprites are then opened
 * from the packages, so the checks cover what was written, not what was handed in.
 */
using System.Numerics;
using ContentBuilder.Building;
using SkiaSharp;
using Stagecraft;
using Xunit;

namespace Tests.Content;

public sealed class AtlasTests : IDisposable
{
    private readonly ContentRoot root = new();

    public void Dispose() => root.Dispose();

    [Fact]
    public void Every_picture_keeps_its_pixels_and_its_distance()
    {
        var random = new Random(3);
        // The fixed seed gives the same sizes in each run. Next leaves out its upper bound, so the
        // 400 small pictures are 1 to 89 wide and 1 to 139 high, and four long or large ones join
        // them.
        SKSizeI[] sizes = [.. Enumerable.Range(0, 400).Select(_ => new SKSizeI(random.Next(1, 90), random.Next(1, 140))), new(4000, 20), new(30, 4000), new(3200, 4200), new(3200, 4200)];
        Build(output =>
        {
            for (int i = 0; i < sizes.Length; i++)
            {
                // The index serves as the name, which later ties each sprite to its size and
                // colour.
                output.Add("art", new SpriteSource($"{i}", Plain(sizes[i].Width, sizes[i].Height, Colour(i)), new(0.5f)));
            }
        });

        Sprite[] sprites = [.. sizes.Select((_, i) => root.Open("art").Get<Sprite>($"{i}")!)];
        Assert.True(sprites.Select(sprite => sprite.Page).Distinct().Count() > 1);
        Assert.All(sprites, sprite => Assert.True(sprite.Page!.Width <= 8192 && sprite.Page.Height <= 8192));
        foreach (IGrouping<AtlasPage, int> page in Enumerable.Range(0, sprites.Length).GroupBy(i => sprites[i].Page!))
        {
            // Holds 0 for a free pixel and i + 1 for a taken one, so that picture 0 leaves a trace
            // as well.
            var taken = new int[page.Key.Width * page.Key.Height];
            byte[] pixels = page.Key.ReadPixels();
            foreach (int i in page)
            {
                (int left, int top, int width, int height) = sprites[i].Region;
                Assert.Equal(sizes[i], new SKSizeI(width, height));
                // A unit spans one and a half pixels, so a picture of 30 by 60 has the size 20 by
                // 40.
                Assert.Equal(new Vector2(width, height) / 1.5f, sprites[i].Size);
                // The loops run one pixel past the picture on each side and claim that rim too. As
                // rims may not overlap, neighbours must lie at least two pixels apart.
                for (int y = top - 1; y <= top + height; y++)
                {
                    for (int x = left - 1; x <= left + width; x++)
                    {
                        int at = (y * page.Key.Width) + x;
                        bool isInside = x >= left && y >= top && x < left + width && y < top + height;
                        if ((isInside && pixels[(at * 4) + 1] != Colour(i).Green) || taken[at] != 0)
                        {
                            Assert.Fail($"Picture {i} is disturbed at {x}, {y}.");
                        }

                        taken[at] = i + 1;
                    }
                }
            }
        }

        // Picture 260 gets green 10 and blue 1. Green is the part that the check above compares.
        static SKColor Colour(int i) => new(200, (byte)(i % 250), (byte)(i / 250));
    }

    [Fact]
    public void Pictures_are_cut_joined_and_given_edges_as_they_ask()
    {
        Build(static output =>
        {
            SKBitmap dot = Plain(30, 20, SKColors.Transparent);
            dot.Erase(new SKColor(255, 0, 0, 128), new SKRectI(10, 5, 16, 9));
            // The pivot is given for the whole picture of 30 by 20, at x 15 on its bottom edge.
            // Trimming leaves columns 10 to 15 and rows 5 to 8, so the pivot has to be restated
            // for that cut and falls outside it.
            output.Add("art", new SpriteSource("dot", dot, new(0.5f, 0)) { Trim = true });
            output.Add("art", new SpriteSource("strip", Plain(6, 6, new SKColor(0, 255, 0, 128)), new(0.5f)) { Tiled = true, Border = new(1, 2, 3, 4), Margin = new(5, 6, 7, 8) });
            output.Add("art", new SpriteSource("glass", Plain(6, 6, new SKColor(0, 0, 255, 128)), new(0.5f)));
            output.Add("art", new SpriteSource("glass again", Plain(6, 6, new SKColor(0, 0, 255, 128)), Vector2.Zero) { Size = new(60, 30) });
        });

        Package art = root.Open("art");
        Sprite dot = art.Get<Sprite>("dot")!;
        Assert.Equal((6, 4), (dot.Region.Width, dot.Region.Height));
        Assert.Equal(new Vector2(4, 8 / 3f), dot.Size);

        // 5 pixels right of the left edge of the cut and 11 below it stood the pivot.
        Assert.Equal(new Vector2(5 / 6f, -11 / 4f), dot.Pivot);
        // The page holds colours multiplied by their alpha, so red 255 at alpha 128 is stored as
        // 128.
        Assert.Equal([128, 0, 0, 128], Pixel(dot, 0, 0));

        Sprite strip = art.Get<Sprite>("strip")!;
        Assert.Equal((true, new Vector4(1, 2, 3, 4), new Vector4(5, 6, 7, 8)), (strip.Tiled, strip.Border, strip.Margin));
        // This pixel lies just outside the lower left corner. A tiled picture carries its colour
        // on into the rim, while the rim of the plain "glass" below stays clear.
        Assert.Equal([0, 128, 0, 128], Pixel(strip, -1, 6));

        Sprite glass = art.Get<Sprite>("glass")!;
        Sprite again = art.Get<Sprite>("glass again")!;
        Assert.Equal([0, 0, 0, 0], Pixel(glass, -1, 3));
        // Equal pixels in one package are stored once, but size and pivot remain each sprite's
        // own.
        Assert.Equal(glass.Region, again.Region);
        Assert.Equal((new Vector2(60, 30), Vector2.Zero), (again.Size, again.Pivot));
    }

    [Fact]
    public void Packages_can_share_pages()
    {
        // Puts the pictures of "effect" on the pages of "units". The package "menu" isn't named
        // here, so its blue square gets a page elsewhere although "effect" has the same one.
        root.Write("content/packages.json", """{"atlases": {"units": ["effect"]}}""");
        Build(static output =>
        {
            output.Add("units", new SpriteSource("a", Plain(4, 4, SKColors.Red), new(0.5f)));
            output.Add("effect", new SpriteSource("a", Plain(5, 5, SKColors.Blue), new(0.5f)));
            output.Add("menu", new SpriteSource("a", Plain(5, 5, SKColors.Blue), new(0.5f)));
        });

        Sprite[] sprites = [.. new[] { "units", "effect", "menu" }.Select(package => root.Open(package).Get<Sprite>("a")!)];
        Assert.Same(sprites[0].Page, sprites[1].Page);
        Assert.NotSame(sprites[0].Page, sprites[2].Page);
        Assert.Equal([0, 0, 255, 255], Pixel(sprites[1], 4, 4));
        // Sharing has a price: "effect" now needs "units".
        Assert.Equal(["units"], root.Open("Android").Dependencies["effect"]);
    }

    private static SKBitmap Plain(int width, int height, SKColor colour)
    {
        // Unpremultiplied, so that a half transparent colour keeps the values it was given until
        // the build converts it.
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        picture.Erase(colour);
        return picture;
    }

    private static byte[] Pixel(Sprite sprite, int x, int y)
    {
        // Counts from the sprite's corner with four bytes to a pixel, so -1 reaches into the rim.
        int at = (((sprite.Region.Y + y) * sprite.Page!.Width) + sprite.Region.X + x) * 4;
        return sprite.Page.ReadPixels()[at..(at + 4)];
    }

    private void Build(Action<Output> draw) => Assert.Empty(root.Build(new TestStep("art", (_, output) => draw(output))));
}
