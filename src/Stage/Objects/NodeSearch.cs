namespace Stagecraft;

/// <summary>Finds nodes and components in a tree. The loops use indexes, because an enumerator would be allocated for every node.</summary>
public static class NodeSearch
{
    /// <summary>The component on this node or the nearest parent.</summary>
    public static T? GetAbove<T>(this Node start)
        where T : class
    {
        for (Node? node = start; node != null; node = node.Parent)
        {
            if (node.Get<T>() is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>The first component on this node or below, parents before children.</summary>
    public static T? GetBelow<T>(this Node node, bool inactiveToo = false)
        where T : class
    {
        if (!inactiveToo && !node.ActiveSelf)
        {
            return null;
        }

        T? found = node.Get<T>();
        for (int i = 0; found == null && i < node.Children.Count; i++)
        {
            found = node.Children[i].GetBelow<T>(inactiveToo);
        }

        return found;
    }

    /// <summary>All components on this node and below, in the order of the tree.</summary>
    public static List<T> GetAllBelow<T>(this Node node, bool inactiveToo = false)
        where T : class
    {
        var found = new List<T>();
        Collect(node, found, inactiveToo);
        return found;
    }

    /// <summary>The node at a path such as "unit/body", inactive ones included.</summary>
    public static Node? Find(this Node start, string path)
    {
        Node? node = start;
        foreach (string name in path.Split('/'))
        {
            node = node == null ? null : Child(node, name);
        }

        return node;
    }

    /// <summary>The node of that name anywhere below, inactive ones included. Of several, a child comes before its siblings' children.</summary>
    public static Node? FindBelow(this Node node, string name)
    {
        Node? found = Child(node, name);
        for (int i = 0; found == null && i < node.Children.Count; i++)
        {
            found = node.Children[i].FindBelow(name);
        }

        return found;
    }

    private static Node? Child(Node node, string name)
    {
        for (int i = 0; i < node.Children.Count; i++)
        {
            if (node.Children[i].Name == name)
            {
                return node.Children[i];
            }
        }

        return null;
    }

    private static void Collect<T>(Node node, List<T> found, bool inactiveToo)
        where T : class
    {
        if (!inactiveToo && !node.ActiveSelf)
        {
            return;
        }

        for (int i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is T match && !node.Components[i].IsDestroyed)
            {
                found.Add(match);
            }
        }

        for (int i = 0; i < node.Children.Count; i++)
        {
            Collect(node.Children[i], found, inactiveToo);
        }
    }
}
