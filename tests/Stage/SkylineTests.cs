using System.Drawing;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class SkylineTests
{
    [Fact]
    public void Rectangles_on_a_skyline_stay_inside_it_and_apart()
    {
        // More than there is room for. Those that find no place are left out, and the others must cover most of the square.
        const int Side = 500, Rectangles = 400;
        var random = new Random(3);
        var skyline = new Skyline(Side, Side);
        var placed = new List<Rectangle>();
        for (int i = 0; i < Rectangles; i++)
        {
            (int width, int height) = (random.Next(1, 90), random.Next(1, 140));
            if (skyline.Add(width, height) is var (x, y))
            {
                var area = new Rectangle(x, y, width, height);
                Assert.Equal(area, Rectangle.Intersect(area, new Rectangle(0, 0, Side, Side)));
                Assert.DoesNotContain(placed, area.IntersectsWith);
                placed.Add(area);
            }
        }

        double covered = placed.Sum(static area => area.Width * area.Height) / (double)(Side * Side);
        Assert.InRange(covered, 0.6, 1);
    }
}
