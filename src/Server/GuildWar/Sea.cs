namespace Hollin.TovRPG.Server;

/// <summary>Which cells are free at this moment. A ship under way holds its whole route, so that no two ships ever meet on a cell.</summary>
internal sealed class Sea(War war, Call call)
{
    /// <summary>A ship has room when every other ship is at least as far away as two diagonal steps; the second number is that <see cref="Gap"/>.</summary>
    private const int RoomInCells = 2, EnoughRoom = 2 * RoomInCells * RoomInCells;

    private static readonly (int X, int Y)[] Steps = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    private readonly HashSet<Cell> held = [.. war.Ships().SelectMany(static ship => ship.route.Append(ship.cell))];

    private readonly GuildWarMapData chart = Chart(call);

    public static GuildWarMapData Chart(Call call) => call.Table<GuildWarMapData>("mapdata", "GuildWarMap");

    /// <summary>The square of the straight distance.</summary>
    public static int Gap(Cell one, Cell other) => ((one.X - other.X) * (one.X - other.X)) + ((one.Y - other.Y) * (one.Y - other.Y));

    public bool IsFree(Cell cell) => cell.IsAtSea && !chart.IsLand(cell.X, cell.Y) && !held.Contains(cell);

    /// <summary>The free cell nearest to a place.</summary>
    public Cell FreeNear(Cell place) =>
        Enumerable.Range(0, Cell.Size * Cell.Size).Select(static i => new Cell(i % Cell.Size, i / Cell.Size)).Where(IsFree).MinBy(cell => Gap(cell, place));

    /// <summary>A route that comes as near to a goal as some steps allow. It is empty when none gets nearer.</summary>
    public List<Cell> Route(Cell start, Cell goal, int steps) => Routes(start, steps).MinBy(route => Gap(route.LastOrDefault(start), goal))!;

    /// <summary>A route out of a crowd, towards the middle of the sea where there is a choice. It is empty when the ship has room, or finds no more.</summary>
    public List<Cell> RouteToOpenWater(Ship ship, int steps)
    {
        Cell[] others = [.. war.Ships().Where(other => other != ship).Select(static other => other.route.LastOrDefault(other.cell))
            .Where(cell => cell.DistanceTo(ship.cell) <= steps + RoomInCells)];
        int Room(Cell cell) => others.Aggregate(EnoughRoom, (least, other) => Math.Min(least, Gap(cell, other)));
        (int, int) Rank(Cell cell) => (Room(cell), -Gap(cell, Cell.Middle));
        return Room(ship.cell) == EnoughRoom ? [] : Routes(ship.cell, steps).MaxBy(route => Rank(route.LastOrDefault(ship.cell)))!;
    }

    /// <summary>The shortest route to each cell within some steps, over free cells and never diagonally. The empty route comes first.</summary>
    private List<List<Cell>> Routes(Cell start, int steps)
    {
        List<List<Cell>> routes = [[]];
        HashSet<Cell> reached = [start];
        for (int i = 0; i < routes.Count && routes[i].Count < steps; i++)
        {
            Cell end = routes[i].LastOrDefault(start);
            foreach ((int x, int y) in Steps)
            {
                var next = new Cell(end.X + x, end.Y + y);
                if (IsFree(next) && reached.Add(next))
                {
                    routes.Add([.. routes[i], next]);
                }
            }
        }

        return routes;
    }
}
