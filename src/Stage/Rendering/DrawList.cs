using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>Textured triangles with one texture and one clip, drawn in one go.</summary>
internal sealed class Batch
{
    public VertexPositionColorTexture[] Vertices = new VertexPositionColorTexture[256];
    public int Count;
    public Texture2D Texture = null!;
    public Rectangle? Clip;

    /// <summary>What the batch covers, in pixels; only kept where batches may be joined out of order.</summary>
    public float Left;
    public float Top;
    public float Right;
    public float Bottom;
}

/// <summary>
/// Everything of a frame as quads in pixels, gathered into few batches. A quad joins the last batch of its texture;
/// between widgets it may go back to an earlier one as long as nothing drawn since lies under it.
/// </summary>
internal sealed class DrawList
{
    /// <summary>How many batches a quad may go back.</summary>
    private const int LookBack = 24;

    private readonly List<Batch> pool = [];

    public int Count { get; private set; }

    public int Quads { get; private set; }

    /// <summary>Quads may be moved before others that they don't touch. Off for the world, where the few textures make it needless.</summary>
    public bool Joins { get; set; }

    public Rectangle? Clip { get; set; }

    public Batch this[int i] => pool[i];

    public void Clear()
    {
        Count = 0;
        Quads = 0;
        Clip = null;
    }

    /// <summary>Room for the four corners of a quad: upper left, upper right, lower left, lower right.</summary>
    public Span<VertexPositionColorTexture> Add(Texture2D texture, float left, float top, float right, float bottom)
    {
        Batch batch = Find(texture, left, top, right, bottom);
        if (batch.Count + 4 > batch.Vertices.Length)
        {
            Array.Resize(ref batch.Vertices, batch.Vertices.Length * 2);
        }

        Quads++;
        batch.Count += 4;
        return batch.Vertices.AsSpan(batch.Count - 4, 4);
    }

    private Batch Find(Texture2D texture, float left, float top, float right, float bottom)
    {
        int oldest = Joins ? Math.Max(0, Count - LookBack) : Math.Max(0, Count - 1);
        for (int i = Count - 1; i >= oldest; i--)
        {
            Batch batch = pool[i];
            if (batch.Texture == texture && batch.Clip == Clip)
            {
                Widen(batch, left, top, right, bottom);
                return batch;
            }

            if (left < batch.Right && right > batch.Left && top < batch.Bottom && bottom > batch.Top)
            {
                break;
            }
        }

        if (Count == pool.Count)
        {
            pool.Add(new Batch());
        }

        Batch fresh = pool[Count++];
        fresh.Count = 0;
        fresh.Texture = texture;
        fresh.Clip = Clip;
        (fresh.Left, fresh.Top, fresh.Right, fresh.Bottom) = (left, top, right, bottom);
        return fresh;
    }

    private static void Widen(Batch batch, float left, float top, float right, float bottom)
    {
        batch.Left = Math.Min(batch.Left, left);
        batch.Top = Math.Min(batch.Top, top);
        batch.Right = Math.Max(batch.Right, right);
        batch.Bottom = Math.Max(batch.Bottom, bottom);
    }
}
