using System.Globalization;
using ContentBuilder.Building;

namespace ContentBuilder.Interface;

/// <summary>The icons of all items, skills, conditions, equipment, menus and missions, where the game looks for them.</summary>
public sealed class ThingStep : IStep
{
    /// <summary>Grades of equipment; an id is that of the lowest grade and 100 for each one above.</summary>
    private static readonly string[] Grades = ["d", "c", "b", "a", "s", "s-plus"];

    public string Name => "things";

    public IEnumerable<string> Inputs => [.. InterfaceKit.Inputs, InterfaceKit.ThingList];

    public void Make(string root, Output output)
    {
        var kit = new InterfaceKit(root);
        Parallel.ForEach(InterfaceKit.ReadThings(root), thing =>
        {
            (string package, string name, float size) = Place(thing);
            if (thing.Kind != "equipment")
            {
                Add(package, name, size, thing);
                return;
            }

            for (int grade = 0; grade < Grades.Length; grade++)
            {
                int id = int.Parse(thing.Id, CultureInfo.InvariantCulture) + (100 * grade);
                Add(package, id.ToString(CultureInfo.InvariantCulture), size, thing with { Colours = "main=rarity-" + Grades[grade] });
            }
        });

        void Add(string package, string name, float size, Thing thing) =>
            output.Add(package, new SpriteSource(name, kit.Things.Make(thing, InterfaceKit.Pixels(size)), new(0.5f)));
    }

    private static (string Package, string Name, float Size) Place(Thing thing) => thing.Kind switch
    {
        "item" => ("menuui", thing.Id, 64),
        "shop" => ("menuui", "shop-" + thing.Id, 160),
        "menu" => ("menuui", "menu-" + thing.Id, 72),
        "mission" => ("menuui", "mission-" + thing.Id, 64),
        "equipment" => ("treasureicon", thing.Id, 64),
        "active" => ("skillicon", "skill_" + thing.Id, 64),
        "passive" => ("skillicon", "skillpassive_" + thing.Id, 64),
        "leader" => ("skillicon", "leaderskill_icon" + thing.Id, 64),
        "condition" => ("ingameui", "condition-" + thing.Id, 32),
        _ => throw new InvalidDataException($"icons.csv has an unknown kind '{thing.Kind}'."),
    };
}
