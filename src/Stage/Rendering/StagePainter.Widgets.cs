using System.Numerics;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Stagecraft;

// Widgets, with all that lies on them.
internal sealed partial class StagePainter
{
    /// <summary>How far marks and shadows may hang over the edge of a cell, in units of the design.</summary>
    private const float CellOverhang = 60;

    /// <summary>The light that is added to the pictures of the control under the pointer.</summary>
    private static readonly Colour HoverLight = new(0.11f, 0.11f, 0.11f);

    /// <summary>The sprites of the figure that is being painted on a screen, from back to front.</summary>
    private readonly List<SpriteView> model = [];

    /// <summary>The control under the pointer.</summary>
    private Node? hovered;

    /// <summary>Whether what is being painted belongs to the control under the pointer.</summary>
    private bool isLit;

    /// <summary>Paints a widget and everything below it. If it is the control under the pointer, all pictures among that are lit.</summary>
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
            // Such an object belongs to the world. It is a figure that stands on the screen, like a hero on a page.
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
        Box place = picture is { KeepsShape: true, Sprite: { } shape } ? Inside(area, shape.Size) : area;
        if (picture.FillWay != FillWay.None && picture.Fill < 1)
        {
            FilledPicture.Paint(sprites, picture, place, matrix, colour);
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
            sprites.DrawSliced(picture.Sprite, place, matrix, colour, picture.FlipX, picture.IsGrey);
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
            PaintSprite(view, toPixels, alpha, onlyWithin: null);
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

    /// <summary>The pixels that an area covers, unless its widget is tilted.</summary>
    internal static Rectangle Around(Box area, in Matrix3x2 matrix)
    {
        Vector2 a = Vector2.Transform(area.Min, matrix);
        Vector2 b = Vector2.Transform(area.Max, matrix);
        Vector2 min = Vector2.Min(a, b);
        Vector2 max = Vector2.Max(a, b);
        return new Rectangle((int)MathF.Floor(min.X), (int)MathF.Floor(min.Y), (int)MathF.Ceiling(max.X - min.X), (int)MathF.Ceiling(max.Y - min.Y));
    }
}
