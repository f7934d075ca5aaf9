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
            // What is only wanted soon is uploaded after what this frame misses.
            Use(image, grey: false, frame - 1);
        }
    }

    /// <summary>Makes room and goes on with the uploads, first with those that the last frame has missed.</summary>
    public void BeginFrame()
    {
        IsWhole = true;
        atlas.MakeRoom(frame);
        if (largeBytes > Room)
        {
            DropUnused();
        }

        long began = Stopwatch.GetTimestamp();
        Upload(usedSince: frame, began);
        Upload(usedSince: long.MinValue, began);
        frame++;
    }

    /// <summary>The place of a sprite's texture, or null while it is on its way. Until a grey one has come, the coloured one takes its place.</summary>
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
        TextureUpload upload = Use(image, grey, frame);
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

    /// <summary>Notes that an image with a texture of its own is wanted in a frame, and begins to read it if it is new.</summary>
    private TextureUpload Use(SpriteImage image, bool grey, long when)
    {
        if (!large.TryGetValue((image, grey), out TextureUpload? upload))
        {
            largeBytes += image.Bytes;
            large[(image, grey)] = upload = new TextureUpload(device, image, grey);
        }

        upload.LastUse = Math.Max(upload.LastUse, when);
        return upload;
    }

    private void DropUnused()
    {
        foreach (((SpriteImage Image, bool Grey) key, TextureUpload upload) in large.OrderBy(static known => known.Value.LastUse).ToList())
        {
            if (largeBytes > Room && upload.LastUse < frame)
            {
                upload.Dispose();
                large.Remove(key);
                largeBytes -= key.Image.Bytes;
            }
        }
    }

    /// <summary>Goes on with the images that were wanted since a frame, until the time for it is over.</summary>
    private void Upload(long usedSince, long began)
    {
        foreach (TextureUpload upload in large.Values)
        {
            bool goesOn = upload.LastUse >= usedSince;
            while (goesOn && Stopwatch.GetElapsedTime(began).TotalMilliseconds < UploadTime)
            {
                goesOn = upload.Advance();
            }
        }
    }
}
