using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>The side on which a neighbouring cell lies, or to which a ship faces.</summary>
public enum MapSide
{
    Left,
    Right,
    Up,
    Down,
}

/// <summary>A cell of the sea.</summary>
/// <param name="index">Row by row, from the upper left corner.</param>
/// <param name="axis">Column and row; rows count downwards.</param>
/// <param name="type">Open sea, one of the two harbours, or an isle, as <see cref="GuildWarMapData"/> numbers them.</param>
public sealed record Tov_MapCell(int index, Vector2 axis, int type)
{
    /// <summary>The cell's place in the world. A cell is one unit wide, and the middle of the sea is the origin.</summary>
    public Vector2 Position => new(axis.X - Tov_MapCellManager.Middle, Tov_MapCellManager.Middle - axis.Y);

    /// <summary>The distance in cells. A diagonal step counts as one.</summary>
    public int DistanceTo(Tov_MapCell other) => (int)Math.Max(Math.Abs(axis.X - other.axis.X), Math.Abs(axis.Y - other.axis.Y));

    /// <summary>The side on which another cell lies. A diagonal neighbour lies to the left or to the right, and the cell itself counts as left.</summary>
    public MapSide SideOf(Tov_MapCell other) => (other.axis - axis) switch
    {
        { X: > 0 } => MapSide.Right,
        { X: 0, Y: < 0 } => MapSide.Up,
        { X: 0, Y: > 0 } => MapSide.Down,
        _ => MapSide.Left,
    };
}
