namespace Stagecraft;

/// <summary>
/// The pixels of a sprite, packed in its package until they are drawn: rows of red, green, blue and alpha from the top, with the alpha multiplied in.
/// A rim of one pixel all around keeps smoothed edges clear of their neighbours on a texture.
/// </summary>
/// <param name="file">The package.</param>
/// <param name="entry">Where the pixels lie in it.</param>
/// <param name="width">The width in pixels, without the rim.</param>
/// <param name="height">The height in pixels, without the rim.</param>
internal sealed class SpriteImage(PackageFile file, string entry, int width, int height)
{
    public string Name => $"{file.Name}/{entry}";

    public int Width => width;

    public int Height => height;

    public int OuterWidth => width + 2;

    public int OuterHeight => height + 2;

    public int Bytes => OuterWidth * OuterHeight * 4;

    /// <summary>
    /// Turns pixels into greys that look as bright as their colours. A widget that is shown in grey is drawn from such a copy, since no shader does it.
    /// </summary>
    public static void MakeGrey(Span<byte> pixels)
    {
        // How much each colour adds to the brightness that the eye sees, in parts of 256.
        const int Red = 77, Green = 150, Blue = 29;
        for (int i = 0; i < pixels.Length; i += 4)
        {
            pixels[i] = pixels[i + 1] = pixels[i + 2] = (byte)(((pixels[i] * Red) + (pixels[i + 1] * Green) + (pixels[i + 2] * Blue)) / 256);
        }
    }

    /// <summary>Unpacks the rows with their rim. A damaged image fails with IOException or InvalidDataException.</summary>
    public void Read(Span<byte> pixels) => file.Read(entry, pixels);

    /// <summary>Opens the rows with their rim as a stream, which any thread may read at its own pace.</summary>
    public Stream Open() => file.OpenAlone(entry);

    /// <summary>The rows without their rim, for tools and the window's icon.</summary>
    public byte[] ReadInside()
    {
        var outer = new byte[Bytes];
        Read(outer);
        var inside = new byte[width * height * 4];
        for (int y = 0; y < height; y++)
        {
            // The rim is one row above the pixels, and one pixel to the left of each row.
            int firstPixel = ((y + 1) * OuterWidth) + 1;
            Array.Copy(outer, firstPixel * 4, inside, y * width * 4, width * 4);
        }

        return inside;
    }
}
