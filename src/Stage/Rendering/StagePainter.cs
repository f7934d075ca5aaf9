using System.Numerics;
using System.Runtime.CompilerServices;
using Matrix3x2 = System.Numerics.Matrix3x2;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Stagecraft;

/// <summary>Walks over everything that shows and gives it to the brushes: the world from back to front, then the canvases over it.</summary>
/// <remarks>
/// The runtime first compiles a method roughly, and better once its loop has run long, which here held up a frame for 15 milliseconds. So the methods
/// with the long loops are compiled well from the start.
/// </remarks>
internal sealed class StagePainter(DrawList list, SpriteBrush sprites, TextBrush texts)
{
    /// <summary>How far marks and shadows may hang over the edge of a cell, in units of the design.</summary>
    private const float CellOverhang = 60;

    /// <summary>The light that is added to the pictures of the control under the pointer.</summary>
    private static readonly Colour HoverLight = new(0.11f, 0.11f, 0.11f);

    /// <summary>The sprites of the figure that is being painted on a screen, from back to front.</summary>
    private readonly List<SpriteView> model = [];

    /// <summary>All pixels of the picture.</summary>
    private Rectangle whole;
    private Node? hovered;

    /// <summary>Whether what is being painted belongs to the control under the pointer.</summary>
    private bool isLit;

    /// <summary>Chooses the graphics that aren't drawn, if it is set.</summary>
    public Func<Graphic, bool>? LeavesOut { get; set; }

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
        foreach (Camera camera in screen.Cameras)
        {
            PaintWorld(camera, sights, toPixels, screen);
        }

