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

    /// <summary>The number of lines that share the height of the rectangle, or 0 for lines that keep their own height.</summary>
    [Field]
    public int Lines { get; set; }

    /// <summary>Where the content lies from left to right when the rectangle is wider.</summary>
    [Field]
    public Align Align { get; set; }

    /// <summary>Whether the layout makes its own rectangle as large as the content, along the way in which it grows.</summary>
    [Field]
    public bool FitsContent { get; set; }

    /// <summary>How many cells of a grid have room at a height, in whole lines.</summary>
    public int CellsWithin(float height) =>
        Way == ListWay.Grid ? GridColumns(Node.UsePlace()) * (int)Math.Max(0, (height - Padding.Y - Padding.W + Gap.Y) / (CellSize.Y + Gap.Y)) : 0;

    /// <summary>Lays out at once instead of at the end of the frame.</summary>
    public void Rebuild()
    {
        Place own = Node.UsePlace();
        Vector2 corner = default;
        Vector2 content = default;
        int inLine = 0;
        int columns = Way == ListWay.Grid ? GridColumns(own) : int.MaxValue;
        float? lineHeight = Lines > 0 ? (own.ActualSize.Y - Padding.Y - Padding.W - (Gap.Y * (Lines - 1))) / Lines : null;
        Vector2 cellSize = CellSize with { Y = lineHeight ?? CellSize.Y };
        foreach (Node child in Node.Children)
        {
            if (!child.ActiveSelf || child.Place is not { } place)
            {
                continue;
            }

            if (inLine == columns)
            {
                corner = new Vector2(0, corner.Y + cellSize.Y + Gap.Y);
                inLine = 0;
            }

            Vector2 size = Way == ListWay.Grid ? cellSize : place.ActualSize * child.LocalScale;
            size.Y = lineHeight ?? size.Y;
            place.AnchorMin = place.AnchorMax = new Vector2(0, 1);
            if (Way == ListWay.Grid || Lines > 0)
            {
                place.Size = size / child.LocalScale;
            }

            float shift = Way == ListWay.Column ? Align.Shift(own.ActualSize.X - Padding.X - Padding.Z - size.X) : 0;
            place.Position = new Vector2(Padding.X + corner.X + shift, -Padding.W - corner.Y - size.Y) + (place.Pivot * size);
            content = Vector2.Max(content, corner + size);
            inLine++;
            corner += Way == ListWay.Column ? new Vector2(0, size.Y + Gap.Y) : new Vector2(size.X + Gap.X, 0);
        }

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
            if (child.ActiveSelf && child.Place is { } place)
            {
                place.Position += new Vector2(shift, 0);
            }
        }
    }
}
