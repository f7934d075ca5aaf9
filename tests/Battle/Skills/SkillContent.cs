using System.Globalization;
using ContentBuilder;
using ContentBuilder.Animations;
using ContentBuilder.Building;
using ContentBuilder.Skills;
using ContentBuilder.Tables;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Xunit;

namespace Tests.Battle.Skills;

/// <summary>
/// The packages for the tests of <see cref="ExpectedEffects"/>. The content builder makes them, with this class as one of its steps. "skill" has the skills
/// that the cases there describe and the game's own ones, and the others have the little that a cast needs besides.
/// </summary>
internal sealed class SkillContent : IStep
{
    /// <summary>How <see cref="Expected.Skill"/> begins if the skill is one of the game's. Its id follows.</summary>
    private const string OfGame = "game; ";

    /// <summary>The number of a hero's grades. A skill has a value for each.</summary>
    public const int GradeCount = 5;

    private static readonly Lazy<string> Built = new(Build);

    /// <summary>The folder of the packages, which are built at the first call.</summary>
    public static string Folder => Built.Value;

    /// <summary>The game's own active skills.</summary>
    public static List<ActiveSkillRow> Designs { get; } = new GameDesign(new RowReader(Folders.FindRoot(), Assert.Fail)).ActiveSkills;

    /// <summary>The ids of leader skills that have a name but no effect.</summary>
    public static int[] LeadersWithoutEffect { get; } = [.. new[] { 1201, 1401, 1601, 1801 }.SelectMany(static first => Enumerable.Range(first, 16))];

    public string Name => "expected";

    public IEnumerable<string> Inputs => [];

    /// <summary>Whether a test is about an active skill, and not about passive or leader skills, which are only ids and values.</summary>
    public static bool IsActive(Expected test) => test.Skill.Contains(';');

    /// <summary>
    /// The id of a test's active skill. One of the game, such as "game; 5001", has its own, and any other one gets its place among the cases, from 1.
    /// </summary>
    public static int IdOf(Expected test) =>
        test.Skill.StartsWith(OfGame) ? int.Parse(test.Skill[OfGame.Length..]) : Array.IndexOf(ExpectedEffects.WithActiveSkill, test) + 1;

    public void Make(string root, Output output)
    {
        foreach (ActiveSkillRow row in ExpectedEffects.WithActiveSkill.Select(Row).Concat(Designs))
        {
            var skill = new ActiveSkillTemplate(row, new SkillScene { model = "other" }, cues: null);
            output.Add("skill", $"template/{row.id}", skill.Write());
            if (skill.WriteWeapon() is { } weapon)
            {
                output.Add("skill", $"template/{skill.Weapon}", weapon);
            }
        }

        // The leader skills with an effect are 1001 to 1056, and the passive ones 2000 to 2033.
        foreach (int id in (int[])[.. Enumerable.Range(1001, 56), .. LeadersWithoutEffect, .. Enumerable.Range(2000, 34)])
        {
            output.Add("skill", $"template/{id}", SkillStep.WriteFromTable(new SkillData.Param { id = id, value = new float[GradeCount] }));
        }

        // What a toast needs.
        output.Add("interface", "template/ToastBox", "<object/>");
        foreach (string texts in (string[])["Languages", "Languages_UI", "Languages_Data"])
        {
            output.Add("korean", $"text/{texts}", "<texts/>");
        }

        output.Add("effect", "template/ice-bolt", "<object/>");
        output.Add("hero", "template/other", """
            <object>
              <Animator/><Tov_AnimEvent/><Tov_SpriteColor/>
              <object name="unit"><object name="body"><SpriteView/></object><object name="character_shadow"/></object>
            </object>
            """);
    }

    private static string Build()
    {
        string root = Directory.CreateTempSubdirectory("skills").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(root, recursive: true);
        foreach (string folder in (string[])["content/templates/skill", "content/animations/skill"])
        {
            Directory.CreateDirectory(Path.Combine(root, folder));
            foreach (string file in Directory.GetFiles(Path.Combine(Folders.FindRoot(), folder)))
            {
                File.Copy(file, Path.Combine(root, folder, Path.GetFileName(file)));
            }
        }

        var build = new ContentBuild(root, [new SkillContent(), new AnimationStep()]);
        Assert.Empty(build.Run());
        return build.Folders.Packages;
    }

    /// <summary>Makes a row of the game's design from a test's skill, such as "Single; value=2; strikes=0:4:Knockback 1".</summary>
    private static ActiveSkillRow Row(Expected test)
    {
        string[] words = test.Skill.Split("; ");
        var row = new ActiveSkillRow { id = IdOf(test), shape = words[0], side = "enemy", value = [1], coolDown = 20, shots = 1 };
        foreach (string word in words.Skip(1))
        {
            string[] cell = word.Split('=', 2);
            (string column, string value) = (cell[0], cell[1]);

            // "by=foe" is no column: it tells SkillBattle who casts.
            if (column != "by")
            {
                var field = typeof(ActiveSkillRow).GetField(column)!;
                field.SetValue(row, Read(value, field.FieldType));
            }
        }

        // The tests need only one value, whatever the hero's grade is.
        row.value = [.. Enumerable.Repeat(row.value[0], GradeCount)];
        return row;

        static object Read(string text, Type type)
        {
            string[] parts = text.Split('|');
            return type == typeof(float[]) ? parts.Select(static part => float.Parse(part, CultureInfo.InvariantCulture)).ToArray()
                : type == typeof(string[]) ? parts
                : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
    }
}
