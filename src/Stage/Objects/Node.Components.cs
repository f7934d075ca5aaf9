namespace Stagecraft;

// The components that the node carries.
public sealed partial class Node
{
    private readonly List<Component> components = [];

    public IReadOnlyList<Component> Components => components;

    public T Add<T>()
        where T : Component, new() => Add(new T());

    /// <summary>Adds a component that was made elsewhere. On an active node of a stage it wakes before this returns.</summary>
    public T Add<T>(T component)
        where T : Component
    {
        components.Add(component);
        component.Attach(this);
        if (Stage != null && IsActive)
        {
            component.Wake();
        }

        return component;
    }

    /// <summary>Only takes a component off the node. The component ends itself, in <see cref="Component.Destroy"/>.</summary>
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

    /// <summary>Calls a public method of that name on every component that has one, with at most one argument. Returns whether any has.</summary>
    public bool Send(string method, object? argument) => Messages.Send(this, method, argument);
}
