using System.Globalization;
using ContentBuilder.Building;
using CsvHelper;
using SkiaSharp;

namespace ContentBuilder.Interface;

/// <summary>
/// Makes the icons of all items, skills, conditions, equipment, menus and missions, and those of the shop, under the names by which the game asks for them.
/// </summary>
public sealed class DesignedIconStep : IStep
{
    /// <summary>The usual size of an icon, in units. A cell of 84 units shows its icon at 60.</summary>
    public const float UsualSize = 64;

    /// <summary>The tables that tell which hero and which boss has which skill.</summary>
    private static readonly string[] HeroLists = ["content/tables/design/heroes.csv", "content/tables/design/bosses.csv"];

    /// <summary>The grades of equipment, from the lowest on. Each has an id of its own: 10002 is the first grade of a piece, 10102 the second.</summary>
    private static readonly string[] Grades = ["d", "c", "b", "a", "s", "s-plus"];

    public string Name => "icons";

    public IEnumerable<string> Inputs => [.. InterfaceKit.Inputs, InterfaceKit.DesignList, .. HeroLists];

    public void Make(string root, Output output)
    {
        var kit = new InterfaceKit(root);
        ILookup<string, string> heroes = ReadHeroes(HeroLists.Select(list => Path.Combine(root, list)));
        IconDesign[] designs = InterfaceKit.ReadDesigns(root);
        Parallel.For(0, designs.Length, i =>
        {
            try
            {
                foreach (IconSprite icon in Sprites(designs[i], heroes))
                {
                    SKBitmap picture = kit.DesignedIcons.Make(icon.Design, InterfaceKit.Pixels(icon.Size));
                    output.Add(icon.Package, new SpriteSource(icon.Name, picture));
                }
            }
            catch (Exception fault) when (fault is IOException or KeyNotFoundException or ArgumentException or FormatException)
            {
                // The first line has the names of the columns.
                output.Problem($"{InterfaceKit.DesignList}({i + 2}): {fault.Message}");
            }
        });

        // Each item also has a template, which shows its icon.
        foreach (IconDesign item in designs.Where(static design => design.Kind == "item"))
        {
            output.Add("uiitem", $"template/{item.Id}", IconTemplate($"menuui/{item.Id}"));
        }
    }

    /// <summary>The template of an item's icon, which fills whatever place it is put into.</summary>
    private static string IconTemplate(string sprite) =>
        $"""<object stretch="0"><Picture sprite="{sprite}" keepsShape="yes" takesPointer="no"/></object>""";

    /// <summary>
    /// The sprites that an icon becomes. The game asks for an active skill's icon by the id of its hero, so there is one for each hero who has the skill.
    /// </summary>
    private static IEnumerable<IconSprite> Sprites(IconDesign design, ILookup<string, string> heroes) => design.Kind switch
    {
        "item" => [new("menuui", design.Id, design)],
        "shop" => [new("menuui", "shop-" + design.Id, design, Size: 160)],
        "menu" => [new("menuui", "menu-" + design.Id, design, Size: 72)],
        "mission" => [new("menuui", "mission-" + design.Id, design)],
        "equipment" => Grades.Select((grade, i) =>
            new IconSprite("treasureicon", IdOfGrade(design.Id, i), design with { Colours = "main=rarity-" + grade })),
        "active" => heroes[design.Id].Select(hero => new IconSprite("skillicon", "skillactive_" + hero, design)),
        "passive" => [new("skillicon", "skillpassive_" + design.Id, design)],
        "leader" => [new("skillicon", "leaderskill_icon" + design.Id, design)],
        "condition" => [new("ingameui", "condition-" + design.Id, design, Size: 32)],
        _ => throw new FormatException($"There is no kind of icons '{design.Kind}'."),
    };

    /// <summary>The id of a piece of equipment some grades above the lowest one.</summary>
    private static string IdOfGrade(string id, int grade) =>
        (int.Parse(id, CultureInfo.InvariantCulture) + (100 * grade)).ToString(CultureInfo.InvariantCulture);

    /// <summary>Heroes by their active skill.</summary>
    private static ILookup<string, string> ReadHeroes(IEnumerable<string> files)
    {
        var heroes = new List<(string Skill, string Hero)>();
        foreach (string file in files)
        {
            using CsvReader reader = CsvReader.FromFile(file);
            while (reader.Read())
            {
                heroes.Add((reader.GetString("activeSkill"), reader.GetString("id")));
            }
        }

        return heroes.ToLookup(static pair => pair.Skill, static pair => pair.Hero);
    }

    /// <summary>An icon on its way into a package, with its name there and its size in units.</summary>
    private sealed record IconSprite(string Package, string Name, IconDesign Design, float Size = UsualSize);
}
