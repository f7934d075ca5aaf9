using System.Text.RegularExpressions;
using ContentBuilder.Building;
using Xunit;

namespace Tests;

public sealed partial class DocumentTests
{
    /// <summary>Files move, and the documents should follow. Only the picnic, their example, isn't there.</summary>
    [Fact]
    public void The_documents_name_files_of_code_that_exist()
    {
        string root = Folders.FindRoot(AppContext.BaseDirectory);
        string[] code = [.. from folder in new[] { "src", "tests", "bench" }
                            from path in Directory.EnumerateFiles(Path.Combine(root, folder), "*.cs", SearchOption.AllDirectories)
                            select path.Replace('\\', '/')];
        string[] named = [.. from document in Directory.EnumerateFiles(Path.Combine(root, "docs"), "*.md", SearchOption.AllDirectories).Append(Path.Combine(root, "README.md"))
                             from Match match in CodeFile().Matches(File.ReadAllText(document))
                             select match.Groups[1].Value];

        string[] missing = [.. named.Where(file => !file.Contains("Picnic", StringComparison.Ordinal) && !code.Any(path => path.EndsWith($"/{file}", StringComparison.Ordinal)))];

        Assert.NotEmpty(named);
        Assert.Empty(missing);
    }

    [GeneratedRegex(@"`([\w./]+\.cs)`")]
    private static partial Regex CodeFile();
}
