using System.Globalization;
using System.Xml.Linq;
using ContentBuilder.Puppets.Kit;

namespace ContentBuilder.Puppets;

/// <summary>
/// Fills the templates in content/art/puppets/kinds, which say what components a kind of unit and its model carry. {id}, {name} and
/// {element} stand for the look's, {width}, {height}, {middle} and {foot} for measures of its body in world units,
/// {parts} for the components that make it fight.
/// </summary>
internal sealed class UnitKind(string folder, PuppetKit kit, UnitParts parts)
{
    /// <summary>The package of the unit's template, which is also the name of its kind.</summary>
    public static string Of(Look look) => look.Group switch
    {
        "soldiers" => "soldier",
        "walkers" => "walker",
        "cast" => "cast",
        _ => "hero",
    };

    /// <summary>Whether it needs the clips in which something happens.</summary>
    public static bool Fights(Look look) => Of(look) is "hero" or "soldier";

    public string Unit(Look look) => Read(Of(look), look);

    public XElement Model(Look look) => XElement.Parse(Read(Fights(look) ? "model-fighter" : "model-figure", look));

    private string Read(string file, Look look)
    {
        PuppetSize size = PuppetSize.Of(kit, look);
        (string Name, object Value)[] values =
        [
            ("id", look.Id), ("name", look.Name), ("element", look.Group), ("width", size.Width), ("height", size.Height), ("middle", size.Height / 2),
            ("foot", size.Width / 2), ("parts", string.Concat(parts.Of(look, size))),
        ];
        string text = File.ReadAllText(Path.Combine(folder, file + ".xml"));
        return values.Aggregate(text, static (filled, value) =>
            filled.Replace($"{{{value.Name}}}", string.Format(CultureInfo.InvariantCulture, "{0:0.##}", value.Value)));
    }
}
