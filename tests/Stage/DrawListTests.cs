using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using Stagecraft;
using Xunit;

namespace Tests.StageTests;

public sealed class DrawListTests
{
    [Fact]
    public void Quads_share_batches_but_one_that_overlaps_an_earlier_one_is_drawn_after_it()
    {
        const int Width = 1280, Height = 720;
        var random = new Random(5);
        Texture2D[] textures = [Texture(), Texture(), Texture()];
        Rectangle AnyQuad() => new(random.Next(-50, Width), random.Next(-50, Height), random.Next(1, 90), random.Next(1, 90));
        Rectangle[] quads = [.. Enumerable.Range(0, 600).Select(_ => AnyQuad())];
        var list = new DrawList();
        list.Begin(Width, Height);
        for (int i = 0; i < quads.Length; i++)
        {
            // In the middle some sprites of the world lie between the widgets. They join no earlier batch.
            list.Joins = i is < 300 or > 305;
            Rectangle quad = quads[i];
            Span<VertexPositionColorTexture> corners = list.Add(random.GetItems(textures, 1)[0], quad.Left, quad.Top, quad.Right, quad.Bottom);

            // The first corner tells below which quad it is.
            corners[0].Position.X = i;
        }

        List<int> drawn = [.. Enumerable.Range(0, list.Count)
            .SelectMany(i => list[i].Vertices.Take(list[i].VertexCount).Chunk(4))
            .Select(static quad => (int)quad[0].Position.X)];
        for (int later = 0; later < quads.Length; later++)
        {
            Assert.DoesNotContain(drawn.Skip(drawn.IndexOf(later)), other => other < later && quads[other].Intersects(quads[later]));
        }

        // In their own order the quads would take about 400 batches.
        Assert.InRange(list.Count, 3, 60);
    }

    /// <summary>The list only compares textures, so these need no graphics card.</summary>
    private static Texture2D Texture()
    {
        var texture = (Texture2D)RuntimeHelpers.GetUninitializedObject(typeof(Texture2D));
        GC.SuppressFinalize(texture);
        return texture;
    }
}
