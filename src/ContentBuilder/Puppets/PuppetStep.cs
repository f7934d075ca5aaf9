using ContentBuilder.Building;
using ContentBuilder.Puppets.Kit;
using ContentBuilder.Tables.Design;

namespace ContentBuilder.Puppets;

/// <summary>Turns the puppets of content/art/puppets into sprites, animation graphs and unit templates.</summary>
public sealed class PuppetStep : IStep
{
    internal const string Art = "content/art/puppets";

    /// <summary>The package of the looks of all units, whose pictures are drawn among each other on a battlefield.</summary>
    private const string Shared = "units";

    /// <summary>How many times the usual pixels a close-up has, in width and height.</summary>
    private const float CloseUpDetail = 2.5f;

    /// <summary>The ids of those who fight on the title's stage.</summary>
    private static readonly int[] TitleCast = [1001, 3001, 11001, 12001, 13001, 22001];

    public string Name => "puppets";

    public IEnumerable<string> Inputs => [Art, GameDesign.Folder];

    public void Make(string root, Output output)
    {
        string folder = Path.Combine(root, Art);
        var kit = new PuppetKit(folder);
        List<string> faults = [.. KitCheck.Faults(kit)];
        if (faults.Count > 0)
        {
            faults.ForEach(fault => output.Problem($"{Art}: {fault}"));
            return;
        }

        var numbers = new UnitNumbers(root);
        foreach (string fault in numbers.MissingLooks(kit.Looks))
        {
            output.Problem($"{fault} in {Art}/looks.json");
        }

        AddSprites(kit, output);
        AddTemplates(kit, numbers, new UnitTemplates(Path.Combine(folder, "kinds"), kit, numbers), output);
    }

    private static void AddSprites(PuppetKit kit, Output output)
    {
        var pictures = new PuppetPictures(kit);
        kit.Looks.AsParallel().SelectMany(pictures.Make).ForAll(sprite => output.Add(Shared, sprite));

        // A screen shows one hero large at a time, so each close-up is a small package of its own.
        kit.Looks.Where(static look => look.Kind is "hero" or "cast").AsParallel()
            .SelectMany(look => pictures.MakeFine(look, CloseUpDetail).Select(sprite => (Package: $"closeup{look.Id}", Sprite: sprite)))
            .ForAll(made => output.Add(made.Package, made.Sprite));
    }

    /// <summary>Adds the template of each look and of its unit, and the animation graphs that looks share.</summary>
    private static void AddTemplates(PuppetKit kit, UnitNumbers numbers, UnitTemplates units, Output output)
    {
        var graphs = new PuppetGraph(kit);
        var written = new HashSet<string>();
        foreach (Look look in kit.Looks)
        {
            if (units.Fault(look) is { } fault)
            {
                output.Problem(fault);
            }

            PuppetNode tree = PuppetTree.Of(kit.Rig, look);
            SkillTiming timing = numbers.TimingOfSkill(look);
            string graph = graphs.Name(look, timing);
            if (written.Add(graph))
            {
                output.Add(Shared, $"animation/{graph}", graphs.Write(look, tree, timing));
            }

            output.Add(Shared, $"template/look-{look.Id}", new LookTemplate(kit, look, tree).Write(graph, units.Model(look)));

            // The unit's template contains that of its look. Its package is called like its kind.
            output.Add(look.Kind, $"template/{look.Id}", units.Unit(look));
            if (TitleCast.Contains(look.Id))
            {
                output.Add("title", $"template/unit-{look.Id}", units.TitleUnit(look));
            }
        }
    }
}
