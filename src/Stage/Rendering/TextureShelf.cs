using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>
/// The atlas pages on the graphics card. A page comes when it is first drawn or asked for ahead. Pages of earlier scenes leave soon, and
/// those of the present one when the shelf is full, the longest unused first.
/// </summary>
internal sealed class TextureShelf(GraphicsDevice device) : IDisposable
{
    /// <summary>Bytes. Only pages that are drawn at the same time can take more.</summary>
    private const long Room = 300_000_000;

    /// <summary>Above so many bytes the pages leave that the present scene has not used.</summary>
    private const long RoomForOtherScenes = 150_000_000;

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
    public long BytesOnCard => entries.Sum(static known => known.Value.Upload.Texture == null ? 0 : SizeOf(known.Key.Page));

    /// <summary>The same with those that are still to come.</summary>
    private long Bytes { get; set; }

    private static int Scene => Stage.CurrentOrNone?.Scenes.Current ?? 0;

    /// <summary>Begins to upload a page that will be wanted soon.</summary>
    public void Prepare(AtlasPage page) => Use(page, grey: false, frame - 1);

    /// <summary>Makes room, or goes on with the uploads, first with those that the last frame has missed.</summary>
    public void BeginFrame()
    {
        // The card frees a texture at the end of the frame, so new ones wait until then.
        bool hasDropped = false;
        while (DropOne())
        {
            hasDropped = true;
        }

        if (!hasDropped)
        {
            long began = Stopwatch.GetTimestamp();
            Upload(usedSince: frame, began);
            Upload(usedSince: long.MinValue, began);
        }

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
            entries[(page, grey)] = entry = new Entry(new PageUpload(device, page, grey));
        }

        (entry.LastUse, entry.Scene) = (Math.Max(entry.LastUse, when), Scene);
        return entry.Upload;
    }

    /// <summary>Frees the page that has gone unused for the longest time, if the shelf is too full to keep it.</summary>
    private bool DropOne()
    {
        KeyValuePair<(AtlasPage Page, bool Grey), Entry>? oldest = null;
        foreach (KeyValuePair<(AtlasPage Page, bool Grey), Entry> known in entries)
        {
            if (known.Value.LastUse < (oldest?.Value.LastUse ?? frame) && Bytes > (known.Value.Scene == Scene ? Room : RoomForOtherScenes))
            {
                oldest = known;
            }
        }

        if (oldest is (var key, Entry entry))
        {
            entry.Upload.Dispose();
            entries.Remove(key);
            Bytes -= SizeOf(key.Page);
        }

        return oldest != null;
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
        public int Scene;
        public bool IsFaultTold;
    }
}
