/*
 * Searches the Markdown files under docs and the README with two patterns, and checks on disk that
 * the code files they name and the local paths they link to exist.
 */
using System.Text.RegularExpressions;
using ContentBuilder.Building;
using Xunit;

namespace Tests;

public sealed partial class DocumentTests
{
    private static readonly string Root = Folders.FindRoot();

    /// <summary>
    /// Static fields are set in the order of the text, so Root has to stay above this one.
    /// </summary>
    private static readonly string[] Documents =
    [
        .. Directory.EnumerateFiles(Path.Combine(Root, "docs"), "*.md", SearchOption.AllDirectories),
        Path.Combine(Root, "README.md"),
    ];

    /// <summary>Only the picnic needn't exist, since it is the documents' example.</summary>
    [Fact]
    public void The_documents_name_files_of_code_that_exist()
    {
        // Exists compares with forward slashes, which Windows doesn't return.
        string[] code = [.. from folder in new[] { "src", "tests", "bench" }
                            from path in Directory.EnumerateFiles(Path.Combine(Root, folder), "*.cs", SearchOption.AllDirectories)
                            select path.Replace('\\', '/')];
        string[] named = [.. from document in Documents
                             from Match match in CodeFile().Matches(File.ReadAllText(document))
                             select match.Groups[1].Value];

        // DoesNotContain passes on an empty array, so a pattern that no longer matches would go
        // unnoticed without this.
        Assert.NotEmpty(named);
        Assert.DoesNotContain(named, file => !file.Contains("Picnic", StringComparison.Ordinal) && !Exists(file));

        // The slash in front makes whole names match: "Data/TableFolder.cs" is found under tests,
        // but "Folder.cs" isn't.
        bool Exists(string file) => code.Any(path => path.EndsWith($"/{file}", StringComparison.Ordinal));
    }

    [Fact]
    public void The_links_between_the_documents_and_to_the_code_lead_somewhere()
    {
        // A link counts from the folder of its own document. The pattern passes over links that
        // begin with a scheme.
        string[] goals = [.. from document in Documents
                             from Match match in LocalLink().Matches(File.ReadAllText(document))
                             select Path.Combine(Path.GetDirectoryName(document)!, match.Groups[1].Value)];

        Assert.NotEmpty(goals);
        Assert.DoesNotContain(goals, static goal => !Path.Exists(goal));
    }

    /// <summary>The path in a link, without the heading to which it may lead.</summary>
    [GeneratedRegex(@"\]\((?!\w+:)([^)#]+)")]
    private static partial Regex LocalLink();

    [GeneratedRegex(@"`([\w./]+\.cs)`")]
    private static partial Regex CodeFile();
}
