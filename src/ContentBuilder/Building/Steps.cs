namespace ContentBuilder.Building;

/// <summary>Finds the steps of the build and what their code is made of.</summary>
internal static class Steps
{
    /// <summary>Sources that all steps use.</summary>
    private static readonly string[] Shared = ["Building", "Drawing"];

    /// <summary>One of each class of this program.</summary>
    public static IReadOnlyList<IStep> All() => [.. typeof(IStep).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(IStep)))
        .Select(static type => (IStep)Activator.CreateInstance(type)!)];

    /// <summary>A step's own sources: those in the folder of its namespace, and the shared ones.</summary>
    public static IEnumerable<string> Sources(IStep step)
    {
        string own = step.GetType().Namespace!.Split('.')[^1];
        return Shared.Append(own).Distinct().Select(static folder => $"src/ContentBuilder/{folder}");
    }
}
