using System.Xml.Linq;
using ContentBuilder.Building;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Skills;

/// <summary>Makes the templates of all skills, named by their ids. Shots and summons have theirs in content/templates/skill, and their clips beside them.</summary>
public sealed class SkillStep : IStep
{
    private const string Package = "skill";
    private const string Clips = "content/templates/skill";
    private const string Values = $"{TablesStep.Folder}/data/SkillData";

    public string Name => "skills";

    public IEnumerable<string> Inputs => [GameDesign.Folder, Clips, Values, SoundNames.File];

    public void Make(string root, Output output)
    {
        var reader = new RowReader(root, output.Problem);
        var sounds = new SoundNames(reader);
        Dictionary<int, SkillScene> scenes = reader.Read<SkillScene>($"{GameDesign.Folder}/skillscenes.csv").ToDictionary(static scene => scene.id);
        foreach (ActiveSkillRow row in new GameDesign(reader).ActiveSkills)
        {
            try
            {
                if (!scenes.TryGetValue(row.id, out SkillScene? scene))
                {
                    throw new FormatException("nothing is seen or heard of it; write a row in skillscenes.csv");
                }

                Add(output, new ActiveSkillTemplate(row, scene, sounds.Id), row.id);
            }
            catch (FormatException fault)
            {
                output.Problem($"{reader.Place(row)}: {fault.Message}");
            }
        }

        foreach (string sheet in (string[])["0-leader", "1-passive"])
        {
            foreach (SkillData.Param row in reader.Read<SkillData.Param>($"{Values}/{sheet}.csv"))
            {
                output.Add(Package, $"template/{row.id}", OfTable(row));
            }
        }

        foreach (string file in Directory.GetFiles(Path.Combine(root, Clips), "*.json"))
        {
            output.Add(Package, $"animation/{Path.GetFileNameWithoutExtension(file)}", File.ReadAllText(file));
        }
    }

    /// <summary>A leader skill or a passive one: its class does the rest.</summary>
    internal static string OfTable(SkillData.Param row) => new XElement("object", new XElement($"Tov_Skill_{row.id}",
        new XAttribute("id", row.id),
        new XAttribute("type", row.id < 2000 ? Tov_SkillType.LeaderSkill : Tov_SkillType.Passive2Skill),
        new XAttribute("skillName", row.skillName),
        new XAttribute("explain", row.explain),
        new XAttribute("skillValue", string.Join('|', row.value.Select(static value => FormattableString.Invariant($"{value}")))))).ToString();

    private static void Add(Output output, ActiveSkillTemplate skill, int id)
    {
        output.Add(Package, $"template/{id}", skill.Write());
        if (skill.WriteWeapon() is { } weapon)
        {
            output.Add(Package, $"template/{skill.Weapon}", weapon);
        }
    }
}
