using System.Numerics;
using System.Runtime.CompilerServices;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Stagecraft;

/// <summary>Walks over everything that shows and gives it to the brushes: the world from back to front, then the canvases over it.</summary>
/// <remarks>
/// The runtime compiles each method roughly at first. If one of its loops runs long, the method is compiled again, and better, in the middle of a frame. Here
/// that took 15 milliseconds, so the methods with the long loops are compiled well from the start.
/// </remarks>
internal sealed partial class StagePainter(DrawList list, SpriteBrush sprites, TextBrush texts)
{
    /// <summary>All pixels of the picture.</summary>
    private Rectangle whole;

    /// <summary>Chooses the graphics that aren't drawn, if it is set.</summary>
    public Func<Graphic, bool>? LeavesOut { get; set; }

    /// <summary>Gets every sprite that is painted, if it is set.</summary>
    public HashSet<SpriteView>? Painted { get; set; }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Paint(Stage stage, int width, int height)
    {
        list.Begin(width, height);
        hovered = stage.Input.Hovered?.Node;
        Screen screen = stage.Screen;
        float scale = screen.PixelScale;
        whole = new Rectangle(0, 0, width, height);

        // From units of the screen, which count upwards, to pixels, which count downwards. The screen lies in the middle of a window of another shape.
        float left = (width - (screen.Width * scale)) / 2;
        float bottom = (height + (screen.Height * scale)) / 2;
        var toPixels = new Matrix3x2(scale, 0, 0, -scale, left, bottom);
        SortedSights sights = screen.Sights;
        sights.Sort();
        list.Joins = false;
        foreach (Camera camera in screen.Cameras)
        {
            PaintWorld(camera, sights, toPixels, screen);
        }

        // Widgets draw from many textures by turns. Joined, they take few draw calls all the same.
        list.Joins = true;
        for (int i = 0; i < sights.Count; i++)
        {
            if (sights[i] is Canvas canvas)
            {
                PaintWidget(canvas.Node, toPixels, alpha: 1);
            }
        }

        // Bars above and below a narrow window hide whatever lies beyond the screen.
        float bar = ((height / scale) - screen.Height) / 2;
        if (bar > 0.5f)
        {
            sprites.Fill(new Box(new Vector2(0, -bar), new Vector2(screen.Width, bar)), toPixels, Colour.Black);
            sprites.Fill(new Box(new Vector2(0, screen.Height), new Vector2(screen.Width, bar)), toPixels, Colour.Black);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void PaintWorld(Camera camera, SortedSights sights, in Matrix3x2 screenToPixels, Screen screen)
    {
        Box view = camera.View;
        float unit = screen.Height / view.Size.Y;

        // From the world to pixels: the camera's middle comes to the middle of the screen, and world units become those of the screen.
        var toCamera = Matrix3x2.CreateTranslation(-view.Centre);
        var toMiddle = Matrix3x2.CreateTranslation((screen.Size / 2) + new Vector2(screen.Jolt, 0));
        Matrix3x2 worldToPixels = toCamera * camera.Shake * Matrix3x2.CreateScale(unit) * toMiddle * screenToPixels;

        // A unit more on each side, for a camera that shakes.
        var seen = new Box(view.Min - Vector2.One, view.Size + new Vector2(2));
        for (int i = 0; i < sights.Count; i++)
        {
            if (sights[i] is SpriteView { Sprite: not null, Colour.A: > 0 } sprite)
            {
                PaintSprite(sprite, worldToPixels, alpha: 1, seen);
            }
        }
    }

    /// <param name="view">The sprite in its place.</param>
    /// <param name="toPixels">From the world to pixels.</param>
    /// <param name="alpha">The opacity of everything above it in the tree.</param>
    /// <param name="onlyWithin">The part of the world outside which nothing needs to be painted, or null to paint in any case.</param>
    private void PaintSprite(SpriteView view, in Matrix3x2 toPixels, float alpha, Box? onlyWithin)
    {
        Sprite sprite = view.Sprite!;
        Vector2 size = view.ActualSize;
        Matrix3x2 world = view.Node.World;
        if (onlyWithin is { } box)
        {
            // However the sprite is turned, it lies within this distance of its node. The pivot may be far outside, as that of a light high on a tower.
            Vector2 farthest = Vector2.Max(Vector2.Abs(sprite.Pivot), Vector2.Abs(Vector2.One - sprite.Pivot)) * Vector2.Abs(size);
            float stretch = Math.Max(Math.Abs(world.M11) + Math.Abs(world.M12), Math.Abs(world.M21) + Math.Abs(world.M22));
            float reach = (farthest.X + farthest.Y) * stretch;
            Vector2 place = world.Translation;
            bool isBeside = place.X + reach < box.Min.X || place.X - reach > box.Max.X;
            bool isAboveOrBelow = place.Y + reach < box.Min.Y || place.Y - reach > box.Max.Y;
            if (isBeside || isAboveOrBelow)
            {
                return;
            }
        }

        Painted?.Add(view);
        Colour colour = alpha == 1 ? view.Colour : view.Colour.WithAlpha(view.Colour.A * alpha);
        sprites.Draw(sprite, new Box(-sprite.Pivot * size, size), world * toPixels, colour, view.FlipX, view.FlipY, view.IsGrey);
    }
}
