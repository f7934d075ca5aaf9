namespace ContentBuilder.Building;

/// <summary>
/// A part of the build with inputs of its own. Its output is kept and made again only when an input or its code has changed,
/// so a step must read nothing but its inputs.
/// </summary>
public interface IStep
{
    /// <summary>No other step has the same one: the cache keeps the output in a file of this name.</summary>
    string Name { get; }

    /// <summary>Files and folders under the repository's root on which the output depends.</summary>
    IEnumerable<string> Inputs { get; }

    /// <summary>Reads the inputs, and adds what comes of them to the output.</summary>
    /// <param name="root">The repository's folder.</param>
    void Make(string root, Output output);
}
