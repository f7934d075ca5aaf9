namespace ContentBuilder.Building;

internal static class Steps
{
    /// <summary>All steps of this program: one of each class.</summary>
    public static IReadOnlyList<IStep> All() => [.. typeof(IStep).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(IStep)))
        .Select(static type => (IStep)Activator.CreateInstance(type)!)];
}
