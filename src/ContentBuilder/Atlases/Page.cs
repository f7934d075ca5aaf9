namespace ContentBuilder.Atlases;

/// <summary>Pixels of an atlas page: red, green, blue, alpha.</summary>
internal sealed class Page(int width, int height)
{
    public byte[] Pixels { get; } = new byte[width * height * 4];

    /// <summary>Puts a picture down and repeats its outermost pixels around it.</summary>
    public void Draw(byte[] picture, int pictureWidth, int pictureHeight, int left, int top, int around)
    {
        Span<byte> to = Pixels;
        for (int y = -around; y < pictureHeight + around; y++)
        {
            ReadOnlySpan<byte> from = picture.AsSpan(Math.Clamp(y, 0, pictureHeight - 1) * pictureWidth * 4, pictureWidth * 4);
            int start = (((top + y) * width) + left) * 4;
            from.CopyTo(to[start..]);
            for (int x = 1; x <= around; x++)
            {
                from[..4].CopyTo(to[(start - (x * 4))..]);
                from[^4..].CopyTo(to[(start + ((pictureWidth + x - 1) * 4))..]);
            }
        }
    }
}
