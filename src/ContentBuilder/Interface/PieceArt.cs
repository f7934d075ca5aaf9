using System.Numerics;
using System.Text.Json.Nodes;
using ContentBuilder.Building;
using ContentBuilder.Drawing;
using SkiaSharp;

namespace ContentBuilder.Interface;

/// <summary>Makes panels, buttons, gauges and frames.</summary>
internal sealed class PieceArt(string folder, JsonObject pieces, Palette palette)
{
    /// <summary>Files are drawn at twice their size on a 720 high screen.</summary>
    private const float FileScale = 0.5f;

    public IEnumerable<string> Names => pieces.Select(static piece => piece.Key);

    /// <summary>The pieces that are frames, with the colour of the ground behind what they hold.</summary>
    public IEnumerable<(string Piece, SKColor Back)> Backs => pieces
        .Where(static piece => piece.Value!["back"] != null)
        .Select(piece => (piece.Key, palette[(string)piece.Value!["back"]!]));

    /// <summary>Makes a piece in all its states, as "name", "name-pressed" and so on.</summary>
    /// <param name="colours">Pairs like "main=water". If a state has a colour of its own for a class, it keeps that one.</param>
    public IEnumerable<SpriteSource> Make(string piece, string name, string colours = "") =>
        States(piece).Select(state => MakeOne(piece, state.Key, colours) with { Name = state.Key == "normal" ? name : $"{name}-{state.Key}" });

    public SpriteSource MakeOne(string piece, string state, string colours)
    {
        JsonNode look = States(piece)[state] ?? throw new KeyNotFoundException($"The piece '{piece}' has no state '{state}'.");
        return Draw(pieces[piece]!, (string)look["file"]!, $"{colours} {look["colours"]}");
    }

    private JsonObject States(string piece) => (pieces[piece] ?? throw new KeyNotFoundException($"There is no piece '{piece}'."))["states"]!.AsObject();

    private SpriteSource Draw(JsonNode piece, string file, string colours)
    {
        using var drawing = new SvgDrawing(Path.Combine(folder, file + ".svg"), colours, palette);
        Vector2 size = new Vector2(drawing.Size.Width, drawing.Size.Height) * FileScale;
        int width = InterfaceKit.Pixels(size.X), height = InterfaceKit.Pixels(size.Y);
        SKBitmap picture = Pictures.Paint(width, height, canvas =>
        {
            canvas.Scale(width / drawing.Size.Width, height / drawing.Size.Height);
            canvas.DrawPicture(drawing.Picture);
        });
        return new SpriteSource(file, picture)
        {
            Size = size,
            Border = Sides(piece["border"]!),
            Margin = Sides(piece["margin"]!),

            // "tile" repeats the middle between two borders, and "repeat" a whole picture without any.
            Tiled = piece["tile"] != null || piece["repeat"] != null,
        };
    }

    /// <summary>Turns the left, top, right and bottom side in pixels of the file into the left, bottom, right and top side in units.</summary>
    private static Vector4 Sides(JsonNode sides) => new Vector4((float)sides[0]!, (float)sides[3]!, (float)sides[2]!, (float)sides[1]!) * FileScale;
}
