using FontStashSharp.Interfaces;
using FontStashSharp.Rasterizers.StbTrueTypeSharp;

namespace Stagecraft;

/// <summary>Loads typefaces. One of them pretends to lack some signs, so that the font library takes these from the next typeface.</summary>
/// <param name="face">The file of the typeface that borrows.</param>
/// <param name="borrowed">The signs that it pretends to lack.</param>
internal sealed class BorrowingLoader(byte[] face, string borrowed) : IFontLoader
{
    private readonly StbTrueTypeSharpLoader loader = new(new StbTrueTypeSharpSettings());

    public IFontSource Load(byte[] data) => ReferenceEquals(data, face) && borrowed.Length > 0 ? new Source(loader.Load(data), borrowed) : loader.Load(data);

    private sealed class Source(IFontSource own, string hidden) : IFontSource
    {
        public int? GetGlyphId(int codepoint) => codepoint <= char.MaxValue && hidden.Contains((char)codepoint) ? null : own.GetGlyphId(codepoint);

        public void GetMetricsForSize(float fontSize, out int ascent, out int descent, out int lineHeight) =>
            own.GetMetricsForSize(fontSize, out ascent, out descent, out lineHeight);

        public void GetGlyphMetrics(int glyphId, float fontSize, out int advance, out int x0, out int y0, out int x1, out int y1) =>
            own.GetGlyphMetrics(glyphId, fontSize, out advance, out x0, out y0, out x1, out y1);

        public void RasterizeGlyphBitmap(int glyphId, float fontSize, byte[] buffer, int startIndex, int outWidth, int outHeight, int outStride) =>
            own.RasterizeGlyphBitmap(glyphId, fontSize, buffer, startIndex, outWidth, outHeight, outStride);

        public int GetGlyphKernAdvance(int previousGlyphId, int glyphId, float fontSize) => own.GetGlyphKernAdvance(previousGlyphId, glyphId, fontSize);

        public void Dispose() => own.Dispose();
    }
}
