using System.Text;
using ContentBuilder.Building;
using ContentBuilder.Drawing;
using ContentBuilder.Names;
using ContentBuilder.Packages;
using ContentBuilder.Tables;
using ContentBuilder.Templates;
using Hollin.TovRPG;

namespace ContentBuilder;

/// <summary>Makes the packages from everything under content/. What hasn't changed is taken from the last build.</summary>
public sealed class ContentBuild(string root, IReadOnlyList<IStep> steps)
{
    private readonly SortedDictionary<string, PackageDraft> packages = new(StringComparer.Ordinal);
    private readonly List<string> problems = [];

    /// <summary>Changes with the code that puts sprites into packages, so that they are written anew then.</summary>
    private string spriteCode = "";

    public Folders Folders { get; } = new(root);

    /// <summary>The classes that name texts and assets in their code. The build checks that these exist.</summary>
    public IEnumerable<Type> ClassesToCheck { get; init; } = [];

    /// <summary>Is called before the first build of a folder, which takes long.</summary>
    public Action? BeforeFirstBuild { get; init; }

    /// <summary>Names of the steps that had to run.</summary>
    public IReadOnlyList<string> StepsRun { get; private set; } = [];

    /// <summary>Names of the packages that were written.</summary>
    public IReadOnlyList<string> PackagesWritten { get; private set; } = [];

    /// <summary>Builds what has changed and gives all problems of the content. What is sound gets built all the same.</summary>
    public IReadOnlyList<string> Run()
    {
        Directory.CreateDirectory(Folders.Cache);
        using FileStream gate = WaitForOthers();
        if (Typefaces.Install(root) is { } missing)
        {
            return [missing];
        }

        // A key changes with everything from which a thing is made. As long as it is the same, what an earlier build has made still holds. The code mark
        // of the templates covers this whole program, and so the steps too.
        var prints = new Fingerprints(Folders);
        string[] inputs = [.. steps.Select(step => $"{step.GetType()} {prints.OfFiles(step.Inputs)}")];
        string templatesKey = prints.OfFiles([Path.GetRelativePath(root, Folders.Templates), WantedAssets.List]);
        string buildKey = Fingerprints.Of([.. inputs, templatesKey, TemplateStore.CodeMark]);
        prints.Save();
        var last = new LastBuild(Folders);
        if (last.IsStill(buildKey))
        {
            return [];
        }

        last.Forget();
        spriteCode = new UsedCode(typeof(PackageSprites)).Mark;
        var runner = new StepRunner(Folders, steps, BeforeFirstBuild);
        string[] codes = [.. steps.Select(static step => new UsedCode(step.GetType()).Mark)];
        KeptOutput[] outputs = runner.Run([.. inputs.Zip(codes, static (input, code) => $"{input} {code}")], codes);
        StepsRun = runner.StepsRun;
        problems.AddRange(runner.Problems);
        try
        {
            Collect(outputs, areComplete: problems.Count == 0);

            // Write returns false for a package that is up to date, and leaves it alone.
            var writer = new PackageWriter(Folders);
            PackagesWritten = [.. packages.Values.AsParallel().Where(writer.Write).Select(static package => package.Name).Order()];
        }
        finally
        {
            Array.ForEach(outputs, static output => output.Dispose());
        }

        last.Finish(buildKey, packages.Keys, isSound: problems.Count == 0);
        return problems;
    }

