using ContentBuilder.Building;
using ContentBuilder.Tables;
using ContentBuilder.Texts;

namespace Tests.Data;

/// <summary>The game's own tables and texts, built once for all tests into packages of their own.</summary>
internal static class BuiltTables
{
    private static readonly Lazy<(PackageFolder Folder, Output Output)> Built = new(static () =>
    {
        Output output = Build(Folders.FindRoot());
        var folder = new PackageFolder();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Dispose();
        foreach ((string package, string entry, byte[] data, _) in output.Entries)
        {
            folder.Add(package, entry, data);
        }

        return (folder, output);
    });

    public static string Folder => Built.Value.Folder.Path;

    public static IReadOnlyList<string> Problems => Built.Value.Output.Problems;

    /// <summary>Makes the tables and texts of a project, and gathers the problems.</summary>
    public static Output Build(string root)
    {
        var output = new Output();
        new TablesStep().Make(root, output);
        new TextsStep().Make(root, output);
        return output;
    }
}
