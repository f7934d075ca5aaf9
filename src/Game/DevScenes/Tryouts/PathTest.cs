using System.Numerics;
using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>Finds a path round some rocks in each frame, and draws it on its grid. The pointer moves the goal.</summary>
public sealed class PathTest : Component
{
    /// <summary>The world point of cell (0, 0).</summary>
    private static readonly Vector2 Origin = new(-10, -5.5f);

    public int width = 21, height = 12;
    public Node[] rocks = [];
    public Node from, to;
    public DebugLines lines;

    [State]
    public PathGrid grid;

    [State]
    public List<(int X, int Y)> path = [];

    protected override void OnStarted()
    {
        grid = new PathGrid(width, height);
        grid.Blocked.UnionWith(rocks.Select(CellOf));
    }

    protected override void OnUpdate()
    {
        if (Stage.Input.IsHeld)
        {
            to.Position = Stage.Input.PointerInWorld;
        }

        path = grid.FindPath(CellOf(from), CellOf(to));
        Draw();
    }

    /// <summary>
    /// The cell in which a thing stands. A cell reaches from its point one unit to the right and one unit up. Those at the left and lower edge reach as far the
    /// other way too, since fractions are cut off towards 0.
    /// </summary>
    private static (int X, int Y) CellOf(Node thing) => ((int)(thing.Position.X - Origin.X), (int)(thing.Position.Y - Origin.Y));

    /// <summary>The lower left corner of a cell. The picture shows the cell as this point: two lines cross there, and a rock's red square lies around it.</summary>
    private static Vector2 PointOf((int X, int Y) cell) => Origin + new Vector2(cell.X, cell.Y);

    private void Draw()
    {
        const float SquareSide = 0.9f, PathWidth = 0.14f;
        Colour blue = new(0.3f, 0.45f, 1), red = new(0.85f, 0.15f, 0.1f);
        lines.Clear();
        for (int x = 0; x < width; x++)
        {
            lines.Line(PointOf((x, 0)), PointOf((x, height - 1)), blue);
        }

        for (int y = 0; y < height; y++)
        {
            lines.Line(PointOf((0, y)), PointOf((width - 1, y)), blue);
        }

        foreach (Vector2 point in grid.Blocked.Select(PointOf))
        {
            // A line as wide as it is long makes a square.
            Vector2 halfSide = Vector2.UnitX * (SquareSide / 2);
            lines.Line(point - halfSide, point + halfSide, red, width: SquareSide);
        }

        foreach (((int, int) cell, (int, int) next) in path.Zip(path.Skip(1)))
        {
            lines.Line(PointOf(cell), PointOf(next), Colour.White, width: PathWidth);
        }
    }
}