    /// <summary>Several projects may be built at once; the first one makes the content for all.</summary>
    private FileStream WaitForOthers()
    {
        const int MostMinutes = 10, MillisecondsBetweenTries = 50;
        for (DateTime end = DateTime.UtcNow.AddMinutes(MostMinutes); ; Thread.Sleep(MillisecondsBetweenTries))
        {
            try
            {
                return new FileStream(Path.Combine(Folders.Cache, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (DateTime.UtcNow < end)
            {
                // Another build is under way.
            }
        }
    }

    /// <summary>Sorts what the steps have made into packages, adds the templates, and checks what everything refers to.</summary>
    /// <param name="outputs">What the steps have made.</param>
    /// <param name="areComplete">
    /// Whether every step has succeeded. If one hasn't, templates may miss something only because of that, so what they miss isn't told.
    /// </param>
    private void Collect(KeptOutput[] outputs, bool areComplete)
    {
        var templates = new TemplateStore(Folders);
        var assets = new AssetIndex();
        templates.ReadFiles();
        NoteSounds(assets);
        foreach (KeptOutput output in outputs)
        {
            CollectOutput(output, templates, assets);
        }

        CollectTemplates(templates, assets);
        if (areComplete)
        {
            problems.AddRange(templates.Problems);
            problems.AddRange(assets.Problems);
            problems.AddRange(new WantedAssets(root, assets).Problems);
            var flow = new StringFlow(ClassesToCheck);
            problems.AddRange(new NameCheck(root, assets.Names).Problems(flow).Concat(new MarkCheck(root, assets.Names).Problems(flow)).Distinct());
        }

        problems.Sort(StringComparer.Ordinal);
    }

    private void NoteSounds(AssetIndex assets)
    {
        if (File.Exists(Path.Combine(root, TablesStep.Sounds)))
        {
            // What is wrong with this list is told by the step of the tables.
            assets.AddSounds(new RowReader(root, static _ => { }).Read<SoundList.Param>(TablesStep.Sounds).Select(static sound => sound.id));
        }
    }

    private void CollectOutput(KeptOutput output, TemplateStore templates, AssetIndex assets)
    {
        foreach (KeptSprite sprite in output.Sprites)
        {
            assets.Add("sprite", sprite.Package, sprite.Name);
            bool isNew = Package(sprite.Package).Add(sprite, output);
            TellIfTwice(isNew, sprite.Package, "sprite " + sprite.Name);
        }

        foreach (KeptEntry entry in output.Entries)
        {
            CollectEntry(entry, () => output.Read(entry.Mark), templates, assets);
        }
    }

    /// <summary>Adds an entry to its package. A template goes to the others instead, which are put together and checked first.</summary>
    /// <param name="data">Reads what the entry holds. An unchanged entry is known by its mark, and needn't be read.</param>
    private void CollectEntry(KeptEntry entry, Func<byte[]> data, TemplateStore templates, AssetIndex assets)
    {
        if (entry.Name.Split('/', 2) is [var kind, var name])
        {
            if (kind == "template")
            {
                templates.Read(entry.Package, name, $"{entry.Package}/{entry.Name}", new MemoryStream(data()));
                return;
            }

            assets.Add(kind, entry, name, data);
        }

        bool isNew = Package(entry.Package).Add(entry.Name, entry.Mark, data);
        TellIfTwice(isNew, entry.Package, entry.Name);
    }

    /// <summary>Adds the finished templates to their packages, and the list of the packages that each package uses.</summary>
    private void CollectTemplates(TemplateStore templates, AssetIndex assets)
    {
        foreach (TemplateSource source in templates.Sources)
        {
            assets.Add("template", source.Package, source.Name);
        }

        Dictionary<string, HashSet<string>> uses = packages.Keys.Union(templates.Sources.Select(static source => source.Package))
            .ToDictionary(static name => name, static _ => new HashSet<string>());
        foreach (FinishedTemplate template in templates.Finish(assets))
        {
            PackageDraft package = Package(template.Source.Package);
            package.Add($"template/{template.Source.Name}", Fingerprints.Of([template.Text]), () => Encoding.UTF8.GetBytes(template.Text));
            uses[template.Source.Package].UnionWith(template.Packages);
        }

        byte[] manifest = Manifest.Make(uses);
        Package(Tov_AssetLoader.Manifest).Add("dependencies.json", Fingerprints.Of(manifest), () => manifest);
    }

    private void TellIfTwice(bool isNew, string package, string what)
    {
        if (!isNew)
        {
            problems.Add($"{package}: {what} is made twice.");
        }
    }

    /// <summary>The package of a name, which is begun if it isn't there.</summary>
    private PackageDraft Package(string name)
    {
        if (!packages.TryGetValue(name, out PackageDraft? package))
        {
            package = new PackageDraft(name, new PackageSprites(spriteCode));
            packages[name] = package;
        }

        return package;
    }
}
