using System.Buffers.Binary;
using FontStashSharp;

namespace Stagecraft;

/// <summary>A typeface with the one that helps out for signs it lacks. Measures without a device.</summary>
internal sealed class FontFace
{
    /// <summary>Advances are read at this size and scaled, so that a layout is the same on every window.</summary>
    private const int MeasureSize = 128;

    private readonly FontSystem system;
    private readonly Dictionary<int, float> advances = [];

    /// <summary>Ascent and descent together, as a part of the size.</summary>
    private readonly float fullHeight;

    /// <param name="font">The typeface's file.</param>
    /// <param name="spare">The one that helps out.</param>
    /// <param name="borrowed">Signs that come from the spare one in any case.</param>
    public FontFace(byte[] font, byte[]? spare, string borrowed)
    {
        system = new FontSystem(new FontSystemSettings
        {
            TextureWidth = 1024,
            TextureHeight = 1024,
            FontResolutionFactor = 1,
            KernelWidth = 0,
            KernelHeight = 0,
            GlyphRenderer = GlyphOutline.Render,

            // It loads both typefaces. From the first one it hides the borrowed signs, so that they are taken from the spare one.
            FontLoader = new BorrowingLoader(font, borrowed),
        });
        system.AddFont(font);
        if (spare != null)
        {
            system.AddFont(spare);
        }

        // A sign that neither has takes no room, and input fields refuse it.
        system.DefaultCharacter = null;
        (float ascent, float descent) = ReadHeights(font);
        Ascent = ascent;
        fullHeight = ascent + descent;
    }

    /// <summary>The height from the baseline to the top, as a part of the size.</summary>
    public float Ascent { get; }

    /// <summary>The width that a sign takes at size 1.</summary>
    public float Advance(System.Text.Rune sign)
    {
        lock (advances)
        {
            if (!advances.TryGetValue(sign.Value, out float advance))
            {
                List<Glyph> glyphs = GetFont(MeasureSize).GetGlyphs(sign.ToString(), Microsoft.Xna.Framework.Vector2.Zero);
                advance = glyphs.Count == 0 ? 0 : glyphs[0].XAdvance / (float)MeasureSize;
                advances[sign.Value] = advance;
            }

            return advance;
        }
    }

    /// <summary>The face at a size in pixels. A size here is the height of the em; the font library's size is the height from descent to ascent.</summary>
    public DynamicSpriteFont GetFont(float size) => system.GetFont(size * fullHeight);

    /// <summary>Reads ascent and descent from the table "hhea", and makes them parts of the em, whose height stands in "head". A file without them gets usual ones.</summary>
    private static (float Ascent, float Descent) ReadHeights(byte[] font)
    {
        const int EmAt = 18, AscentAt = 4, DescentAt = 6;
        int head = FindTable(font, "head"u8);
        int hhea = FindTable(font, "hhea"u8);
        if (head < 0 || hhea < 0)
        {
            return (0.8f, 0.2f);
        }

        float em = BinaryPrimitives.ReadUInt16BigEndian(font.AsSpan(head + EmAt));
        short ascent = BinaryPrimitives.ReadInt16BigEndian(font.AsSpan(hhea + AscentAt));
        short descent = BinaryPrimitives.ReadInt16BigEndian(font.AsSpan(hhea + DescentAt));
        return (ascent / em, -descent / em);
    }

    /// <summary>Where a table begins in the file, or -1. The file begins with a list of its tables, and each entry with the table's name.</summary>
    private static int FindTable(byte[] font, ReadOnlySpan<byte> tag)
    {
        const int CountAt = 4, ListAt = 12, EntryBytes = 16, PlaceInEntry = 8;
        int tables = BinaryPrimitives.ReadUInt16BigEndian(font.AsSpan(CountAt));
        for (int i = 0; i < tables; i++)
        {
            Span<byte> entry = font.AsSpan(ListAt + (i * EntryBytes), EntryBytes);
            if (entry[..4].SequenceEqual(tag))
            {
                return (int)BinaryPrimitives.ReadUInt32BigEndian(entry[PlaceInEntry..]);
            }
        }

        return -1;
    }
}
