using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>Draws a stage with the graphics card into a picture of its own, so that a window and a file get the same.</summary>
public sealed class Painter : IDisposable
{
    /// <summary>The corners for which there is room at first.</summary>
    private const int FirstRoom = 4096;

    private readonly GraphicsDevice device;
    private readonly BasicEffect effect;
    private readonly DrawList list = new();
    private readonly TextureShelf textures;
    private readonly TextBrush texts;
    private readonly StagePainter stagePainter;
    private readonly RasterizerState clipped = new() { CullMode = CullMode.None, ScissorTestEnable = true };
    private DynamicVertexBuffer? vertices;
    private IndexBuffer? indices;
    private RenderTarget2D? target;

    internal Painter(GraphicsDevice device)
    {
        this.device = device;
        effect = new BasicEffect(device) { TextureEnabled = true, VertexColorEnabled = true };
        textures = new TextureShelf(device);
        texts = new TextBrush(list, device);
        stagePainter = new StagePainter(list, new SpriteBrush(list, textures), texts);
    }

    /// <summary>Draw calls of the last frame.</summary>
    public int Batches => list.Count;

    /// <summary>The bytes that sprites, letters and the picture itself take on the graphics card.</summary>
    public long TextureBytes => textures.BytesOnCard + texts.BytesOnCard + (target == null ? 0 : 4L * target.Width * target.Height);

    /// <summary>Whether the painter waits for pictures that are still being read instead of leaving them out.</summary>
    public bool WaitsForPictures
    {
        get => textures.Waits;
        set => textures.Waits = value;
    }

    /// <summary>Whether the last frame left nothing out.</summary>
    internal bool IsWhole => textures.IsWhole;

    /// <summary>
    /// Whether the graphics card gets everything, but paints only one pixel. This is for measurements on a machine without a card, whose processor would take
    /// long to paint all of them.
    /// </summary>
    public bool SkipsPixels { get; set; }

    /// <summary>The quads of the last frame.</summary>
    internal DrawList List => list;

    internal RenderTarget2D? Target => target;

    internal void Prepare(SpriteImage image) => textures.Prepare(image);

    /// <summary>Frees the images of a stage that has ended.</summary>
    internal void ForgetImages() => textures.Clear();

    /// <summary>Draws the stage into the painter's picture, at a size in pixels.</summary>
    public void Draw(Stage stage, int width, int height)
    {
        if (target == null || target.Width != width || target.Height != height)
        {
            target?.Dispose();
            target = new RenderTarget2D(device, width, height, false, SurfaceFormat.Color, DepthFormat.None);
        }

        textures.BeginFrame();
        stagePainter.Paint(stage, width, height);
        device.SetRenderTarget(target);
        Colour back = stage.Screen.MainCamera?.Background ?? Colour.Black;
        if (!SkipsPixels)
        {
            device.Clear(new Color(back.R, back.G, back.B));
        }

        Submit(width, height);
        device.SetRenderTarget(null);
    }

    /// <summary>Draws without some graphics, and gives the colour of each pixel, row by row from the top.</summary>
    internal Color[] ReadWithout(Func<Graphic, bool> isLeftOut, Stage stage, int width, int height)
    {
        stagePainter.LeavesOut = isLeftOut;
        Draw(stage, width, height);
        stagePainter.LeavesOut = null;

        // On a busy machine the software renderer would hand out tiles that its threads have only half painted.
        NativeWindow.FinishDrawing();
        var pixels = new Color[width * height];
        target!.GetData(pixels);
        return pixels;
    }

    /// <summary>Draws, and gives the sprites that were painted, whether in the world or on a screen.</summary>
    internal HashSet<SpriteView> FindSprites(Stage stage, int width, int height)
    {
        HashSet<SpriteView> painted = stagePainter.Painted = [];
        Draw(stage, width, height);
        stagePainter.Painted = null;
        return painted;
    }

    /// <summary>Writes the last frame as a PNG file.</summary>
    public void Save(string file)
    {
        if (target == null)
        {
            return;
        }

        string full = Path.GetFullPath(file);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        using FileStream stream = File.Create(full);
        NativeWindow.FinishDrawing();
        target.SaveAsPng(stream, target.Width, target.Height);
    }

    public void Dispose()
    {
        textures.Dispose();
        effect.Dispose();
        clipped.Dispose();
        vertices?.Dispose();
        indices?.Dispose();
        target?.Dispose();
    }

    /// <summary>Hands all quads to the graphics card and lets it paint them.</summary>
    private void Submit(int width, int height)
    {
        int total = 0;
        for (int i = 0; i < list.Count; i++)
        {
            total += list[i].VertexCount;
        }

        if (total == 0)
        {
            return;
        }

        MakeRoom(total);
        int offset = 0;
        for (int i = 0; i < list.Count; i++)
        {
            Batch batch = list[i];
            vertices!.SetData(
                offset * VertexPositionColorTexture.VertexDeclaration.VertexStride,
                batch.Vertices,
                0,
                batch.VertexCount,
                VertexPositionColorTexture.VertexDeclaration.VertexStride,
                i == 0 ? SetDataOptions.Discard : SetDataOptions.NoOverwrite);
            offset += batch.VertexCount;
        }

        device.SetVertexBuffer(vertices);
        device.Indices = indices;
        device.BlendState = BlendState.AlphaBlend;
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = clipped;
        device.SamplerStates[0] = SamplerState.LinearClamp;
        effect.Projection = Matrix.CreateOrthographicOffCenter(0, width, height, 0, 0, 1);
        Rectangle whole = SkipsPixels ? new(0, 0, 1, 1) : new(0, 0, width, height);
        offset = 0;
        for (int i = 0; i < list.Count; i++)
        {
            Batch batch = list[i];
            device.ScissorRectangle = batch.Clip is { } clip ? Rectangle.Intersect(clip, whole) : whole;
            effect.Texture = batch.Texture;
            effect.CurrentTechnique.Passes[0].Apply();
            int triangles = batch.VertexCount / 4 * 2;
            device.DrawIndexedPrimitives(PrimitiveType.TriangleList, offset, 0, triangles);
            offset += batch.VertexCount;
        }
    }

    /// <summary>Makes buffers for at least so many corners.</summary>
    private void MakeRoom(int total)
    {
        if (vertices != null && vertices.VertexCount >= total)
        {
            return;
        }

        vertices?.Dispose();
        indices?.Dispose();
        int room = FirstRoom;
        while (room < total)
        {
            room *= 2;
        }

        // Each quad has four corners, and two triangles that name them by six indices.
        vertices = new DynamicVertexBuffer(device, VertexPositionColorTexture.VertexDeclaration, room, BufferUsage.WriteOnly);
        indices = new IndexBuffer(device, IndexElementSize.ThirtyTwoBits, room / 4 * 6, BufferUsage.WriteOnly);
        var order = new int[room / 4 * 6];
        for (int quad = 0; quad < room / 4; quad++)
        {
            ReadOnlySpan<int> corners = [0, 1, 2, 1, 3, 2];
            for (int i = 0; i < 6; i++)
            {
                order[(quad * 6) + i] = (quad * 4) + corners[i];
            }
        }

        indices.SetData(order);
    }
}
