/*
 * Copies JSON text unparsed into the build's output, where the folder's name alone decides the
 * package and the file's name the entry.
 */
using ContentBuilder.Building;

namespace ContentBuilder.Animations;

/// <summary>Takes over the animation graphs that are written by hand, from content/animations/PACKAGE/NAME.json.</summary>
public sealed class AnimationStep : IStep
{
    private const string Folder = "content/animations";

    public string Name => "animations";

    public IEnumerable<string> Inputs => [Folder];

    public void Make(string root, Output output)
    {
        foreach (string package in Directory.EnumerateDirectories(Path.Combine(root, Folder)))
        {
            foreach (string file in Directory.EnumerateFiles(package, "*.json"))
            {
                // For example, content/animations/hero/run.json becomes the entry "animation/run"
                // of the package "hero"; files in deeper folders are not picked up.
                output.Add(Path.GetFileName(package), $"animation/{Path.GetFileNameWithoutExtension(file)}", File.ReadAllText(file));
            }
        }
    }
}
