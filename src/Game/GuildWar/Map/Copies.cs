using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>Lets lists of ships, marks and labels grow as the war needs them. The template has the first of each.</summary>
internal static class Copies
{
    /// <summary>Gets the entry at an index. If the list is too short, it grows by copies of its first entry.</summary>
    public static T GetOrAdd<T>(this List<T> list, int index)
        where T : Component
    {
        while (list.Count <= index)
        {
            list.Add(list[0].Stage.Copy(list[0].Node, list[0].Node.Parent).Get<T>()!);
        }

        return list[index];
    }

    /// <summary>Shows one entry for each item, and hides the rest.</summary>
    public static void ShowEach<T, TItem>(this List<T> list, IEnumerable<TItem> items, Action<T, TItem> fill)
        where T : Component
    {
        int count = 0;
        foreach (TItem item in items)
        {
            T entry = list.GetOrAdd(count++);
            entry.Node.SetActive(true);
            fill(entry, item);
        }

        for (; count < list.Count; count++)
        {
            list[count].Node.SetActive(false);
        }
    }
}
