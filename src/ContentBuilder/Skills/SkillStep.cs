using System.Xml.Linq;
using ContentBuilder.Building;
using ContentBuilder.Effects;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;

namespace ContentBuilder.Skills;

/// <summary>Makes the templates of all skills, named by their ids. What they shoot and summon is put together from content/templates/skill.</summary>
public sealed class SkillStep : IStep
{
    private const string Package = "skill";
    private const string LeadersAndPassives = $"{TablesStep.Folder}/data/SkillData";

    /// <summary>The lowest id of a passive skill. Those of leader skills are lower.</summary>
    private const int FirstPassive = 2000;

    public string Name => "skills";

    public IEnumerable<string> Inputs => [GameDesign.Folder, LeadersAndPassives, SoundNames.File, .. EffectStep.Books];

    public void Make(string root, Output output)
    {
        var reader = new RowReader(root, output.Problem);
        AddActiveSkills(root, reader, output);
        foreach (string sheet in (string[])["0-leader", "1-passive"])
        {
            foreach (SkillData.Param row in reader.Read<SkillData.Param>($"{LeadersAndPassives}/{sheet}.csv"))
            {
                output.Add(Package, $"template/{row.id}", WriteFromTable(row));
            }
        }
    }

    /// <summary>
    /// A leader skill or a passive one: its class does the rest. All passive skills get the type <see cref="Tov_SkillType.Passive2Skill"/>, even those that
    /// heroes have in their first slot, since a skill of the type <see cref="Tov_SkillType.PassiveSkill"/> would stay at the second level.
    /// </summary>
    internal static string WriteFromTable(SkillData.Param row) => new XElement("object", new XElement($"Tov_Skill_{row.id}",
        new XAttribute("id", row.id),
        new XAttribute("type", row.id < FirstPassive ? Tov_SkillType.LeaderSkill : Tov_SkillType.Passive2Skill),
        new XAttribute("skillName", row.skillName),
        new XAttribute("explain", row.explain),
        new XAttribute("skillValue", string.Join('|', row.value.Select(static value => FormattableString.Invariant($"{value}")))))).ToString();

    private static void AddActiveSkills(string root, RowReader reader, Output output)
    {
        var design = new GameDesign(reader);
        var sounds = new SoundNames(reader);
        Dictionary<int, SkillScene> scenes = ReadScenes(reader);
        HashSet<string> endlessEffects = [.. EffectStep.ReadAll(root).Where(static made => !made.Effect.Ends).Select(static made => $"effect/{made.Name}")];
        foreach (ActiveSkillRow skill in design.ActiveSkills)
        {
            // The row that is being read, whose file and line are told with a fault.
            object row = skill;
            try
            {
                if (!scenes.TryGetValue(skill.id, out SkillScene? scene))
                {
                    throw new FormatException("nothing is seen or heard of it; write a row in skillscenes.csv");
                }

                SceneBasics basics = Basics(design, skill);
                row = scene;
                XElement cues = scene.Cues(basics, sounds.Id);
                IEnumerable<string> shown = cues.Elements().Select(static cue => (string?)cue.Attribute("effect")).OfType<string>();
                if (shown.FirstOrDefault(endlessEffects.Contains) is { } endless)
                {
                    throw new FormatException($"{endless} would stay for ever");
                }

                row = skill;
                Add(output, new ActiveSkillTemplate(skill, scene, cues), skill.id);

                // This comes last, since a fault of the skill's own row may be the reason for it.
                row = scene;
                int lastStrike = cues.Elements().Max(static cue => (int)cue.Attribute("moment")!) - (int)CueMoment.FirstStrike;
                if (lastStrike >= basics.Strikes)
                {
                    throw new FormatException($"the skill has no strike s{lastStrike}");
                }
            }
            catch (FormatException fault)
            {
                reader.Problem($"{reader.Place(row)}: {fault.Message}");
            }
        }
    }

    /// <summary>What is seen and heard of the skills, by their ids.</summary>
    private static Dictionary<int, SkillScene> ReadScenes(RowReader reader)
    {
        var scenes = new Dictionary<int, SkillScene>();
        foreach (SkillScene scene in reader.Read<SkillScene>($"{GameDesign.Folder}/skillscenes.csv"))
        {
            if (!scenes.TryAdd(scene.id, scene))
            {
                reader.Problem($"{reader.Place(scene)}: skill {scene.id} has another row already");
            }
        }

        return scenes;
    }

    /// <summary>What the skill's scene shares with all others. It follows from whoever has the skill.</summary>
    private static SceneBasics Basics(GameDesign design, ActiveSkillRow row)
    {
        HeroRow? hero = design.Heroes.Find(hero => hero.activeSkill == row.id);
        Element element = hero?.element ?? design.Bosses.Find(boss => boss.activeSkill == row.id)?.element
            ?? throw new FormatException("nobody has this skill");

        // The same as UnitTemplates gives heroes by their weapons, which follow from their roles. The skills of bosses hit bluntly.
        string blow = hero?.role switch
        {
            "fighter" or "breaker" or "striker" => "cut",

            // A lance hits with its point, as an arrow does.
            "lancer" or "shooter" => "shot",
            _ => "blunt",
        };
        return new SceneBasics(row, element.ToString().ToLowerInvariant(), blow);
    }

    private static void Add(Output output, ActiveSkillTemplate skill, int id)
    {
        output.Add(Package, $"template/{id}", skill.Write());
        if (skill.WriteWeapon() is { } weapon)
        {
            output.Add(Package, $"template/{skill.Weapon}", weapon);
        }
    }
}
