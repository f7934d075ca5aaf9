namespace Stagecraft;

/// <summary>Runs a component's code so that a fault is logged with its object's path and ends that call alone.</summary>
internal static class Guard
{
    public static void Call(Component component, Action<Component> moment)
    {
        try
        {
            moment(component);
        }
        catch (Exception fault)
        {
            Report(component, fault);
        }
    }

    public static void Report(Component component, Exception fault) =>
        Log.Exception($"{component.GetType().Name} on {component.Node?.Path}: {fault.Message}", fault);
}
