using System.Globalization;
using ContentBuilder.Building;
using CsvHelper;
using SkiaSharp;

namespace ContentBuilder.Interface;

/// <summary>Makes the icons of all items, skills, conditions, equipment, menus and missions, under the names by which the game asks for them.</summary>
public sealed class ThingStep : IStep
{
    /// <summary>The usual size of an icon, in units. A cell of 84 units shows its icon at 60.</summary>
    public const float UsualSize = 64;

    /// <summary>The tables that tell which hero and which boss has which skill.</summary>
    private static readonly string[] HeroLists = ["content/tables/design/heroes.csv", "content/tables/design/bosses.csv"];

    /// <summary>The grades of equipment, from the lowest on. Each has an id of its own: 10002 is the first grade of a piece, 10102 the second.</summary>
    private static readonly string[] Grades = ["d", "c", "b", "a", "s", "s-plus"];

    public string Name => "things";

    public IEnumerable<string> Inputs => [.. InterfaceKit.Inputs, InterfaceKit.ThingList, .. HeroLists];

    public void Make(string root, Output output)
    {
        var kit = new InterfaceKit(root);
        ILookup<string, string> heroes = ReadHeroes(HeroLists.Select(list => Path.Combine(root, list)));
        Thing[] things = InterfaceKit.ReadThings(root);
        Parallel.ForEach(things.SelectMany(thing => Places(thing, heroes)), place =>
        {
            SKBitmap picture = kit.Things.Make(place.Thing, InterfaceKit.Pixels(place.Size));
            output.Add(place.Package, new SpriteSource(place.Name, picture, new(0.5f)));
        });
        foreach (Thing item in things.Where(static thing => thing.Kind == "item"))
        {
            output.Add("uiitem", $"template/{item.Id}", Icon($"menuui/{item.Id}"));
        }
    }

    /// <summary>The template of an item's icon, which fills whatever place it is put into.</summary>
    private static string Icon(string sprite) =>
        $"""<object stretch="0"><Picture sprite="{sprite}" keepsShape="yes" takesPointer="no"/></object>""";

    /// <summary>
    /// Where a thing's icon goes, under which names, and how large it is in units. The game asks for an active skill's icon by the id of its hero, so there is
    /// one for each hero who has the skill.
    /// </summary>
    private static IEnumerable<(string Package, string Name, float Size, Thing Thing)> Places(Thing thing, ILookup<string, string> heroes) => thing.Kind switch
    {
        "item" => [("menuui", thing.Id, UsualSize, thing)],
        "shop" => [("menuui", "shop-" + thing.Id, 160, thing)],
        "menu" => [("menuui", "menu-" + thing.Id, 72, thing)],
        "mission" => [("menuui", "mission-" + thing.Id, UsualSize, thing)],
        "equipment" => Grades.Select((grade, i) => ("treasureicon", IdOfGrade(thing.Id, i), UsualSize, thing with { Colours = "main=rarity-" + grade })),
        "active" => heroes[thing.Id].Select(hero => ("skillicon", "skillactive_" + hero, UsualSize, thing)),
        "passive" => [("skillicon", "skillpassive_" + thing.Id, UsualSize, thing)],
        "leader" => [("skillicon", "leaderskill_icon" + thing.Id, UsualSize, thing)],
        "condition" => [("ingameui", "condition-" + thing.Id, 32, thing)],
        _ => throw new InvalidDataException($"icons.csv has an unknown kind '{thing.Kind}'."),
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
}