        // Widgets draw from many textures by turns. Joined, they take few draw calls all the same.
        list.Joins = true;
        for (int i = 0; i < sights.Count; i++)
        {
            if (sights[i] is Canvas { Kind: CanvasKind.Overlay } canvas)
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
    private void PaintWorld(Camera camera, SortedSights sights, in Matrix3x2 toPixels, Screen screen)
    {
        Box view = camera.View;
        float unit = screen.Height / view.Size.Y;

        // From the world to pixels: the camera's middle comes to the middle of the screen, and world units become those of the screen.
        var toCamera = Matrix3x2.CreateTranslation(-view.Centre);
        var toMiddle = Matrix3x2.CreateTranslation((screen.Size / 2) + new Vector2(screen.Jolt, 0));
        Matrix3x2 toScreen = toCamera * camera.Shake * Matrix3x2.CreateScale(unit) * toMiddle * toPixels;

        // A unit more on each side, for a camera that shakes.
        var seen = new Box(view.Min - Vector2.One, view.Size + new Vector2(2));
        for (int i = 0; i < sights.Count; i++)
        {
            if (sights[i] is SpriteView sprite)
            {
                list.Joins = false;
                if (sprite.Sprite != null && sprite.Colour.A > 0)
                {
                    PaintSprite(sprite, toScreen, alpha: 1, seen);
                }
            }
            else if (sights[i] is Canvas { Kind: CanvasKind.Camera } canvas && camera == screen.MainCamera)
            {
                list.Joins = true;
                PaintWidget(canvas.Node, toScreen, alpha: 1);
            }
        }
    }

    /// <param name="view">The sprite in its place.</param>
    /// <param name="toPixels">From the world to pixels.</param>
    /// <param name="alpha">The opacity of everything above it in the tree.</param>
    /// <param name="seen">The part of the world outside which nothing needs to be painted, or null to paint in any case.</param>
    private void PaintSprite(SpriteView view, in Matrix3x2 toPixels, float alpha, Box? seen)
    {
        Sprite sprite = view.Sprite!;
        Vector2 size = view.ActualSize;
        Matrix3x2 world = view.Node.World;
        if (seen is { } box)
        {
            // However the sprite is turned, it lies within this distance of its node.
            float stretch = Math.Max(Math.Abs(world.M11) + Math.Abs(world.M12), Math.Abs(world.M21) + Math.Abs(world.M22));
            float reach = (Math.Abs(size.X) + Math.Abs(size.Y)) * stretch;
            Vector2 place = world.Translation;
            bool isBeside = place.X + reach < box.Min.X || place.X - reach > box.Max.X;
            bool isAboveOrBelow = place.Y + reach < box.Min.Y || place.Y - reach > box.Max.Y;
            if (isBeside || isAboveOrBelow)
            {
                return;
            }
        }

        Colour colour = alpha == 1 ? view.Colour : view.Colour.WithAlpha(view.Colour.A * alpha);
        sprites.Draw(sprite, new Box(-sprite.Pivot * size, size), world * toPixels, colour, view.FlipX, view.FlipY, view.IsGrey);
    }

    /// <summary>Paints a widget and everything below it. If it is the control under the pointer, all of that is lit.</summary>
    private void PaintWidget(Node node, in Matrix3x2 toPixels, float alpha)
    {
        if (node.IsActive)
        {
            bool wasLit = isLit;
            isLit |= node == hovered;
            PaintActive(node, toPixels, alpha);
            isLit = wasLit;
        }
    }

    private void PaintActive(Node node, in Matrix3x2 toPixels, float alpha)
    {
        if (node.Place is not { } place)
        {
            PaintModel(node, toPixels, alpha);
            return;
        }

        Matrix3x2 matrix = node.World * toPixels;
        if (IsScrolledAway(node, place, matrix))
        {
            return;
        }

        if (node.Get<FadeGroup>() is { IsEnabled: true } group)
        {
            alpha *= group.Alpha;
        }

        if (alpha <= 0)
        {
            return;
        }

        PaintOwn(node, place.Area, matrix, alpha);
        Rectangle? outer = list.Clip;
        if (node.Get<ScrollView>() is { IsEnabled: true })
        {
            list.Clip = Rectangle.Intersect(outer ?? whole, Around(place.Area, matrix));
        }

        for (int i = 0; i < node.Children.Count; i++)
        {
            PaintWidget(node.Children[i], toPixels, alpha);
        }

        list.Clip = outer;
    }

    /// <summary>Paints the widget itself, without its children.</summary>
    private void PaintOwn(Node node, Box area, in Matrix3x2 matrix, float alpha)
    {
        for (int i = 0; i < node.Components.Count; i++)
        {
            switch (node.Components[i])
            {
                case { IsEnabled: false }:
                    break;
                case Graphic graphic when LeavesOut?.Invoke(graphic) == true:
                    break;
                case Picture picture:
                    PaintPicture(picture, area, matrix, alpha);
                    break;
                case Text text when text.Value.Length > 0:
                    texts.Draw(text, Corner(text, area), matrix, alpha);
                    break;
                case MeshPicture mesh:
                    PaintMesh(mesh, matrix, alpha);
                    break;
            }
        }
    }

    /// <summary>
    /// Whether a widget is a cell of a list and lies well outside the list's view. Such cells aren't drawn, so a long list costs no more than a short
    /// one.
    /// </summary>
    private bool IsScrolledAway(Node node, Place place, Matrix3x2 matrix)
    {
        if (list.Clip is not { } view || node.Parent?.Get<ListLayout>() == null)
        {
            return false;
        }

        var cell = Box.Around(place.Area.Centre, place.Area.Size + new Vector2(2 * CellOverhang));
        return !view.Intersects(Around(cell, matrix));
    }

    private void PaintPicture(Picture picture, Box area, in Matrix3x2 matrix, float alpha)
    {
        Colour colour = picture.Colour.WithAlpha(picture.Colour.A * alpha);
        if (colour.A <= 0)
        {
            return;
        }

        PaintInColour(picture, area, matrix, colour);
        if (isLit)
        {
            sprites.Adds = true;
            PaintInColour(picture, area, matrix, HoverLight.WithAlpha(colour.A));
            sprites.Adds = false;
        }
    }

    private void PaintInColour(Picture picture, Box area, in Matrix3x2 matrix, Colour colour)
    {
        if (picture.FillWay != FillWay.None && picture.Fill < 1)
        {
            FilledPicture.Paint(sprites, picture, area, matrix, colour);
        }
        else if (picture.Sprite == null)
        {
            sprites.Fill(area, matrix, colour);
        }
        else if (picture.Repeats)
        {
            sprites.DrawRepeated(picture.Sprite, area, matrix, colour);
        }
        else if (picture.Covers)
        {
            sprites.DrawPart(picture.Sprite, Over(area, picture.Sprite.Size), area, matrix, colour, picture.IsGrey);
        }
        else
        {
            sprites.DrawSliced(picture.Sprite, picture.KeepsShape ? Inside(area, picture.Sprite.Size) : area, matrix, colour, picture.FlipX, picture.IsGrey);
        }
    }

    private void PaintMesh(MeshPicture mesh, in Matrix3x2 matrix, float alpha)
    {
        Span<Vector2> points = stackalloc Vector2[3];
        Span<Vector2> texturePoints = stackalloc Vector2[3];
        for (int i = 0; i + 2 < mesh.Triangles.Count; i += 3)
        {
            for (int corner = 0; corner < 3; corner++)
            {
                int point = mesh.Triangles[i + corner];
                points[corner] = mesh.Points[point];
                texturePoints[corner] = point < mesh.TexturePoints.Count ? mesh.TexturePoints[point] : default;
            }

            sprites.Triangle(mesh.Sprite, points, texturePoints, matrix, mesh.Colour.WithAlpha(mesh.Colour.A * alpha));
        }
    }

    /// <summary>Paints a figure of the world that stands on a screen: all its sprites, by their order.</summary>
    private void PaintModel(Node node, in Matrix3x2 toPixels, float alpha)
    {
        model.Clear();
        Collect(node);
        foreach (SpriteView view in model)
        {
            PaintSprite(view, toPixels, alpha, seen: null);
        }

        void Collect(Node at)
        {
            if (at.IsActive)
            {
                if (at.Get<SpriteView>() is { IsEnabled: true, Sprite: not null } view)
                {
                    // The parts of a figure may all have one order. Then those that come later in the tree lie in front, as in the world.
                    int place = model.Count;
                    while (place > 0 && model[place - 1].Order > view.Order)
                    {
                        place--;
                    }

                    model.Insert(place, view);
                }

                foreach (Node child in at.Children)
                {
                    Collect(child);
                }
            }
        }
    }

    /// <summary>The upper left corner of the letters on their rectangle.</summary>
    internal static Vector2 Corner(Text text, Box area)
    {
        Vector2 room = area.Size - text.Layout.Size;
        float x = text.Align.Shift(room.X);
        float y = text.AlignUp switch
        {
            AlignUp.Middle => room.Y / 2,
            AlignUp.Bottom => room.Y,
            _ => 0,
        };
        return new Vector2(area.Min.X + x, area.Max.Y - y);
    }

    /// <summary>The largest rectangle inside an area that has the proportions of a size.</summary>
    private static Box Inside(Box area, Vector2 size) =>
        Box.Around(area.Centre, size * Math.Min(area.Size.X / size.X, area.Size.Y / size.Y));

    /// <summary>The smallest rectangle over an area that has the proportions of a size.</summary>
    private static Box Over(Box area, Vector2 size) =>
        Box.Around(area.Centre, size * Math.Max(area.Size.X / size.X, area.Size.Y / size.Y));

    /// <summary>The pixels that an area covers.</summary>
    internal static Rectangle Around(Box area, in Matrix3x2 matrix)
    {
        Vector2 a = Vector2.Transform(area.Min, matrix);
        Vector2 b = Vector2.Transform(area.Max, matrix);
        Vector2 min = Vector2.Min(a, b);
        Vector2 max = Vector2.Max(a, b);
        return new Rectangle((int)MathF.Floor(min.X), (int)MathF.Floor(min.Y), (int)MathF.Ceiling(max.X - min.X), (int)MathF.Ceiling(max.Y - min.Y));
    }
}
