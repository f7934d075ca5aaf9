using System.Collections;
using System.Runtime.CompilerServices;

namespace Stagecraft;

/// <summary>
/// Everything that is drawn, in its order. The list is kept from frame to frame, since little changes between two and sorting it again is quick.
/// </summary>
internal sealed class SortedSights : IEnumerable<ISorted>
{
    private readonly List<ISorted> list = [];

    /// <summary>What was removed since the last <see cref="Sweep"/>. It is still in the list.</summary>
    private readonly HashSet<ISorted> gone = [];

    /// <summary>For each entry of the list its layer and order in one number.</summary>
    private long[] keys = [];

    /// <summary>The number of sights. Like the indexer, it is only right between <see cref="Sort"/> and the next change.</summary>
    public int Count => list.Count;

    public ISorted this[int i] => list[i];

    public void Add(ISorted sight)
    {
        // One that was removed since the list was last read is still in it, and keeps its place there.
        if (!gone.Remove(sight))
        {
            list.Add(sight);
        }
    }

    /// <param name="sight">One that was added.</param>
    public void Remove(ISorted sight) => gone.Add(sight);

    /// <summary>An insertion sort by layer and order; equals stay as they came. Its loops are long, so it is compiled well from the start.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Sort()
    {
        Sweep();
        if (keys.Length < list.Count)
        {
            keys = new long[Math.Max(list.Count, keys.Length * 2)];
        }

        for (int i = 0; i < list.Count; i++)
        {
            ISorted sight = list[i];
            keys[i] = ((long)sight.Layer << 32) + sight.Order;
        }

        for (int i = 1; i < list.Count; i++)
        {
            long key = keys[i];
            if (keys[i - 1] <= key)
            {
                continue;
            }

            ISorted sight = list[i];
            int to = FirstAbove(key, i);
            Array.Copy(keys, to, keys, to + 1, i - to);
            keys[to] = key;
            list.RemoveAt(i);
            list.Insert(to, sight);
        }
    }

    public IEnumerator<ISorted> GetEnumerator()
    {
        Sweep();
        return list.GetEnumerator();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>
    /// Takes what was removed out of the list, all at once. That happens whenever somebody reads it. While the window is minimised nobody may read it for hours,
    /// so the stage does this now and then.
    /// </summary>
    public void Sweep()
    {
        if (gone.Count > 0)
        {
            list.RemoveAll(gone.Contains);
            gone.Clear();
        }
    }

    /// <summary>The first place before the end whose key is higher, or the end.</summary>
    private int FirstAbove(long key, int end)
    {
        int low = 0;
        while (low < end)
        {
            int middle = (low + end) / 2;
            if (keys[middle] <= key)
            {
                low = middle + 1;
            }
            else
            {
                end = middle;
            }
        }

        return low;
    }
}
