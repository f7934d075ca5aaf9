namespace Hollin.TovRPG.Server;

/// <summary>
/// Knows which cells are free at this moment. A resident's ship holds its whole route while it moves, so that no two of them meet. A player's ship holds only
/// its new cell, and may pass others on the way there.
/// </summary>
internal sealed class Sea(War war, Call call)
{
    private const int Cells = Cell.Size * Cell.Size;

    /// <summary>
    /// A ship has enough room if every other ship is at least two diagonal steps away. The second number is that distance as a
    /// <see cref="SquaredDistance"/>.
    /// </summary>
    private const int RoomInCells = 2, EnoughRoom = 2 * RoomInCells * RoomInCells;

    private static readonly (int X, int Y)[] Steps = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    private readonly bool[] held = HeldCells(war);

    private readonly GuildWarMapData chart = Chart(call);

    public static GuildWarMapData Chart(Call call) => call.Table<GuildWarMapData>("mapdata", "GuildWarMap");

    /// <summary>The square of the distance between two cells.</summary>
    public static int SquaredDistance(Cell one, Cell other) => ((one.X - other.X) * (one.X - other.X)) + ((one.Y - other.Y) * (one.Y - other.Y));

    public bool IsFree(Cell cell) => cell.IsOnMap && !chart.IsLand(cell.X, cell.Y) && !held[IndexOf(cell)];

    /// <summary>The free cell nearest to a place.</summary>
    public Cell FreeNear(Cell place) =>
        Enumerable.Range(0, Cells).Select(static i => new Cell(i % Cell.Size, i / Cell.Size)).Where(IsFree).MinBy(cell => SquaredDistance(cell, place));

    /// <summary>The route that comes as near to a goal as possible within some steps. It is empty if none comes nearer than the start.</summary>
    public List<Cell> Route(Cell start, Cell goal, int steps) => BestRoute(start, steps, cell => SquaredDistance(cell, goal));

    /// <summary>
    /// The route to a cell with more room, if possible towards the middle of the sea. It is empty if the ship has enough room or finds no more.
    /// </summary>
    public List<Cell> RouteToOpenWater(Ship ship, int steps)
    {
        List<Ship> near = [.. war.Ships().Where(other => other != ship && other.Goal.DistanceTo(ship.cell) <= steps + RoomInCells)];
        int Crowding(Cell cell)
        {
            int room = EnoughRoom;
            foreach (Ship other in near)
            {
                room = Math.Min(room, SquaredDistance(cell, other.Goal));
            }

            return EnoughRoom - room;
        }

        // The distance to the middle only decides between cells that are equally crowded, since it is always smaller than the number of cells.
        return Crowding(ship.cell) == 0 ? [] : BestRoute(ship.cell, steps, cell => (Crowding(cell) * Cells) + SquaredDistance(cell, Cell.Middle));
    }

    private static int IndexOf(Cell cell) => (cell.Y * Cell.Size) + cell.X;

    private static bool[] HeldCells(War war)
    {
        var held = new bool[Cells];
        foreach (Ship ship in war.Ships())
        {
            held[IndexOf(ship.cell)] = true;
            foreach (Cell cell in ship.route)
            {
                held[IndexOf(cell)] = true;
            }
        }

        return held;
    }

    /// <summary>
    /// The shortest route to the cell with the least cost within some steps, over free cells and never diagonally. A day of a war needs thousands of
    /// routes, so the search makes a list only of the one that it chooses.
    /// </summary>
    private List<Cell> BestRoute(Cell start, int steps, Func<Cell, int> cost)
    {
        List<Waypoint> open = [new(start, From: null, Steps: 0)];
        var reached = new bool[Cells];
        Waypoint best = open[0];
        int least = cost(start);
        for (int i = 0; i < open.Count && open[i].Steps < steps; i++)
        {
            Waypoint from = open[i];
            foreach ((int x, int y) in Steps)
            {
                var next = new Cell(from.Cell.X + x, from.Cell.Y + y);
                if (IsFree(next) && !reached[IndexOf(next)])
                {
                    reached[IndexOf(next)] = true;
                    open.Add(new Waypoint(next, from, from.Steps + 1));
                    int costThere = cost(next);
                    if (costThere < least)
                    {
                        best = open[^1];
                        least = costThere;
                    }
                }
            }
        }

        List<Cell> route = [];
        for (; best.From != null; best = best.From)
        {
            route.Insert(0, best.Cell);
        }

        return route;
    }

    private sealed record Waypoint(Cell Cell, Waypoint? From, int Steps);
}
