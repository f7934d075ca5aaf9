using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>Textured triangles with one texture and one clip, drawn in one go.</summary>
internal sealed class Batch
{
    /// <summary>The corners of the quads, four for each. Only the first <see cref="VertexCount"/> are in use.</summary>
    public VertexPositionColorTexture[] Vertices = new VertexPositionColorTexture[256];
    public int VertexCount;
    public Texture2D Texture = null!;

    /// <summary>The pixels to which the drawing is limited, or null for the whole picture.</summary>
    public Rectangle? Clip;
}

/// <summary>
/// Everything of a frame as quads in pixels, gathered into few batches. A quad joins the last batch if that has its texture and clip. While
/// <see cref="Joins"/> is set, it may also join an earlier one, as long as it covers nothing that was drawn since.
/// </summary>
internal sealed class DrawList
{
    /// <summary>The grid of <see cref="topBatches"/>. Its cells are ten pixels wide in a window of 1280 by 720.</summary>
    private const int Columns = 128, Rows = 72;

    private readonly List<Batch> pool = [];

    /// <summary>For each cell of a grid over the picture, the last batch that draws into it.</summary>
    private readonly ushort[] topBatches = new ushort[Columns * Rows];

    private Vector2 cellsPerPixel;

    /// <summary>
    /// The last batch that got a quad while <see cref="Joins"/> was off. Later quads may join no earlier one, since the grid doesn't know where such quads lie.
    /// </summary>
    private int floor;

    /// <summary>The number of batches.</summary>
    public int Count { get; private set; }

    /// <summary>
    /// Whether quads may be moved before others that they don't touch. It is off for the world, where nearly all lies on one texture.
    /// </summary>
    public bool Joins { get; set; }

    /// <summary>The pixels to which the following quads are limited, or null for the whole picture.</summary>
    public Rectangle? Clip { get; set; }

    public Batch this[int i] => pool[i];

    /// <summary>Begins a picture of a size in pixels.</summary>
    public void Begin(int width, int height)
    {
        (Count, floor, Clip) = (0, 0, null);
        cellsPerPixel = new Vector2((float)Columns / width, (float)Rows / height);
        Array.Clear(topBatches);
    }

    /// <summary>Room for the four corners of a quad: upper left, upper right, lower left, lower right.</summary>
    public Span<VertexPositionColorTexture> Add(Texture2D texture, float left, float top, float right, float bottom)
    {
        // Without joining, only the last batch can take the quad.
        int place = Joins ? Join(texture, left, top, right, bottom) : FindOrBegin(texture, Math.Max(0, Count - 1));
        if (!Joins)
        {
            floor = place;
        }

        Batch batch = pool[place];
        if (batch.VertexCount + 4 > batch.Vertices.Length)
        {
            Array.Resize(ref batch.Vertices, batch.Vertices.Length * 2);
        }

        batch.VertexCount += 4;
        return batch.Vertices.AsSpan(batch.VertexCount - 4, 4);
    }

    private static int Cell(float position, int cells) => Math.Clamp((int)position, 0, cells - 1);

    /// <summary>The first fitting batch that is drawn after all that lies under the quad.</summary>
    private int Join(Texture2D texture, float left, float top, float right, float bottom)
    {
        (int firstRow, int lastRow) = (Cell(top * cellsPerPixel.Y, Rows), Cell(bottom * cellsPerPixel.Y, Rows));
        int column = Cell(left * cellsPerPixel.X, Columns);
        int columns = Math.Max(0, Cell(right * cellsPerPixel.X, Columns) - column) + 1;
        int from = floor;
        for (int row = firstRow; row <= lastRow && from < Count - 1; row++)
        {
            // The quad must come after every batch that has drawn into its cells. So this goes on while a cell has a later batch than `from`.
            Span<ushort> cells = topBatches.AsSpan((row * Columns) + column, columns);
            while (cells.IndexOfAnyExceptInRange((ushort)0, (ushort)from) is >= 0 and var cell)
            {
                from = cells[cell];
            }
        }

        int found = FindOrBegin(texture, from);
        for (int row = firstRow; row <= lastRow; row++)
        {
            topBatches.AsSpan((row * Columns) + column, columns).Fill((ushort)found);
        }

        return found;
    }

    /// <summary>The first batch from a position on that has the texture and the present clip, or else a new one.</summary>
    private int FindOrBegin(Texture2D texture, int from)
    {
        for (int i = from; i < Count; i++)
        {
            if (pool[i].Texture == texture && pool[i].Clip == Clip)
            {
                return i;
            }
        }

        if (Count == pool.Count)
        {
            pool.Add(new Batch());
        }

        (pool[Count].VertexCount, pool[Count].Texture, pool[Count].Clip) = (0, texture, Clip);
        return Count++;
    }
}
