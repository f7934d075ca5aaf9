using System.ComponentModel;
using System.Diagnostics;
using System.Text.Json.Nodes;

namespace ContentBuilder.Drawing;

/// <summary>The typefaces that npm brings; package.json names their versions.</summary>
public static class Typefaces
{
    private const string Advice = "The typefaces come with npm: install Node.js, which brings it, and build again.";
    private const string Pretendard = "node_modules/pretendard/dist/public/static/alternative";

    /// <summary>
    /// The files of the typefaces, by the names that text styles give them. "spare" has the signs that the others lack. Paths begin at the repository's root.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, string> Files = new Dictionary<string, string>
    {
        ["title"] = "node_modules/@expo-google-fonts/jua/400Regular/Jua_400Regular.ttf",
        ["strong"] = $"{Pretendard}/Pretendard-ExtraBold.ttf",
        ["body"] = $"{Pretendard}/Pretendard-SemiBold.ttf",
        ["spare"] = $"{Pretendard}/Pretendard-Bold.ttf",
    };

    /// <summary>Licences that go wherever the typefaces go.</summary>
    public static readonly IReadOnlyDictionary<string, string> Licences = new Dictionary<string, string>
    {
        ["licence-jua"] = "node_modules/@expo-google-fonts/jua/LICENSE_FONT",
        ["licence-pretendard"] = "node_modules/pretendard/dist/LICENSE.txt",
    };

    /// <summary>Lets npm fetch all that package.json names when a package is missing or has another version. Gives what has gone wrong, or null.</summary>
    public static string? Install(string root)
    {
        string wanted = Path.Combine(root, "package.json");
        if (!File.Exists(wanted) || JsonNode.Parse(File.ReadAllText(wanted))!["dependencies"]!.AsObject().All(IsInstalled))
        {
            return null;
        }

        Console.WriteLine("Fetching the typefaces and the texts of licences with npm.");
        ProcessStartInfo start = OperatingSystem.IsWindows()
            ? new("cmd", ["/c", "npm", "install", "--no-progress"])
            : new("npm", ["install", "--no-progress"]);
        start.WorkingDirectory = root;
        start.RedirectStandardOutput = true;
        start.RedirectStandardError = true;
        try
        {
            using Process npm = Process.Start(start)!;

            // Both streams are read at the same time. If one of them filled up unread, npm would wait for ever.
            Task<string> output = npm.StandardOutput.ReadToEndAsync();
            string errors = npm.StandardError.ReadToEnd();
            npm.WaitForExit();
            return npm.ExitCode == 0 ? null : $"package.json: error: {Advice} It failed with: {(errors + output.Result).ReplaceLineEndings(" ")}";
        }
        catch (Win32Exception)
        {
            return $"package.json: error: {Advice}";
        }

        bool IsInstalled(KeyValuePair<string, JsonNode?> package)
        {
            string file = Path.Combine(root, "node_modules", package.Key, "package.json");
            return File.Exists(file) && (string?)JsonNode.Parse(File.ReadAllText(file))!["version"] == (string?)package.Value;
        }
    }
}
