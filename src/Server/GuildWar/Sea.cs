namespace Hollin.TovRPG.Server;

/// <summary>Which cells are free at this moment. A ship under way holds its whole route, so that no two ships ever meet on a cell.</summary>
internal sealed class Sea(War war)
{
    private static readonly (int X, int Y)[] Steps = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    private readonly HashSet<Cell> held = [.. war.Ships().SelectMany(static ship => ship.route.Append(ship.cell))];

    public bool IsFree(Cell cell) => cell.IsAtSea && !held.Contains(cell);

    /// <summary>The free cell nearest to a place.</summary>
    public Cell FreeNear(Cell place) =>
        Enumerable.Range(0, Cell.Size * Cell.Size).Select(static i => new Cell(i % Cell.Size, i / Cell.Size)).Where(IsFree).MinBy(cell => Gap(cell, place));

    /// <summary>A route over free cells, without diagonal steps, that comes as near to a goal as some steps allow. It is empty when none gets nearer.</summary>
    public List<Cell> Route(Cell start, Cell goal, int steps)
    {
        Dictionary<Cell, List<Cell>> routes = new() { [start] = [] };
        Queue<Cell> open = new([start]);
        Cell best = start;
        while (open.TryDequeue(out Cell cell))
        {
            best = Gap(cell, goal) < Gap(best, goal) ? cell : best;
            foreach ((int x, int y) in routes[cell].Count < steps ? Steps : [])
            {
                var next = new Cell(cell.X + x, cell.Y + y);
                if (IsFree(next) && !routes.ContainsKey(next))
                {
                    routes[next] = [.. routes[cell], next];
                    open.Enqueue(next);
                }
            }
        }

        return routes[best];
    }

    /// <summary>The square of the straight distance.</summary>
    public static int Gap(Cell one, Cell other) => ((one.X - other.X) * (one.X - other.X)) + ((one.Y - other.Y) * (one.Y - other.Y));
}
