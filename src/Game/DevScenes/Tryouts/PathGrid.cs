using Cell = (int X, int Y);

namespace Hollin.TovRPG.DevScenes;

/// <summary>A grid of cells, some of them blocked, that finds shortest paths with A*. A step goes to one of the four neighbours.</summary>
public sealed class PathGrid(int width, int height)
{
    private static readonly Cell[] Steps = [(1, 0), (0, 1), (-1, 0), (0, -1)];

    public HashSet<Cell> Blocked { get; } = [];

    /// <summary>All cells from the start to the goal, both included; none when there is no way.</summary>
    public List<Cell> FindPath(Cell start, Cell goal)
    {
        // For each cell that was reached, the fewest steps to it, and the cell from which they lead there.
        Dictionary<Cell, int> steps = new() { [start] = 0 };
        Dictionary<Cell, Cell> cameFrom = [];
        PriorityQueue<Cell, int> open = new([(start, 0)]);
        while (open.TryDequeue(out Cell cell, out _) && cell != goal)
        {
            int count = steps[cell] + 1;
            foreach (Cell next in Steps.Select(step => (cell.X + step.X, cell.Y + step.Y)).Where(IsWalkable))
            {
                if (!steps.TryGetValue(next, out int known) || count < known)
                {
                    steps[next] = count;
                    cameFrom[next] = cell;
                    int leftAtLeast = Math.Abs(goal.X - next.X) + Math.Abs(goal.Y - next.Y);
                    open.Enqueue(next, count + leftAtLeast);
                }
            }
        }

        List<Cell> path = steps.ContainsKey(goal) ? [goal] : [];
        while (path.Count > 0 && path[0] != start)
        {
            path.Insert(0, cameFrom[path[0]]);
        }

        return path;
    }

    private bool IsWalkable(Cell cell)
    {
        bool isOnGrid = cell.X >= 0 && cell.X < width && cell.Y >= 0 && cell.Y < height;
        return isOnGrid && !Blocked.Contains(cell);
    }
}
