using System.Collections.Concurrent;
using System.Numerics;
using ContentBuilder.Building;
using ContentBuilder.Paper;
using SkiaSharp;

namespace ContentBuilder.Landscapes;

/// <summary>Makes the sprites of one theme, in the colours of the day.</summary>
internal sealed class ThemeSprites(ThemeBook book, Theme theme, PieceFolder pieces)
{
    /// <summary>Marks the sprite that holds windows and fires alone.</summary>
    public const string Lit = "-lit";

    /// <summary>Pixels in a window unit for what is far away. It is pale, so fewer than usual are enough.</summary>
    private const float FarPixels = 1;

    /// <summary>
    /// What scrolls by a part between these two is far away. The sky itself scrolls by the first one and doesn't count as far away, so that its sun and moon
    /// stay sharp.
    /// </summary>
    private const double SkyScroll = 0.02, NearScroll = 0.4;

    /// <summary>The sprites that were asked for. The values mean nothing.</summary>
    private readonly ConcurrentDictionary<SpriteKey, bool> wanted = new();

    private readonly Dictionary<string, SKColor> colours = book.ColoursOf(theme);

    /// <summary>Asks for a sprite and gives its name.</summary>
    public string Use(SpriteKey key)
    {
        wanted.TryAdd(key, true);
        return key.Name;
    }

    public bool IsLit(string piece) => Cutter.IsLit(pieces, piece);

    /// <summary>Makes all sprites that were asked for.</summary>
    public IEnumerable<SpriteSource> Make() => wanted.Keys.AsParallel().SelectMany(Make);

    /// <summary>The sprite, and after it that of its windows and fires if it has any.</summary>
    public IEnumerable<SpriteSource> Make(SpriteKey key)
    {
        Depth depth = book.Depths[key.Depth];
        SKColor haze = colours["haze"];

        // Themes have no colour for what hangs at the top, which takes that of the front.
        string colourName = key.Depth == "top" ? "front" : key.Depth;
        SKColor main = Tone.Mix(key.Main ?? colours.GetValueOrDefault(colourName, haze), haze, depth.Haze);

        // Light shines through the haze, which therefore dims it only half as much.
        ColourBox box = new ColourBox(colours)
            .Change((name, colour) => Tone.Mix(colour, haze, name == "glow" ? depth.Haze / 2 : depth.Haze))
            .With("main", main)
            .With("side", key.Side);

        bool isFar = depth.Scroll is > SkyScroll and < NearScroll;
        float scale = isFar ? FarPixels : SpriteSource.PixelsPerUnit;

        // The edge is a paler tone of its own card: the full cream edge belongs to units.
        var card = new Card(depth.Edge * scale, Tone.Mix(main, Tone.Cream, depth.Rim), depth.Drop * scale, depth.Shadow);
        bool repeats = Cutter.Repeats(key.Piece);
        float pieceScale = Scale.Pixels * scale / SpriteSource.PixelsPerUnit * (float)key.Size;
        CutPiece cut = new Cutter(pieces).Cut(key.Piece, box, pieceScale, card, key.Mirrored);
        foreach (SpriteSource? sprite in new[] { cut.Sprite(key.Name, trim: !repeats), cut.LitSprite(key.Name + Lit, trim: !repeats) })
        {
            if (sprite != null)
            {
                yield return sprite with { Tiled = repeats, Size = new Vector2(sprite.Picture.Width, sprite.Picture.Height) / scale };
            }
        }
    }
}
