using System.Numerics;
using ContentBuilder.Building;
using ContentBuilder.Puppets.Kit;
using SkiaSharp;

namespace ContentBuilder.Puppets;

/// <summary>Makes the sprites of a puppet, for a unit that looks to the right and, with the light turned round, for one that is mirrored.</summary>
internal sealed class PuppetPictures(PuppetKit kit)
{
    /// <summary>Marks the pictures of the enemy's side.</summary>
    public const string Mirrored = "~";

    /// <summary>How far the shadow of a piece falls, in the pieces' units. A second, darker one falls half as far.</summary>
    private const float ShadowAside = 5, ShadowDown = 7;

    private static readonly SKPaint FarShadow = Shadow(0.11f);
    private static readonly SKPaint NearShadow = Shadow(0.16f);

    /// <summary>The name of a joint group's sprite; arms, legs and equal weapons share one.</summary>
    public static string Name(Look look, Joint[] group) =>
        $"{look.Id}/{(group[0].Kind == "off" && HasTwoEqualWeapons(look) ? "weapon" : group[0].Kind)}";

    /// <summary>All sprites of a look, for both sides.</summary>
    public IEnumerable<SpriteSource> Make(Look look)
    {
        foreach (Joint[] group in Groups(look))
        {
            yield return MakeSprite(look, group, lightSide: 1);
            yield return MakeSprite(look, group, lightSide: -1);
        }
    }

    /// <summary>The sprites of a figure that looks to the right, in the usual size but with more pixels.</summary>
    /// <param name="detail">The factor on the usual pixels, in width and height.</param>
    public IEnumerable<SpriteSource> MakeFine(Look look, float detail) => Groups(look).Select(group => MakeSprite(look, group, lightSide: 1, detail));

    /// <summary>Draws the pieces of some joints on each other, each with its shadow in two steps. They are pinned together at 0,0.</summary>
    /// <param name="lightSide">
    /// 1 for light from the left; -1 for a picture of the enemy's side, which the game will mirror. That one also has the colours that the look has there.
    /// </param>
    public void Draw(SKCanvas canvas, Look look, Joint[] group, int lightSide)
    {
        foreach (Piece piece in Pieces(look, group))
        {
            DrawPiece(canvas, look, piece, lightSide, ShadowAside, ShadowDown, FarShadow);
            DrawPiece(canvas, look, piece, lightSide, ShadowAside / 2, ShadowDown / 2, NearShadow);
            DrawPiece(canvas, look, piece, lightSide, x: 0, y: 0, shadow: null);
        }
    }

    /// <summary>The groups of joints that have a picture of their own. Those that share one come once.</summary>
    private IEnumerable<Joint[]> Groups(Look look) => PuppetTree.Of(kit.Rig, look).All("")
        .Select(static node => node.Node.DrawnJoints)
        .Where(static group => group.Length > 0)
        .DistinctBy(group => Name(look, group));

    private SpriteSource MakeSprite(Look look, Joint[] group, int lightSide, float detail = 1)
    {
        SKRect box = Pieces(look, group).Select(static piece => piece.Box).Aggregate(SKRect.Union);

        // The shadow needs room on the side away from the light.
        float left = lightSide < 0 ? ShadowAside : 0, right = lightSide > 0 ? ShadowAside : 0;
        box = new SKRect(box.Left - left, box.Top, box.Right + right, box.Bottom + ShadowDown);
        float scale = detail * Measures.Pixels * look.Scale * kit.Rig.SeatOf(group[0], look.Build).Size;

        // Whole pixels around the pin, with a clear one on every side.
        var pixels = new SKRectI(
            (int)MathF.Floor(box.Left * scale) - 1,
            (int)MathF.Floor(box.Top * scale) - 1,
            (int)MathF.Ceiling(box.Right * scale) + 1,
            (int)MathF.Ceiling(box.Bottom * scale) + 1);
        var bitmap = new SKBitmap(pixels.Width, pixels.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Translate(-pixels.Left, -pixels.Top);
        canvas.Scale(scale);
        Draw(canvas, look, group, lightSide);

        var size = new Vector2(pixels.Width, pixels.Height);
        return new SpriteSource(Name(look, group) + (lightSide < 0 ? Mirrored : ""), bitmap, new Vector2(-pixels.Left, pixels.Bottom) / size)
        {
            Size = size / scale * Measures.Window,
        };
    }

    private static void DrawPiece(SKCanvas canvas, Look look, Piece piece, int lightSide, float x, float y, SKPaint? shadow)
    {
        int before = canvas.Save();
        canvas.Translate(x * lightSide, y);
        if (shadow != null)
        {
            canvas.SaveLayer(shadow);
        }

        piece.Draw(canvas, lightSide > 0 ? look.Colours : look.EnemyColours, lightSide);
        canvas.RestoreToCount(before);
    }

    private IEnumerable<Piece> Pieces(Look look, Joint[] group) => group.SelectMany(joint => look.Pieces[joint.Kind!]).Select(name => kit.Pieces[name]);

    /// <summary>Whether the other hand, whose pieces are called "off", holds the same weapon.</summary>
    private static bool HasTwoEqualWeapons(Look look) =>
        look.Pieces.TryGetValue("weapon", out List<string>? weapon) && look.Pieces.TryGetValue("off", out List<string>? off) && weapon.SequenceEqual(off);

    private static SKPaint Shadow(float strength) => new()
    {
        ColorFilter = SKColorFilter.CreateBlendMode(PaperColours.Shadow.WithAlpha((byte)(strength * 255)), SKBlendMode.SrcIn),
    };
}
