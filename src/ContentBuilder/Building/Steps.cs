using System.Text.RegularExpressions;

namespace ContentBuilder.Building;

/// <summary>Finds the steps of the build, and the source files that each of them depends on.</summary>
internal static partial class Steps
{
    private const string Code = "src/ContentBuilder";

    /// <summary>
    /// The sources of the game and the engine whose numbers and names steps write into packages, by the namespace in which they stand. The others change often
    /// and matter to no step.
    /// </summary>
    private static readonly Dictionary<string, string[]> SourcesOutside = new()
    {
        ["Hollin.TovRPG"] =
        [
            "../Game/Data", "../Game/Battle/Units/Records", "../Game/Battle/Units/Field/Tov_MapUnitPoint.cs", "../Game/Battle/Skills/SkillKinds.cs",
            "../Game/Battle/Skills/Active/SkillCue.cs", "../Game/Tutorial/Tov_StoryDialog.cs",
        ],
        ["Stagecraft"] = ["../Stage/Drawing/Sprite.cs", "../Stage/Sound/PackedSound.cs"],
    };

    /// <summary>All steps of this program: one of each class.</summary>
    public static IReadOnlyList<IStep> All() => [.. typeof(IStep).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && type.IsAssignableTo(typeof(IStep)))
        .Select(static type => (IStep)Activator.CreateInstance(type)!)];

    /// <summary>
    /// The sources on which a step's work depends: the folder of its namespace, and all that is used from there. They are files and folders under the root.
    /// </summary>
    public static IEnumerable<string> Sources(IStep step, string root)
    {
        var sources = new SortedSet<string>(StringComparer.Ordinal);

        // "ContentBuilder.Maps" lies in the folder "Maps". "Building" cuts the pictures of all steps and keeps their output.
        string ownFolder = step.GetType().Namespace!.Split('.')[1];

        // The folders and files that are still to be looked at, as seen from this program's folder.
        var open = new Stack<string>([ownFolder, "Building"]);
        while (open.TryPop(out string? source))
        {
            string path = Path.Combine(root, Code, source);
            if (!sources.Add(source) || !Directory.Exists(path))
            {
                continue;
            }

            foreach (string file in Directory.EnumerateFiles(path, "*.cs", SearchOption.AllDirectories))
            {
                foreach (Match use in Use().Matches(File.ReadAllText(file)))
                {
                    // The dictionary has all namespaces from outside this program. Each of its own is a folder.
                    string[] used = SourcesOutside.GetValueOrDefault(use.Groups["namespace"].Value) ?? [use.Groups["folder"].Value];
                    Array.ForEach(used, open.Push);
                }
            }
        }

        return sources.Select(static source => $"{Code}/{source}");
    }

    /// <summary>A line of a source that uses another folder of this program, the game or the engine.</summary>
    [GeneratedRegex(
        @"^using (static |\w+ = )?(?<namespace>ContentBuilder\.(?<folder>\w+)|Hollin\.TovRPG|Stagecraft)",
        RegexOptions.Multiline)]
    private static partial Regex Use();
}
