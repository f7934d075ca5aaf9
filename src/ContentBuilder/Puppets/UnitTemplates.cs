using System.Globalization;
using System.Xml.Linq;
using ContentBuilder.Puppets.Kit;
using Hollin.TovRPG;

namespace ContentBuilder.Puppets;

/// <summary>
/// Writes the templates of units from those in content/art/puppets/kinds, which say what components a kind of unit and its model carry. In them, {id} and
/// {name} are those of the figure's look. {width} and {height} are those of its body in world units, {foot} is half the width, {middle} half the height, and
/// {twice} twice the height. {numbers} and {skills} are what the tables say, {shot} is what it shoots, and {hit} the spark of its blows. {parts} are the
/// components of a unit on the title's stage.
/// </summary>
internal sealed class UnitTemplates(string folder, PuppetKit kit, UnitNumbers numbers)
{
    /// <summary>The unit's template.</summary>
    public string Unit(Look look)
    {
        string text = Read(look.Kind + EndOfName(look), look);
        if (!look.Fights)
        {
            return text;
        }

        // Heroes without a bow shoot something in the colour of their element.
        bool shootsArrows = look.Weapon == "bow" || look.Kind == "soldier";
        return text.Replace("{numbers}", $"{numbers.Unit(look, PuppetSize.Of(kit, look).Height)}")
            .Replace("{skills}", $"{numbers.Slots(look)}")
            .Replace("{hit}", Hit(look))
            .Replace("{shot}", shootsArrows ? "arrow" : numbers.Element(look));
    }

    /// <summary>The unit as it fights on the title's stage.</summary>
    public string TitleUnit(Look look) => Read("title", look)
        .Replace("{numbers}", $"{numbers.Unit(look, PuppetSize.Of(kit, look).Height)}")
        .Replace("{parts}", (look.Kind + EndOfName(look)) switch
        {
            "hero-ranged" => throw new InvalidDataException($"{look.Name} shoots, which no hero on the title's stage can do"),
            "hero" => """<Tov_Hero_Title anim="#model" body="#model.unit"/><Tov_Fsm/>""",
            "soldier-archer" => """<Tov_Ranger_Title anim="#model" projectilePos="#hand" projectileTemplate="units/shot-arrow"/><Tov_Fsm/>""",
            "soldier-drummer" or "soldier-flag-bearer" => """<Tov_Special_Title anim="#model" isSpecial="yes" followRange="4"/><Tov_Fsm_Drumer/>""",
            _ => """<Tov_Soldier_Title anim="#model"/><Tov_Fsm/>""",
        });

    /// <summary>The components that the unit's model needs.</summary>
    public XElement Model(Look look) => XElement.Parse(Read(look.Fights ? "model-fighter" : "model-figure", look));

    /// <summary>A complaint about an archer without a bow, or about a bow that never shoots.</summary>
    public string? Fault(Look look)
    {
        bool isArcher = EndOfName(look) == "-archer";
        bool holdsBow = look.Stance == "bow";
        if (isArcher == holdsBow || numbers.SoldierOf(look) is not { } row)
        {
            return null;
        }

        return $"{numbers.Place(row)}: archers hold a bow, and nobody else does, "
            + $"but {row.id} fights like '{row.fightsLike}' and holds its weapon like a '{look.Stance}'";
    }

    /// <summary>
    /// The end of its template's name, if its kind has several. What a soldier does follows from its row in the table, unless there is a template
    /// for the way in which it holds its weapon.
    /// </summary>
    private string EndOfName(Look look) => look.Kind switch
    {
        "hero" when numbers.Shoots(look) => "-ranged",
        "soldier" when File.Exists(PathOf($"soldier-{look.Stance}")) => $"-{look.Stance}",
        "soldier" => numbers.SoldierOf(look)?.fightsLike switch
        {
            Tov_MapUnitPoint.MapUnitType.archer => "-archer",
            Tov_MapUnitPoint.MapUnitType.Healer => "-healer",
            Tov_MapUnitPoint.MapUnitType.Drum => "-drummer",
            Tov_MapUnitPoint.MapUnitType.Flag => "-flag-bearer",
            _ => "",
        },
        _ => "",
    };

    /// <summary>The spark of its blows: by the weapon, and for heroes in the colour of their element.</summary>
    private string Hit(Look look)
    {
        string blow = look.Weapon switch
        {
            "sword" or "twin" or "axe" => "cut",

            // A spear hits with its point, as an arrow does.
            "spear" or "bow" => "shot",
            _ => "blunt",
        };
        return look.Kind == "hero" ? $"fx_hit-{blow}-{numbers.Element(look)}" : $"fx_hit-{blow}";
    }

    /// <summary>A template with the look's name and measures in place.</summary>
    private string Read(string file, Look look)
    {
        PuppetSize size = PuppetSize.Of(kit, look);
        (string Name, object Value)[] values =
        [
            ("id", look.Id), ("name", look.Name), ("width", size.Width), ("height", size.Height), ("middle", size.Height / 2),
            ("twice", size.Height * 2), ("foot", size.Width / 2),
        ];
        string text = File.ReadAllText(PathOf(file));
        return values.Aggregate(text, static (filled, value) =>
            filled.Replace($"{{{value.Name}}}", string.Format(CultureInfo.InvariantCulture, "{0:0.##}", value.Value)));
    }

    private string PathOf(string file) => Path.Combine(folder, file + ".xml");
}
