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
        root.Write("content/art/wanted.csv", "package,name,numbers,note\nkit,star{0:00},1..3,\nkit,face{0},data/People|9..9,\n");
        root.Write("content/tables/data/People.csv", "id,name\n4,Ann\n7,Bo\n");
        var step = new TestStep("kit", static (_, output) =>
        {
            foreach (string name in (string[])["star01", "star02", "face4", "face9"])
            {
                output.Add("kit", new SpriteSource(name, new SKBitmap(4, 4), new(0.5f)));
            }
        });

        Assert.Equal(
            ["content/art/wanted.csv(2): kit has no picture star03", "content/art/wanted.csv(3): kit has no picture face7"],
            root.Build(step));
    }

    [Fact]
    public void Pictures_are_cut_joined_and_given_edges_as_they_ask()
    {
        Build(static output =>
        {
            SKBitmap dot = Plain(30, 20, SKColors.Transparent);
            dot.Erase(new SKColor(255, 0, 0, 128), new SKRectI(10, 5, 16, 9));
            output.Add("art", new SpriteSource("dot", dot, new(0.5f, 0)) { Trim = true });
            output.Add("art", new SpriteSource("strip", Plain(6, 6, new SKColor(0, 255, 0, 128)), new(0.5f))
            {
                Tiled = true,
                Border = new(1, 2, 3, 4),
                Margin = new(5, 6, 7, 8),
            });
            output.Add("art", new SpriteSource("glass", Plain(6, 6, new SKColor(0, 0, 255, 128)), new(0.5f)));
            output.Add("art", new SpriteSource("glass again", Plain(6, 6, new SKColor(0, 0, 255, 128)), Vector2.Zero) { Size = new(60, 30) });
        });

        Package art = root.Open("art");
        Sprite dot = art.Get<Sprite>("dot")!;
        Assert.Equal((6, 4), (dot.Image!.Width, dot.Image.Height));
        Assert.Equal(new Vector2(4, 8 / 3f), dot.Size);

        // 5 pixels right of the left edge of the cut and 11 below it stood the pivot.
        Assert.Equal(new Vector2(5 / 6f, -11 / 4f), dot.Pivot);
        Assert.Equal([128, 0, 0, 128], Pixel(dot, 0, 0));

        Sprite strip = art.Get<Sprite>("strip")!;
        Assert.True(strip.Tiled);
        Assert.Equal((new Vector4(1, 2, 3, 4), new Vector4(5, 6, 7, 8)), (strip.Border, strip.Margin));
        Assert.Equal([0, 128, 0, 128], Pixel(strip, -1, 6));

        Sprite glass = art.Get<Sprite>("glass")!;
        Sprite again = art.Get<Sprite>("glass again")!;
        Assert.Equal([0, 0, 0, 0], Pixel(glass, -1, 3));
        Assert.Same(glass.Image, again.Image);
        Assert.Equal((new Vector2(60, 30), Vector2.Zero), (again.Size, again.Pivot));
    }

    private static SKBitmap Plain(int width, int height, SKColor colour)
    {
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        picture.Erase(colour);
        return picture;
    }

    private static byte[] Pixel(Sprite sprite, int x, int y)
    {
        var pixels = new byte[sprite.Image!.Bytes];
        sprite.Image.Read(pixels);
        int at = (((y + 1) * sprite.Image.OuterWidth) + x + 1) * 4;
        return pixels[at..(at + 4)];
    }

    private void Build(Action<Output> draw) => Assert.Empty(root.Build(new TestStep("art", (_, output) => draw(output))));
}
