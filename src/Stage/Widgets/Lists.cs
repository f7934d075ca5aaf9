using System.Numerics;

namespace Stagecraft;

/// <summary>A window on content that is larger than itself; moved by drag and wheel.</summary>
public sealed class ScrollView : Control
{
    [Field]
    public Node? Content { get; set; }

    [Field]
    public bool Horizontal { get; set; }

    [Field]
    public bool Vertical { get; set; } = true;

    [Field]
    public Scrollbar? Bar { get; set; }

    /// <summary>0,0 shows the lower left end of the content, 1,1 the upper right one. Clamps.</summary>
    public Vector2 Normalised { get; set; } = new(0, 1);

    /// <summary>The player let go after a drag.</summary>
    [Field]
    public Signal DragEnded { get; set; } = new();
}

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

    /// <summary>Left, bottom, right, top.</summary>
    [Field]
    public Vector4 Padding { get; set; }

    /// <summary>Size of a grid's cells; a row or column keeps its children's.</summary>
    [Field]
    public Vector2 CellSize { get; set; }

    /// <summary>Cells in a line of a grid; 0 takes what fits.</summary>
    [Field]
    public int Columns { get; set; }

    [Field]
    public Align Align { get; set; }

    /// <summary>Makes the own rectangle as large as the content.</summary>
    [Field]
    public bool FitsContent { get; set; }

    /// <summary>Lays out at once instead of at the end of the frame.</summary>
    public void Rebuild()
    {
    }
}
