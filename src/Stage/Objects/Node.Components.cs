namespace Stagecraft;

// What the node carries, and how to find it.
public sealed partial class Node
{
    private readonly List<Component> components = [];

    public IReadOnlyList<Component> Components => components;

    public T Add<T>()
        where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        components.Add(component);
        component.Attach(this);
        if (Stage != null && IsActive)
        {
            component.Wake();
        }

        return component;
    }

    internal void Detach(Component component) => components.Remove(component);

    public T? Get<T>()
        where T : class
    {
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i] is T found && !components[i].IsDestroyed)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>The component on this node or the nearest parent.</summary>
    public T? GetAbove<T>()
        where T : class
    {
        for (Node? node = this; node != null; node = node.parent)
        {
            if (node.Get<T>() is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>The first component on this node or below, parents before children.</summary>
    public T? GetBelow<T>(bool inactiveToo = false)
        where T : class
    {
        if (!inactiveToo && !ActiveSelf)
        {
            return null;
        }

        if (Get<T>() is { } own)
        {
            return own;
        }

        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].GetBelow<T>(inactiveToo) is { } found)
            {
                return found;
            }
        }

        return null;
    }

    /// <summary>All components on this node and below, in the order of the tree.</summary>
    public List<T> GetAllBelow<T>(bool inactiveToo = false)
        where T : class
    {
        var found = new List<T>();
        CollectBelow(found, inactiveToo);
        return found;
    }

    private void CollectBelow<T>(List<T> found, bool inactiveToo)
        where T : class
    {
        if (!inactiveToo && !ActiveSelf)
        {
            return;
        }

        foreach (Component component in components)
        {
            if (component is T match && !component.IsDestroyed)
            {
                found.Add(match);
            }
        }

        foreach (Node child in children)
        {
            child.CollectBelow(found, inactiveToo);
        }
    }

    /// <summary>Calls a public method of that name on every component that has one, with at most one argument.</summary>
    public bool Send(string method, object? argument = null) => Messages.Send(this, method, argument);
}
