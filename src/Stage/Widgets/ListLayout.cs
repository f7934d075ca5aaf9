using System.Numerics;

namespace Stagecraft;

public enum ListWay
{
    Column,
    Row,
    Grid,
}

/// <summary>Lays the active children out in a column, a row or a grid, from the upper left.</summary>
public sealed class ListLayout : Component
{
    [Field]
    public ListWay Way { get; set; }

    [Field]
    public Vector2 Gap { get; set; } = new(8);

    /// <summary>The room left free at the edges: left, bottom, right and top.</summary>
    [Field]
    public Vector4 Padding { get; set; }

    /// <summary>The size of a grid's cells. In a row or a column the children keep their own.</summary>
    [Field]
    public Vector2 CellSize { get; set; }

    /// <summary>The number of cells in a line of a grid, or 0 for as many as fit.</summary>
    [Field]
    public int Columns { get; set; }

    /// <summary>
    /// The number of lines that share the height of the rectangle, or 0 for lines that keep their own height. In a column each child is a line, and a row is a
    /// single one.
    /// </summary>
    [Field]
    public int Lines { get; set; }

    /// <summary>Where the content lies from left to right when the rectangle is wider.</summary>
    [Field]
    public Align Align { get; set; }

    /// <summary>Whether the layout makes its own rectangle as large as the content, along the way in which it grows.</summary>
    [Field]
    public bool FitsContent { get; set; }

    /// <summary>How many cells of a grid have room at a height, in whole lines. It is 0 for a column and a row.</summary>
    public int CellsWithin(float height)
    {
        if (Way != ListWay.Grid)
        {
            return 0;
        }

        // A gap is added, since the last line needs none below it.
        float lines = (height - Padding.Y - Padding.W + Gap.Y) / (CellSize.Y + Gap.Y);
        return GridColumns(Node.UsePlace()) * (int)Math.Max(0, lines);
    }

    /// <summary>Lays out at once instead of at the end of the frame.</summary>
    public void Rebuild()
    {
        Place own = Node.UsePlace();
        Vector2 content = Way switch
        {
            ListWay.Column => LayColumn(own),
            ListWay.Row => LayRow(own),
            _ => LayGrid(own),
        };
        content += new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
        if (FitsContent)
        {
            own.SetActualSize(Way == ListWay.Row ? own.ActualSize with { X = content.X } : own.ActualSize with { Y = content.Y });
        }

        // A column has moved each child by itself.
        if (Way != ListWay.Column && Align != Align.Left)
        {
            ShiftAll(Align.Shift(own.ActualSize.X - content.X));
        }
    }

    protected internal override void OnEnabled() => Rebuild();

    protected internal override void OnLateUpdate() => Rebuild();

    /// <returns>The size of all children together, without the padding. The same goes for a row and a grid.</returns>
    private Vector2 LayColumn(Place own)
    {
        Vector2 content = default;
        float top = 0;
        foreach (Node child in Node.Children)
        {
            if (PlaceOf(child) is { } place)
            {
                Vector2 size = FitToLine(child, place, own);
                float left = Align.Shift(own.ActualSize.X - Padding.X - Padding.Z - size.X);
                Put(place, new Vector2(left, top), size);
                content = Vector2.Max(content, new Vector2(size.X, top + size.Y));
                top += size.Y + Gap.Y;
            }
        }

        return content;
    }

    private Vector2 LayRow(Place own)
    {
        Vector2 content = default;
        float left = 0;
        foreach (Node child in Node.Children)
        {
            if (PlaceOf(child) is { } place)
            {
                Vector2 size = FitToLine(child, place, own);
                Put(place, new Vector2(left, 0), size);
                content = Vector2.Max(content, new Vector2(left + size.X, size.Y));
                left += size.X + Gap.X;
            }
        }

        return content;
    }

    private Vector2 LayGrid(Place own)
    {
        Vector2 content = default;
        Vector2 size = CellSize with { Y = LineHeight(own) ?? CellSize.Y };
        int columns = GridColumns(own), cell = 0;
        foreach (Node child in Node.Children)
        {
            if (PlaceOf(child) is { } place)
            {
                place.Size = size / child.LocalScale;
                Vector2 corner = new Vector2(cell % columns, cell / columns) * (size + Gap);
                Put(place, corner, size);
                content = Vector2.Max(content, corner + size);
                cell++;
            }
        }

        return content;
    }

    /// <summary>The place of a child that takes part in the layout, or null.</summary>
    private static Place? PlaceOf(Node child) => child.ActiveSelf ? child.Place : null;

    /// <summary>Gives a child the height of its line if the lines share the layout's height, and returns its size.</summary>
    private Vector2 FitToLine(Node child, Place place, Place own)
    {
        Vector2 size = place.ActualSize * child.LocalScale;
        if (LineHeight(own) is { } height)
        {
            size.Y = height;
            place.Size = size / child.LocalScale;
        }

        return size;
    }

    /// <summary>The height of each of the lines that share the layout's height, or null if lines keep their own.</summary>
    private float? LineHeight(Place own)
    {
        if (Lines <= 0)
        {
            return null;
        }

        float gaps = Gap.Y * (Lines - 1);
        return (own.ActualSize.Y - Padding.Y - Padding.W - gaps) / Lines;
    }

    /// <summary>Puts a child at a place that is told from the upper left corner inside the padding.</summary>
    private void Put(Place place, Vector2 corner, Vector2 size)
    {
        place.AnchorMin = place.AnchorMax = new Vector2(0, 1);
        place.Position = new Vector2(Padding.X + corner.X, -Padding.W - corner.Y - size.Y) + (place.Pivot * size);
    }

    private int GridColumns(Place own)
    {
        if (Columns > 0)
        {
            return Columns;
        }

        // A last cell that lacks less than this has room all the same: the rectangle's width may be rounded.
        const float Tolerance = 0.5f;
        float width = own.ActualSize.X - Padding.X - Padding.Z;
        return Math.Max(1, (int)((width + Gap.X + Tolerance) / Math.Max(1, CellSize.X + Gap.X)));
    }

    private void ShiftAll(float shift)
    {
        foreach (Node child in Node.Children)
        {
            if (PlaceOf(child) is { } place)
            {
                place.Position += new Vector2(shift, 0);
            }
        }
    }
}
