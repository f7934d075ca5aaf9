namespace ContentBuilder.Atlases;

/// <summary>Pixels of an atlas page: red, green, blue, alpha.</summary>
internal sealed class Page(int width, int height)
{
    public byte[] Pixels { get; } = new byte[width * height * 4];

    /// <summary>
    /// Puts a picture down and repeats its outermost pixels once around it: all of them for pictures that are laid side by side,
    /// otherwise only the opaque ones, so that smoothing neither opens seams nor blurs straight edges.
    /// </summary>
    public void Draw(ReadOnlySpan<byte> picture, int pictureWidth, int pictureHeight, int left, int top, bool isTiled)
    {
        for (int y = -1; y <= pictureHeight; y++)
        {
            int row = Math.Clamp(y, 0, pictureHeight - 1) * pictureWidth;
            for (int x = -1; x <= pictureWidth; x++)
            {
                ReadOnlySpan<byte> pixel = picture.Slice((row + Math.Clamp(x, 0, pictureWidth - 1)) * 4, 4);
                bool isInside = x >= 0 && y >= 0 && x < pictureWidth && y < pictureHeight;
                if (isInside || isTiled || pixel[3] == byte.MaxValue)
                {
                    pixel.CopyTo(Pixels.AsSpan((((top + y) * width) + left + x) * 4));
                }
            }
        }
    }
}
