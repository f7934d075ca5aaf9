using ContentBuilder.Building;

namespace ContentBuilder.Animations;

/// <summary>Puts the animation graphs that are written by hand into their packages: content/animations/PACKAGE/NAME.json.</summary>
public sealed class AnimationStep : IStep
{
    private const string Folder = "content/animations";

    public string Name => "animations";

    public IEnumerable<string> Inputs => [Folder];

    public void Make(string root, Output output)
    {
        foreach (string file in Directory.EnumerateFiles(Path.Combine(root, Folder), "*.json", SearchOption.AllDirectories))
        {
            string package = Path.GetFileName(Path.GetDirectoryName(file)!);
            output.Add(package, $"animation/{Path.GetFileNameWithoutExtension(file)}", File.ReadAllText(file));
        }
    }
}
