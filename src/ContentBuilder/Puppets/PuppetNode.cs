using ContentBuilder.Puppets.Kit;

namespace ContentBuilder.Puppets;

/// <summary>An object of a puppet's tree.</summary>
/// <param name="joint">The joint that moves it; null for an object that only carries a picture.</param>
internal sealed class PuppetNode(string name, Joint? joint)
{
    public string Name { get; set; } = name;

    public Joint? Joint => joint;

    /// <summary>The joints whose pieces lie on it as one picture.</summary>
    public Joint[] DrawnJoints { get; set; } = [];

    public List<PuppetNode> Children { get; } = [];

    /// <summary>This object and all below it, with their paths.</summary>
    /// <param name="path">The path of what this object hangs on.</param>
    public IEnumerable<(string Path, PuppetNode Node)> All(string path)
    {
        path = $"{path}/{Name}";
        return Children.SelectMany(child => child.All(path)).Prepend((path, this));
    }
}
