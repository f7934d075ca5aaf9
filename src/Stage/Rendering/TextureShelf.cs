using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>
/// The atlas pages on the graphics card. A page comes when it is first drawn or asked for ahead. When the shelf is full, the pages that have gone
/// unused for the longest time make room.
/// </summary>
internal sealed class TextureShelf(GraphicsDevice device) : IDisposable
{
    /// <summary>Bytes. Only pages that are drawn at the same time can take more.</summary>
    private const long Room = 300_000_000;

    /// <summary>Milliseconds of a frame that go to uploads.</summary>
    private const double UploadTime = 6;

    private readonly Dictionary<(AtlasPage Page, bool Grey), Entry> entries = [];
    private Texture2D? white;
    private long frame;

    /// <summary>Waits for pages instead of leaving out what isn't there yet; for pictures.</summary>
    public bool Waits { get; set; }

    public Texture2D White
    {
        get
        {
            if (white == null)
            {
                white = new Texture2D(device, 1, 1);
                white.SetData([uint.MaxValue]);
            }

            return white;
        }
    }

    /// <summary>What the pages take on the card.</summary>
    public long Bytes { get; private set; }

    /// <summary>Begins to upload a page that will be wanted soon.</summary>
    public void Prepare(AtlasPage page) => Use(page, grey: false, frame - 1);

    /// <summary>Goes on with the uploads, first with those that the last frame has missed.</summary>
    public void BeginFrame()
    {
        long began = Stopwatch.GetTimestamp();
        Upload(usedSince: frame, began);
        Upload(usedSince: long.MinValue, began);
        frame++;
    }

    /// <summary>The page's texture, or null while it is on its way. The coloured one stands in for a grey one meanwhile.</summary>
    public Texture2D? Get(AtlasPage page, bool grey)
    {
        PageUpload upload = Use(page, grey, frame);
        if (Waits)
        {
            upload.Finish();
        }

        if (upload.IsWhole)
        {
            return upload.Texture;
        }

        return grey ? Get(page, grey: false) : null;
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
            entry.Upload.Dispose();
        }

        entries.Clear();
        Bytes = 0;
    }

    private static long SizeOf(AtlasPage page) => 4L * page.Width * page.Height;

    private PageUpload Use(AtlasPage page, bool grey, long when)
    {
        if (!entries.TryGetValue((page, grey), out Entry? entry))
        {
            Bytes += SizeOf(page);
            MakeRoom();
            entries[(page, grey)] = entry = new Entry(new PageUpload(device, page, grey));
        }

        entry.LastUse = Math.Max(entry.LastUse, when);
        return entry.Upload;
    }

    private void MakeRoom()
    {
        foreach (((AtlasPage Page, bool Grey) key, Entry entry) in entries.Where(known => known.Value.LastUse < frame - 1).OrderBy(static known => known.Value.LastUse).ToArray())
        {
            if (Bytes > Room)
            {
                entry.Upload.Dispose();
                entries.Remove(key);
                Bytes -= SizeOf(key.Page);
            }
        }
    }

    private void Upload(long usedSince, long began)
    {
        foreach (((AtlasPage page, _), Entry entry) in entries)
        {
            bool goesOn = entry.LastUse >= usedSince && !entry.Upload.IsWhole;
            while (goesOn && Stopwatch.GetElapsedTime(began).TotalMilliseconds < UploadTime)
            {
                goesOn = entry.Upload.Advance();
            }

            if (!entry.IsFaultTold && entry.Upload.Fault is { } fault)
            {
                entry.IsFaultTold = true;
                Stage.CurrentOrNone?.Packages.ReportDamage($"Page {page.Name} is damaged: {fault.Message}");
            }
        }
    }

    private sealed class Entry(PageUpload upload)
    {
        public readonly PageUpload Upload = upload;
        public long LastUse = -1;
        public bool IsFaultTold;
    }
}
