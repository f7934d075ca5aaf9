using ContentBuilder.Building;
using ContentBuilder.Puppets.Kit;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;

namespace ContentBuilder.Puppets;

/// <summary>Turns the puppets of content/art/puppets into sprites, animation graphs and unit templates.</summary>
public sealed class PuppetStep : IStep
{
    private const string Art = "content/art/puppets";

    /// <summary>The package of everything that is drawn mixed on a battlefield.</summary>
    private const string Shared = "units";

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

        var pictures = new PuppetPictures(kit);
        kit.Looks.AsParallel().SelectMany(pictures.Make).ForAll(sprite => output.Add(Shared, sprite));

        // What is wrong with the tables themselves is told by their own step.
        var design = new GameDesign(new RowReader(root, static _ => { }));
        var graphs = new PuppetGraph(kit);
        var kinds = new UnitKind(Path.Combine(folder, "kinds"), kit, new UnitParts(design));
        var written = new HashSet<string>();
        foreach (Look look in kit.Looks)
        {
            PuppetNode tree = PuppetTree.Of(kit.Rig, look);
            SkillTiming skill = SkillOf(design, look.Id);
            string graph = graphs.Name(look, skill);
            if (written.Add(graph))
            {
                output.Add(Shared, $"animation/{graph}", graphs.Write(look, tree, skill));
            }

            output.Add(Shared, $"template/look-{look.Id}", new LookTemplate(kit, look, tree).Write(graph, kinds.Model(look)));
            output.Add(UnitKind.Of(look), $"template/{look.Id}", kinds.Unit(look));
        }
    }

    private static SkillTiming SkillOf(GameDesign design, int id)
    {
        int skill = design.Heroes.Find(hero => hero.id == id)?.activeSkill ?? design.Bosses.Find(boss => boss.id == id)?.activeSkill ?? 0;
        return design.ActiveSkills.Find(row => row.id == skill) is { } found ? SkillTiming.Of(found) : SkillTiming.Plain;
    }
}
