using System.Buffers;
using System.Threading.Channels;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>
/// A large image on its way to a texture of its own. It is unpacked off the main thread and uploaded in bands of rows, so that only a few
/// bands lie in memory at a time and no frame has to upload all of them.
/// </summary>
internal sealed class TextureUpload : IDisposable
{
    /// <summary>The size of a band: half a megabyte.</summary>
    private const int BandBytes = 1 << 19;

    /// <summary>The number of unpacked bands that may wait for their upload.</summary>
    private const int BandsAhead = 4;

    private readonly GraphicsDevice device;
    private readonly SpriteImage image;
    private readonly Channel<byte[]> bands = System.Threading.Channels.Channel.CreateBounded<byte[]>(BandsAhead);
    private readonly int bandRows;
    private Texture2D? texture;

    /// <summary>The first row that isn't uploaded yet.</summary>
    private int row;

    public TextureUpload(GraphicsDevice device, SpriteImage image, bool grey)
    {
        this.device = device;
        this.image = image;
        bandRows = Math.Max(1, BandBytes / RowBytes);
        _ = Task.Run(() => Read(grey));
    }

    /// <summary>The place of the image, or null until all of it is there.</summary>
    public TextureRegion? Region { get; private set; }

    /// <summary>Whether the image is there, or has turned out to be damaged.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Whether there is a texture yet. It is made when the first band has come.</summary>
    public bool HasBegun => texture != null;

    /// <summary>The frame in which the image was last wanted.</summary>
    public long LastUse { get; set; } = -1;

    private int RowBytes => image.OuterWidth * 4;

    /// <summary>Uploads the next band. Returns false if there is none yet, or none any more.</summary>
    public bool Advance()
    {
        if (IsOver || !bands.Reader.TryRead(out byte[]? band))
        {
            ReportDamageIfAny();
            return false;
        }

        int rows = Math.Min(bandRows, image.OuterHeight - row);
        texture ??= new Texture2D(device, image.OuterWidth, image.OuterHeight);
        texture.SetData(0, new Rectangle(0, row, image.OuterWidth, rows), band, 0, rows * RowBytes);
        ArrayPool<byte>.Shared.Return(band);
        row += rows;
        if (row == image.OuterHeight)
        {
            (Region, IsOver) = (TextureRegion.Of(image, texture, 0, 0), true);
        }

        return true;
    }

    /// <summary>Waits for the rest of the image and uploads it.</summary>
    public void Finish()
    {
        while (!IsOver)
        {
            if (!Advance())
            {
                // If the image turns out to be damaged, Wait would throw. WaitAny returns, and the next round reports the damage.
                Task.WaitAny(bands.Reader.WaitToReadAsync().AsTask());
            }
        }
    }

    public void Dispose()
    {
        // If the image is still being read, the next band can't be written any more, and that ends the reading.
        bands.Writer.TryComplete();
        texture?.Dispose();
    }

    private void ReportDamageIfAny()
    {
        if (!IsOver && bands.Reader.Completion.Exception?.InnerException is { } fault)
        {
            IsOver = true;
            Stage.CurrentOrNone?.Packages.ReportDamage($"{image.Name} is damaged: {fault.Message}");
        }
    }

    private async Task Read(bool grey)
    {
        try
        {
            using Stream pixels = image.Open();
            for (int top = 0; top < image.OuterHeight; top += bandRows)
            {
                int length = Math.Min(bandRows, image.OuterHeight - top) * RowBytes;

                // The last band is shorter. It gets an array of the usual size all the same, which the pool can hand out again.
                byte[] band = ArrayPool<byte>.Shared.Rent(Math.Max(length, BandBytes));
                pixels.ReadExactly(band, 0, length);
                if (grey)
                {
                    SpriteImage.MakeGrey(band.AsSpan(0, length));
                }

                await bands.Writer.WriteAsync(band).ConfigureAwait(false);
            }
        }
        catch (Exception fault)
        {
            bands.Writer.TryComplete(fault);
        }
    }
}
