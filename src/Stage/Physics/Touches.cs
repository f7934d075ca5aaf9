namespace Stagecraft;

/// <summary>
/// Finds which colliders overlap, and tells when that begins, goes on and ends. They are kept sorted by their left edge from step to step,
/// so that only neighbours are compared.
/// </summary>
internal sealed class Touches
{
    private readonly List<Entry> entries = [];

    /// <summary>The pairs whose touch has been told, and the step in which each was last found to overlap.</summary>
    private readonly Dictionary<(Collider A, Collider B), int> pairs = [];

    // What the present step has found. The lists are kept, so that no step has to make new ones.
    private readonly List<(Collider A, Collider B)> begun = [];
    private readonly List<(Collider A, Collider B)> lasting = [];
    private readonly List<(Collider A, Collider B)> ended = [];
    private int step;

    /// <summary>The width of the widest collider. One whose left edge lies farther than this to the left of a place can't reach it.</summary>
    private float widest;

    public void Add(Collider collider) => entries.Add(new Entry(collider));

    public void Remove(Collider collider)
    {
        entries.RemoveAll(entry => entry.Collider == collider);

        // Its touches end now and not in the next step, by when it may be destroyed.
        foreach ((Collider a, Collider b) in pairs.Keys.Where(pair => pair.A == collider || pair.B == collider).ToArray())
        {
            End(a, b);
        }
    }

    public void Update()
    {
        step++;
        Sort();
        foreach (Entry listener in entries)
        {
            if (listener.Collider.Listens)
            {
                Look(listener);
            }
        }

        foreach (((Collider, Collider) pair, int seen) in pairs)
        {
            if (seen != step)
            {
                ended.Add(pair);
            }
        }

        Report();
    }

    /// <summary>Finds what a listener overlaps. Most colliders don't listen, and aren't compared with each other.</summary>
    private void Look(Entry listener)
    {
        for (int i = FirstFrom(listener.Left - widest); i < entries.Count && entries[i].Left <= listener.Right; i++)
        {
            Entry other = entries[i];
            if (other.Right < listener.Left || other.Bottom > listener.Top || listener.Bottom > other.Top)
            {
                continue;
            }

            // Of two that listen, the older one notes the touch for both.
            bool isNotedHere = !other.Collider.Listens || listener.Collider.Number < other.Collider.Number;
            if (isNotedHere && other.Collider.Node != listener.Collider.Node && other.Shape.Overlaps(listener.Shape))
            {
                Note(listener.Collider, other.Collider);
            }
        }
    }

    /// <summary>The place of the first entry whose left edge isn't farther to the left than that.</summary>
    private int FirstFrom(float left)
    {
        int low = 0;
        int high = entries.Count;
        while (low < high)
        {
            int middle = (low + high) / 2;
            if (entries[middle].Left < left)
            {
                low = middle + 1;
            }
            else
            {
                high = middle;
            }
        }

        return low;
    }

    private void Note(Collider a, Collider b)
    {
        // The order of a pair must not depend on who stands farther left.
        (Collider, Collider) pair = a.Number < b.Number ? (a, b) : (b, a);
        if (pairs.ContainsKey(pair))
        {
            pairs[pair] = step;
            lasting.Add(pair);
        }
        else
        {
            begun.Add(pair);
        }
    }

    private void Report()
    {
        foreach ((Collider a, Collider b) in ended)
        {
            End(a, b);
        }

        foreach ((Collider a, Collider b) in begun)
        {
            // Somebody who was told before may have removed one of them.
            if (a.IsEnabled && b.IsEnabled)
            {
                pairs[(a, b)] = step;
                TellWhileTouching(a, b, static (component, other) => component.OnTouchEnter(other));
            }
        }

        foreach ((Collider a, Collider b) in lasting)
        {
            TellWhileTouching(a, b, static (component, other) => component.OnTouchStay(other));
        }

        ended.Clear();
        begun.Clear();
        lasting.Clear();
    }

    /// <summary>Tells both, unless one of them has been removed in the meantime. The end of their touch has been told by then.</summary>
    private void TellWhileTouching(Collider a, Collider b, Action<Component, Collider> what)
    {
        if (pairs.ContainsKey((a, b)))
        {
            TellOne(a, b, what);
        }

        // Often only one of them listens. To ask that here saves a look at the pairs.
        if (b.Listens && pairs.ContainsKey((a, b)))
        {
            TellOne(b, a, what);
        }
    }

    /// <summary>Ends a touch and tells both, unless a listener who was told before has ended it by removing one of them.</summary>
    private void End(Collider a, Collider b)
    {
        if (pairs.Remove((a, b)))
        {
            TellOne(a, b, static (component, other) => component.OnTouchExit(other));
            TellOne(b, a, static (component, other) => component.OnTouchExit(other));
        }
    }

    private static void TellOne(Collider told, Collider other, Action<Component, Collider> what)
    {
        if (!told.Listens || told.IsDestroyed)
        {
            return;
        }

        for (int i = 0; i < told.Node.Components.Count; i++)
        {
            Component component = told.Node.Components[i];
            if (component.Moments.Touches && component.IsEnabled)
            {
                try
                {
                    what(component, other);
                }
                catch (Exception fault)
                {
                    Guard.Report(component, fault);
                }
            }
        }
    }

    /// <summary>Reads where the colliders stand now, and puts them in order again.</summary>
    private void Sort()
    {
        widest = 0;
        for (int i = 0; i < entries.Count; i++)
        {
            Entry entry = entries[i];
            entry.Read();
            widest = Math.Max(widest, entry.Right - entry.Left);

            // Little has moved since the last step, so nearly every entry stays where it is.
            int to = i;
            while (to > 0 && entries[to - 1].Left > entry.Left)
            {
                entries[to] = entries[to - 1];
                to--;
            }

            entries[to] = entry;
        }
    }

    private sealed class Entry(Collider collider)
    {
        public Shape Shape;
        public float Left;
        public float Right;
        public float Bottom;
        public float Top;

        public Collider Collider => collider;

        public void Read()
        {
            Shape = collider.Shape;
            System.Numerics.Vector2 half = Shape.Half + new System.Numerics.Vector2(Shape.Rim);
            Left = Shape.Centre.X - half.X;
            Right = Shape.Centre.X + half.X;
            Bottom = Shape.Centre.Y - half.Y;
            Top = Shape.Centre.Y + half.Y;
        }
    }
}
