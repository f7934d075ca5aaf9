namespace Hollin.TovRPG.DevScenes;

/// <summary>A grid of cells, some of them blocked, that finds shortest paths with A*. A step goes to one of the four neighbours.</summary>
public sealed class PathGrid(int width, int height)
{
    private static readonly (int X, int Y)[] Steps = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    public HashSet<(int X, int Y)> Blocked { get; } = [];

    /// <summary>All cells from the start to the goal, both included; none when there is no way.</summary>
    public List<(int X, int Y)> FindPath((int X, int Y) start, (int X, int Y) goal)
    {
        Dictionary<(int X, int Y), (int Cost, (int X, int Y) From)> best = new() { [start] = (0, start) };
        PriorityQueue<(int X, int Y), int> open = new([(start, 0)]);
        while (open.TryDequeue(out (int X, int Y) cell, out _) && cell != goal)
        {
            int cost = best[cell].Cost + 1;
            foreach ((int X, int Y) next in Steps.Select(step => (cell.X + step.X, cell.Y + step.Y)).Where(IsWalkable))
            {
                if (!best.TryGetValue(next, out (int Cost, (int, int)) known) || cost < known.Cost)
                {
                    best[next] = (cost, cell);
                    open.Enqueue(next, cost + Math.Abs(goal.X - next.X) + Math.Abs(goal.Y - next.Y));
                }
            }
        }

        List<(int X, int Y)> path = best.ContainsKey(goal) ? [goal] : [];
        while (path.Count > 0 && path[0] != start)
        {
            path.Insert(0, best[path[0]].From);
        }

        return path;
    }

    private bool IsWalkable((int X, int Y) cell)
    {
        bool isOnGrid = cell.X >= 0 && cell.X < width && cell.Y >= 0 && cell.Y < height;
        return isOnGrid && !Blocked.Contains(cell);
    }
}
