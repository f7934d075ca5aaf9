namespace Stagecraft;

/// <summary>An area that is filled from the top: each rectangle goes where it comes to lie highest.</summary>
internal sealed class Skyline(int width, int height)
{
    /// <summary>Stretches of the outline below what is filled, from the left. Y counts downwards.</summary>
    private readonly List<(int X, int Y, int Width)> steps = [(0, 0, width)];

    public void Clear()
    {
        steps.Clear();
        steps.Add((0, 0, width));
    }

    /// <summary>The upper left corner for a rectangle, or null when there is no room for it.</summary>
    public (int X, int Y)? Add(int itemWidth, int itemHeight)
    {
        (int Step, int Y) best = (-1, int.MaxValue);
        for (int i = 0; i < steps.Count && steps[i].X + itemWidth <= width; i++)
        {
            int y = Top(i, itemWidth);
            if (y + itemHeight <= height && y < best.Y)
            {
                best = (i, y);
            }
        }

        if (best.Step < 0)
        {
            return null;
        }

        int x = steps[best.Step].X;
        Cover(best.Step, x, best.Y + itemHeight, itemWidth);
        return (x, best.Y);
    }

    /// <summary>The upper edge of a rectangle that begins at a step: the lowest point of the outline above it.</summary>
    private int Top(int first, int itemWidth)
    {
        int lowest = 0;
        for (int i = first, left = itemWidth; left > 0; i++)
        {
            lowest = Math.Max(lowest, steps[i].Y);
            left -= steps[i].Width;
        }

        return lowest;
    }

    /// <summary>Brings the outline down to a height over the width of a new rectangle, which begins at a step.</summary>
    private void Cover(int step, int x, int y, int itemWidth)
    {
        int end = x + itemWidth;
        steps.Insert(step, (x, y, itemWidth));

        // Steps that lie wholly above the rectangle go. One that reaches beyond it begins at its end.
        int next = step + 1;
        while (next < steps.Count && steps[next].X + steps[next].Width <= end)
        {
            steps.RemoveAt(next);
        }

        if (next < steps.Count && steps[next].X < end)
        {
            steps[next] = (end, steps[next].Y, steps[next].X + steps[next].Width - end);
        }
    }
}
