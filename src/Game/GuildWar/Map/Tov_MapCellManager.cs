using System.Numerics;

namespace Hollin.TovRPG;

/// <summary>The grid of the sea.</summary>
public sealed class Tov_MapCellManager
{
    /// <summary>The number of cells in a row and in a column. The sea is as wide as it is high.</summary>
    public const int maxSizeX = 40, maxSizeY = maxSizeX;

    /// <summary>The column and the row of the sea's middle.</summary>
    public const float Middle = (maxSizeX - 1) / 2f;

    public List<Tov_MapCell> cells = [];

    private GuildWarMapData chart;

    public void BuildMapCells()
    {
        chart = Tov_AssetLoader.Instance.GetScriptableFromFile<GuildWarMapData>("mapdata", "GuildWarMap")!;
        List<GuildWarMapData.Param> rows = chart.Rows(sheet: 0);
        cells = [.. Enumerable.Range(0, maxSizeX * maxSizeY).Select(CellFromTable)];

        Tov_MapCell CellFromTable(int index)
        {
            (int row, int column) = Math.DivRem(index, maxSizeX);
            return new(index, new Vector2(column, row), type: rows[row].axis[column]);
        }
    }

    public Tov_MapCell Cell(int index) => cells[index];

    public Tov_MapCell Cell(int x, int y) => cells[x + (y * maxSizeX)];

    public Tov_MapCell Cell(Vector2 axis) => Cell((int)axis.X, (int)axis.Y);

    public Vector2 CellPosition(int index) => Cell(index).Position;

    /// <summary>Whether a ship can sail straight from one cell to the other.</summary>
    public bool IsClear(Tov_MapCell from, Tov_MapCell to) => chart.IsClear((int)from.axis.X, (int)from.axis.Y, (int)to.axis.X, (int)to.axis.Y);

    /// <summary>
    /// Finds the isles, each of which is a square of one or four cells of the same type. Two of a type never touch, or they would count as one. Widths are in
    /// cells.
    /// </summary>
    public IEnumerable<(int Type, Vector2 Middle, int Width)> Isles()
    {
        foreach (Tov_MapCell cell in cells.Where(static cell => cell.type >= GuildWarMapData.FirstIsle))
        {
            Tov_MapCell[] isle = [.. cells.Where(other => other.type == cell.type && other.DistanceTo(cell) <= 1)];
            Tov_MapCell upperLeft = isle[0], lowerRight = isle[^1];

            // Each isle is named once, when its first cell comes up.
            if (cell == upperLeft)
            {
                Vector2 middle = (upperLeft.Position + lowerRight.Position) / 2;
                yield return (cell.type, middle, Width: upperLeft.DistanceTo(lowerRight) + 1);
            }
        }
    }

    /// <summary>The cell under a point of the world; null beyond the sea's edge.</summary>
    public Tov_MapCell? CellAt(Vector2 point)
    {
        int column = (int)MathF.Round(point.X + Middle), row = (int)MathF.Round(Middle - point.Y);
        return column is >= 0 and < maxSizeX && row is >= 0 and < maxSizeY ? Cell(column, row) : null;
    }
}
