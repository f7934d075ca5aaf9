using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>The atlas pages on the graphics card. Pixels are read off the main thread and uploaded here, a page a frame.</summary>
internal sealed class TextureShelf(GraphicsDevice device) : IDisposable
{
    private readonly Dictionary<AtlasPage, Entry> entries = [];
    private Texture2D? white;
    private bool hasUploaded;

    /// <summary>Waits for pages instead of leaving out what isn't there yet; for pictures.</summary>
    public bool Waits { get; set; }

    public Texture2D White => white ??= Make(1, 1, [255, 255, 255, 255]);

    /// <summary>Begins to read a page that will be wanted soon.</summary>
    public void Prepare(AtlasPage page)
    {
        if (!entries.ContainsKey(page))
        {
            entries[page] = new Entry(Task.Run(page.ReadPixels));
        }
    }

    public void BeginFrame() => hasUploaded = false;

    /// <summary>The page's texture, or null while it is on its way.</summary>
    public Texture2D? Get(AtlasPage page, bool grey)
    {
        if (!entries.TryGetValue(page, out Entry? entry))
        {
            Prepare(page);
            entry = entries[page];
        }

        if (entry.Colour == null)
        {
            if (!Waits && (!entry.Pixels!.IsCompleted || hasUploaded))
            {
                return null;
            }

            hasUploaded = true;
            entry.Colour = Make(page.Width, page.Height, entry.Pixels!.GetAwaiter().GetResult());
            entry.Pixels = null;
        }

        return grey ? entry.Grey ??= MakeGrey(page) : entry.Colour;
    }

    public void Dispose()
    {
        white?.Dispose();
        Clear();
    }

    /// <summary>Frees all pages.</summary>
    public void Clear()
    {
        foreach (Entry entry in entries.Values)
        {
            entry.Colour?.Dispose();
            entry.Grey?.Dispose();
        }

        entries.Clear();
    }

    private Texture2D Make(int width, int height, byte[] pixels)
    {
        var texture = new Texture2D(device, width, height);
        texture.SetData(pixels);
        return texture;
    }

    /// <summary>There is no shader to grey with, so a grey look is a grey copy, made once when first asked for.</summary>
    private Texture2D MakeGrey(AtlasPage page)
    {
        byte[] pixels = page.ReadPixels();
        for (int i = 0; i < pixels.Length; i += 4)
        {
            byte grey = (byte)((pixels[i] * 77 + pixels[i + 1] * 150 + pixels[i + 2] * 29) >> 8);
            pixels[i] = pixels[i + 1] = pixels[i + 2] = grey;
        }

        return Make(page.Width, page.Height, pixels);
    }

    private sealed class Entry(Task<byte[]> pixels)
    {
        public Task<byte[]>? Pixels = pixels;
        public Texture2D? Colour;
        public Texture2D? Grey;
    }
}
