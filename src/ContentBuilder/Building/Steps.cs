using System.Text.RegularExpressions;

namespace ContentBuilder.Building;

/// <summary>Finds the steps of the build, and the source files that each of them depends on.</summary>
internal static partial class Steps
{
    private const string Code = "src/ContentBuilder";

    /// <summary>One of each class of this program.</summary>
    public static IReadOnlyList<IStep> All() => [.. typeof(IStep).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(IStep)))
        .Select(static type => (IStep)Activator.CreateInstance(type)!)];

    /// <summary>
    /// The sources on which a step's work depends: the folder of its namespace and all folders that are used from there. Of the game these are its tables,
    /// and of the engine its synthesizer.
    /// </summary>
    public static IEnumerable<string> Sources(IStep step, string root)
    {
        var folders = new SortedSet<string>(StringComparer.Ordinal);

        // The folders whose sources are still to be read, as seen from this program's folder.
        var open = new Stack<string>([step.GetType().Namespace!.Split('.')[1], "Building"]);
        while (open.TryPop(out string? folder))
        {
            string path = Path.Combine(root, Code, folder);
            if (!folders.Add(folder) || !Directory.Exists(path))
            {
                continue;
            }

            foreach (string file in Directory.EnumerateFiles(path, "*.cs", SearchOption.AllDirectories))
            {
                foreach (Match use in Use().Matches(File.ReadAllText(file)))
                {
                    open.Push(use.Groups["used"].Value switch
                    {
                        "Hollin.TovRPG" => "../Game/Data",
                        "Stagecraft.Synth" => "../Stage/Sound/Synth",
                        _ => use.Groups["folder"].Value,
                    });
                }
            }
        }

        return folders.Select(static folder => $"{Code}/{folder}");
    }

    /// <summary>A line of a source that uses another folder of this program, the game or the synthesizer.</summary>
    [GeneratedRegex(@"^using (static )?(?<used>ContentBuilder\.(?<folder>\w+)|Hollin\.TovRPG|Stagecraft\.Synth)", RegexOptions.Multiline)]
    private static partial Regex Use();
}
