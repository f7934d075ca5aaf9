using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Stagecraft;

/// <summary>
/// One texture for all small images, so that a single batch can draw them in any order. Each comes to it when it is first drawn, so only what a player
/// looks at takes room. The texture is parted into tiles, and room is made by emptying the tile that is needed least.
/// </summary>
internal sealed class SpriteAtlas : IDisposable
{
    public const long Bytes = 4L * Side * Side;

    private const int Side = 4096;
    private const int TilesInRow = 4;

    /// <summary>The side of the white square in the texture's last corner, which the tiles leave free.</summary>
    private const int WhiteSide = 4;

    private const int TileSide = (Side - WhiteSide) / TilesInRow;
    private const int TileBytes = TileSide * TileSide * 4;

    /// <summary>The size of the largest images that come here. One is unpacked in about a millisecond.</summary>
    private const int LargestBytes = 1 << 20;

    /// <summary>A tile is emptied only if less than this of it is still needed, since that has to be loaded again.</summary>
    private const int MostBytesToReload = TileBytes / 4;

    /// <summary>The number of tiles that are kept empty as far as possible. They have room for all that a new screen brings.</summary>
    private const int SpareTiles = 5;

    /// <summary>The frames for which an image counts as needed after it was drawn.</summary>
    private const int RecentFrames = 120;

    private readonly Texture2D texture;
    private readonly Tile[] tiles;
    private readonly Dictionary<(SpriteImage Image, bool Grey), TextureRegion> regions = [];
    private readonly byte[] pixels = new byte[LargestBytes];

    public SpriteAtlas(GraphicsDevice device)
    {
        texture = new Texture2D(device, Side, Side);
        tiles = [.. Enumerable.Range(0, TilesInRow * TilesInRow).Select(static i => new Tile(i % TilesInRow * TileSide, i / TilesInRow * TileSide))];
        Array.Fill(pixels, byte.MaxValue, 0, WhiteSide * WhiteSide * 4);
        texture.SetData(0, new Rectangle(Side - WhiteSide, Side - WhiteSide, WhiteSide, WhiteSide), pixels, 0, WhiteSide * WhiteSide * 4);
        const float Middle = (Side - (WhiteSide / 2f)) / Side;
        White = new TextureRegion(texture, Middle, Middle, Middle, Middle);
    }

    /// <summary>A white area, from which plain areas are drawn.</summary>
    public TextureRegion White { get; }

    public static bool IsSmall(SpriteImage image) => image.Bytes <= LargestBytes && image.OuterWidth <= TileSide && image.OuterHeight <= TileSide;

    public TextureRegion? Find(SpriteImage image, bool grey) => regions.GetValueOrDefault((image, grey));

    /// <summary>Unpacks a small image and uploads it. Gives null when no tile has room for it.</summary>
    public TextureRegion? Add(SpriteImage image, bool grey)
    {
        // The empty tiles are spared as long as another one has room.
        if ((Place(image, inEmptyTile: false) ?? Place(image, inEmptyTile: true)) is not { } place)
        {
            return null;
        }

        Unpack(image, grey);
        texture.SetData(0, new Rectangle(place.X, place.Y, image.OuterWidth, image.OuterHeight), pixels, 0, image.Bytes);
        place.Tile.Images.Add((image, grey));
        return regions[(image, grey)] = TextureRegion.Of(image, texture, place.X, place.Y);
    }

    /// <summary>Empties one tile if too few are empty. This must happen between two frames, since the quads of a frame point into the tiles.</summary>
    public void MakeRoom(long frame)
    {
        if (tiles.Count(static tile => tile.IsEmpty) < SpareTiles)
        {
            EmptyLeastNeeded(frame);
        }
    }

    public void Clear() => Array.ForEach(tiles, Empty);

    public void Dispose() => texture.Dispose();

    private (Tile Tile, int X, int Y)? Place(SpriteImage image, bool inEmptyTile)
    {
        foreach (Tile tile in tiles)
        {
            if (tile.IsEmpty == inEmptyTile && tile.Skyline.Add(image.OuterWidth, image.OuterHeight) is { } corner)
            {
                return (tile, tile.Left + corner.X, tile.Top + corner.Y);
            }
        }

        return null;
    }

    private void Unpack(SpriteImage image, bool grey)
    {
        Span<byte> rows = pixels.AsSpan(0, image.Bytes);
        try
        {
            image.Read(rows);
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException)
        {
            rows.Clear();
            Stage.CurrentOrNone?.Packages.ReportDamage($"{image.Name} is damaged: {fault.Message}");
        }

        if (grey)
        {
            SpriteImage.MakeGrey(rows);
        }
    }

    /// <summary>
    /// Empties the tile of which least is needed. What is still needed of it comes back in the next frame, so only a tile that holds mostly old
    /// images is emptied. Else the same few images would be thrown out and uploaded again in every frame.
    /// </summary>
    private void EmptyLeastNeeded(long frame)
    {
        int Needed(Tile tile) => tile.Images.Sum(key => regions[key].LastUse > frame - RecentFrames ? key.Image.Bytes : 0);
        bool IsMostlyOld(Tile tile) => Needed(tile) * 2 < tile.Images.Sum(static key => key.Image.Bytes);

        // Among tiles of which equally little is needed, the one that was drawn from longest ago goes.
        Tile? least = tiles.Where(IsMostlyOld).MinBy(tile => (Needed(tile), tile.Images.Max(key => regions[key].LastUse)));
        if (least != null && Needed(least) < MostBytesToReload)
        {
            Empty(least);
        }
    }

    private void Empty(Tile tile)
    {
        tile.Images.ForEach(key => regions.Remove(key));
        tile.Images.Clear();
        tile.Skyline.Clear();
    }

    private sealed record Tile(int Left, int Top)
    {
        public Skyline Skyline { get; } = new(TileSide, TileSide);

        public List<(SpriteImage Image, bool Grey)> Images { get; } = [];

        public bool IsEmpty => Images.Count == 0;
    }
}
