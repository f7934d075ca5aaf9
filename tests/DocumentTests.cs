using System.Text.RegularExpressions;
using ContentBuilder.Building;
using Xunit;

namespace Tests;

public sealed partial class DocumentTests
{
    /// <summary>Finds names in the documents that are out of date. Only the picnic needn't exist, since it is the documents' example.</summary>
    [Fact]
    public void The_documents_name_files_of_code_that_exist()
    {
        string root = Folders.FindRoot();
        string[] documents =
        [
            .. Directory.EnumerateFiles(Path.Combine(root, "docs"), "*.md", SearchOption.AllDirectories),
            Path.Combine(root, "README.md"),
        ];
        string[] code = [.. from folder in new[] { "src", "tests", "bench" }
                            from path in Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories)
                            select path.Replace('\\', '/')];
        string[] named = [.. from document in documents
                             from Match match in CodeFile().Matches(File.ReadAllText(document))
                             select match.Groups[1].Value];

        Assert.NotEmpty(named);
        Assert.DoesNotContain(named, file => !file.Contains("Picnic", StringComparison.Ordinal) && !Exists(file));

        bool Exists(string file) => code.Any(path => path.EndsWith($"/{file}", StringComparison.Ordinal));
    }

    [GeneratedRegex(@"`([\w./]+\.cs)`")]
    private static partial Regex CodeFile();
}
