using System.Buffers;
using System.Threading.Channels;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>
/// An atlas page on its way to the graphics card. It is unpacked off the main thread and uploaded in bands of rows, so that its pixels never lie in
/// memory as a whole and no frame has to upload all of them.
/// </summary>
internal sealed class PageUpload : IDisposable
{
    private const int BandBytes = 1 << 21;
    private const int BandsAhead = 4;

    private readonly GraphicsDevice device;
    private readonly AtlasPage page;
    private readonly Channel<byte[]> bands = System.Threading.Channels.Channel.CreateBounded<byte[]>(BandsAhead);
    private readonly int bandRows;
    private int row;

    public PageUpload(GraphicsDevice device, AtlasPage page, bool grey)
    {
        this.device = device;
        this.page = page;
        bandRows = Math.Max(1, BandBytes / RowBytes);
        _ = Task.Run(() => Read(grey));
    }

    /// <summary>Made when the first band has come.</summary>
    public Texture2D? Texture { get; private set; }

    public bool IsWhole => row >= page.Height;

    /// <summary>Why the page can't be read; null while all is well.</summary>
    public Exception? Fault => bands.Reader.Completion.Exception?.InnerException;

    private int RowBytes => page.Width * 4;

    /// <summary>Uploads the next band. False when there is none yet, or none any more.</summary>
    public bool Advance()
    {
        if (!bands.Reader.TryRead(out byte[]? band))
        {
            return false;
        }

        int rows = Math.Min(bandRows, page.Height - row);
        Texture ??= new Texture2D(device, page.Width, page.Height);
        Texture.SetData(0, new Rectangle(0, row, page.Width, rows), band, 0, rows * RowBytes);
        ArrayPool<byte>.Shared.Return(band);
        row += rows;
        return true;
    }

    /// <summary>Waits for the rest of the page and uploads it.</summary>
    public void Finish()
    {
        while (!IsWhole && Fault == null)
        {
            if (!Advance())
            {
                Task.WaitAny(bands.Reader.WaitToReadAsync().AsTask());
            }
        }
    }

    public void Dispose()
    {
        bands.Writer.TryComplete();
        Texture?.Dispose();
    }

    /// <summary>There is no shader to grey with, so a grey look is a grey copy.</summary>
    private static void MakeGrey(Span<byte> pixels)
    {
        for (int i = 0; i < pixels.Length; i += 4)
        {
            pixels[i] = pixels[i + 1] = pixels[i + 2] = (byte)(((pixels[i] * 77) + (pixels[i + 1] * 150) + (pixels[i + 2] * 29)) >> 8);
        }
    }

    private async Task Read(bool grey)
    {
        try
        {
            using Stream pixels = page.OpenPixels();
            for (int top = 0; top < page.Height; top += bandRows)
            {
                int length = Math.Min(bandRows, page.Height - top) * RowBytes;
                byte[] band = ArrayPool<byte>.Shared.Rent(Math.Max(length, BandBytes));
                pixels.ReadExactly(band, 0, length);
                if (grey)
                {
                    MakeGrey(band.AsSpan(0, length));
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
