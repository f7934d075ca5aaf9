using System.Xml;
using ContentBuilder.Building;
using Hollin.TovRPG;
using Stagecraft;

namespace ContentBuilder.Templates;

/// <summary>Flattens and checks all templates. What passed is not checked again until it, an asset or the game's code changes.</summary>
internal sealed class TemplateStore(Folders folders)
{
    private readonly Dictionary<string, TemplateSource> sources = [];
    private readonly string listPath = Path.Combine(folders.Cache, "templates");

    public List<string> Problems { get; } = [];

    public IEnumerable<TemplateSource> Sources => sources.Values;

    /// <summary>Changes with any code of the engine, of the game, against which templates are checked, and of this program.</summary>
    public static string CodeMark => string.Join(' ', new[] { typeof(Component), typeof(Tov_AssetLoader), typeof(TemplateStore) }
        .Select(static type => type.Module.ModuleVersionId));

    /// <summary>Reads content/templates/PACKAGE/NAME.xml.</summary>
    public void ReadFiles()
    {
        if (!Directory.Exists(folders.Templates))
        {
            return;
        }

        foreach (string path in Directory.EnumerateFiles(folders.Templates, "*.xml", SearchOption.AllDirectories))
        {
            string[] place = Path.GetRelativePath(folders.Templates, path).Split(Path.DirectorySeparatorChar, 2);
            string file = Path.GetRelativePath(folders.Root, path);
            if (place.Length < 2)
            {
                Problems.Add($"{file}: a template lies in the folder of its package.");
                continue;
            }

            using FileStream stream = File.OpenRead(path);
            Read(place[0], Path.ChangeExtension(place[1], null).Replace(Path.DirectorySeparatorChar, '/'), file, stream);
        }
    }

    /// <summary>Reads a template and tells if there is another one of its name.</summary>
    public void Read(string package, string name, string file, Stream source)
    {
        try
        {
            TemplateSource template = TemplateSource.Read(package, name, file, source);
            if (!sources.TryAdd(template.Path, template))
            {
                Problems.Add($"{file}: {template.Path} is also made by {sources[template.Path].File}.");
            }
        }
        catch (XmlException fault)
        {
            Problems.Add($"{file}({fault.LineNumber}): {fault.Message}");
        }
    }

    /// <summary>All templates in the form of packages, with the packages that each one uses.</summary>
    public IReadOnlyList<FinishedTemplate> Finish(AssetIndex assets)
    {
        // A line of this list has a template that was sound, its key, and the packages that it uses.
        Dictionary<string, string[]> passed = File.Exists(listPath)
            ? File.ReadLines(listPath).Select(static line => line.Split('\t')).ToDictionary(static line => line[0])
            : [];
        string mark = CodeMark + assets.Mark;
        (FinishedTemplate Template, List<TemplateFault> Faults)[] finished =
            [.. sources.Values.AsParallel().Select(source => Finish(source, assets, mark, passed.GetValueOrDefault(source.Path)))];
        Problems.AddRange(TemplateFault.Tell([.. finished.SelectMany(static pair => pair.Faults)]));
        Directory.CreateDirectory(folders.Cache);
        File.WriteAllLines(listPath, finished
            .Where(static pair => pair.Faults.Count == 0)
            .Select(static pair => string.Join('\t', [pair.Template.Source.Path, pair.Template.Key, .. pair.Template.Packages])));
        return [.. finished.Select(static pair => pair.Template)];
    }

    /// <summary>Flattens a template, and checks it unless it has passed before.</summary>
    /// <param name="mark">Changes with everything that templates are checked against.</param>
    /// <param name="passed">The template's line in the list of those that were sound, or null.</param>
    private (FinishedTemplate Template, List<TemplateFault> Faults) Finish(TemplateSource source, AssetIndex assets, string mark, string[]? passed)
    {
        var faults = new List<TemplateFault>();
        FlatTemplate flat = new Flattener(sources.GetValueOrDefault, (origin, what) => faults.Add(new TemplateFault(origin, what))).Flatten(source);
        string key = Fingerprints.Of([flat.Text, mark]);
        if (faults.Count == 0 && passed is [_, var passedKey, .. var passedPackages] && passedKey == key)
        {
            return (new FinishedTemplate(source, flat.Text, key, passedPackages), faults);
        }

        if (flat.Text.Length == 0)
        {
            // It is nothing but a use of a template that doesn't exist.
            return (new FinishedTemplate(source, flat.Text, key, []), faults);
        }

        (List<TemplateFault> found, string[] packages) = new TemplateChecker(assets, flat).Check(source.Name);
        faults.AddRange(found);
        return (new FinishedTemplate(source, flat.Text, key, packages), faults);
    }
}

/// <summary>A template as it goes into its package.</summary>
/// <param name="Source">The template as it was written.</param>
/// <param name="Text">The flat form.</param>
/// <param name="Key">Changes with the text and all that it was checked against.</param>
/// <param name="Packages">The packages whose assets it uses.</param>
internal sealed record FinishedTemplate(TemplateSource Source, string Text, string Key, string[] Packages);
