using System.Diagnostics;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>
/// The images on the graphics card. A small one goes into the atlas in the frame that first draws it. A large one gets a texture of its own within
/// a few frames, and leaves again when the shelf is full, the longest unused first.
/// </summary>
internal sealed class TextureShelf(GraphicsDevice device) : IDisposable
{
    /// <summary>Bytes for the large images. Only those that are drawn at the same time can take more.</summary>
    private const long Room = 160_000_000;

    /// <summary>Milliseconds of a frame that go to uploads.</summary>
    private const double UploadTime = 6;

    private readonly SpriteAtlas atlas = new(device);
    private readonly Dictionary<(SpriteImage Image, bool Grey), TextureUpload> large = [];
    private long largeBytes;

    /// <summary>The number of the frame that is being drawn. Each image has the number of the frame that wanted it last.</summary>
    private long frame;

    /// <summary>Whether drawing waits for large images instead of leaving them out until they are there. A picture that is saved needs that.</summary>
    public bool Waits { get; set; }

    /// <summary>Whether nothing of this frame was left out so far.</summary>
    public bool IsWhole { get; private set; } = true;

    public TextureRegion White => atlas.White;

    public long BytesOnCard => SpriteAtlas.Bytes + large.Sum(static known => known.Value.HasBegun ? (long)known.Key.Image.Bytes : 0);

    /// <summary>Begins to upload a large image that will be wanted soon.</summary>
    public void Prepare(SpriteImage image)
    {
        if (!SpriteAtlas.IsSmall(image))
        {
            // BeginFrame first uploads the images that the last frame wanted. This one is entered as wanted a frame earlier than that, so it comes after them.
            Use(image, grey: false, wantedIn: frame - 1);
        }
    }

    /// <summary>Makes room and goes on with the uploads, first with those that the last frame has missed.</summary>
    public void BeginFrame()
    {
        long lastFrame = frame;
        frame++;
        IsWhole = true;
        atlas.MakeRoom(lastFrame);
        DropUnused(lastFrame);

        long began = Stopwatch.GetTimestamp();
        foreach (TextureUpload upload in large.Values)
        {
            if (upload.LastUse == lastFrame)
            {
                GoOn(upload, began);
            }
        }

        foreach (TextureUpload upload in large.Values)
        {
            GoOn(upload, began);
        }
    }

    /// <summary>
    /// The place of a sprite's texture, or null while it is on its way. The first call sends it there. Until a grey one has come, the coloured one takes its
    /// place.
    /// </summary>
    public TextureRegion? Get(Sprite sprite, bool grey = false)
    {
        if (sprite.Image is not { } image)
        {
            return null;
        }

        if (SpriteAtlas.IsSmall(image) && (atlas.Find(image, grey) ?? atlas.Add(image, grey)) is { } region)
        {
            region.LastUse = frame;
            return region;
        }

        // A large image, or a small one for which the atlas has no room just now.
        TextureUpload upload = Use(image, grey, wantedIn: frame);
        if (Waits)
        {
            upload.Finish();
        }

        IsWhole &= upload.IsOver;
        return upload.Region ?? (grey ? Get(sprite) : null);
    }

    public void Dispose()
    {
        Clear();
        atlas.Dispose();
    }

    /// <summary>Forgets all images.</summary>
    public void Clear()
    {
        foreach (TextureUpload upload in large.Values)
        {
            upload.Dispose();
        }

        large.Clear();
        largeBytes = 0;
        atlas.Clear();
    }

    /// <summary>Notes that a frame wants an image with a texture of its own, and begins to read it if it is new.</summary>
    private TextureUpload Use(SpriteImage image, bool grey, long wantedIn)
    {
        if (!large.TryGetValue((image, grey), out TextureUpload? upload))
        {
            largeBytes += image.Bytes;
            large[(image, grey)] = upload = new TextureUpload(device, image, grey);
        }

        upload.LastUse = Math.Max(upload.LastUse, wantedIn);
        return upload;
    }

    /// <summary>Drops large images while they take too much room, the longest unused first. Those that the last frame has drawn stay.</summary>
    private void DropUnused(long lastFrame)
    {
        if (largeBytes <= Room)
        {
            return;
        }

        foreach (((SpriteImage Image, bool Grey) key, TextureUpload upload) in large.OrderBy(static known => known.Value.LastUse).ToList())
        {
            if (largeBytes > Room && upload.LastUse < lastFrame)
            {
                upload.Dispose();
                large.Remove(key);
                largeBytes -= key.Image.Bytes;
            }
        }
    }

    /// <summary>Goes on with an upload until it is over, or until the frame's time for uploads is.</summary>
    /// <param name="began">When the frame's uploads have begun.</param>
    private static void GoOn(TextureUpload upload, long began)
    {
        bool hasMore = true;
        while (hasMore && Stopwatch.GetElapsedTime(began).TotalMilliseconds < UploadTime)
        {
            hasMore = upload.Advance();
        }
    }
}
