using ContentBuilder;
using ContentBuilder.Building;
using Stagecraft;

namespace Tests.Content;

/// <summary>A small project in a folder of its own, which is deleted with it.</summary>
internal sealed class ContentRoot : IDisposable
{
    public string Folder { get; } = Directory.CreateTempSubdirectory("content").FullName;

    public string Packages => Path.Combine(Folder, "build/content");

    /// <summary>Writes a file, whose path begins at the project's root.</summary>
    public void Write(string path, string text)
    {
        string full = Path.Combine(Folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        File.WriteAllText(full, text);
    }

    /// <summary>Writes a template, which is named "package/name".</summary>
    public void Template(string path, string text) => Write($"content/templates/{path}.xml", text);

    /// <summary>Builds the project and returns the problems.</summary>
    public IReadOnlyList<string> Build(params IStep[] steps) => new ContentBuild(Folder, steps).Run();

    /// <summary>Opens a finished package.</summary>
    public Package Open(string package) => new PackageShelf(Packages).Open(package)!;

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}

/// <summary>A step whose work a test gives.</summary>
internal sealed class TestStep(string name, Action<string, Output> make, params string[] inputs) : IStep
{
    public string Name => name;

    public IEnumerable<string> Inputs => inputs;

    public void Make(string root, Output output) => make(root, output);
}
