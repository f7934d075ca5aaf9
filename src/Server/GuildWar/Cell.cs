using System.Text.Json.Serialization;

namespace Hollin.TovRPG.Server;

/// <summary>A cell of the war's map, with water or land. X grows to the right and Y downwards.</summary>
internal readonly record struct Cell(int X, int Y)
{
    /// <summary>The number of cells in a row and in a column of the map.</summary>
    public const int Size = Tov_MapCellManager.maxSizeX;

    public static readonly Cell Middle = new(Size / 2, Size / 2);

    [JsonIgnore]
    public bool IsOnMap => X is >= 0 and < Size && Y is >= 0 and < Size;

    /// <summary>The distance in cells. A diagonal step counts as one.</summary>
    public int DistanceTo(Cell other) => Math.Max(Math.Abs(X - other.X), Math.Abs(Y - other.Y));
}
