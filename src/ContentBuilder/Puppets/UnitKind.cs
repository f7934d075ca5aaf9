using System.Globalization;
using System.Xml.Linq;
using ContentBuilder.Puppets.Kit;
using Hollin.TovRPG;

namespace ContentBuilder.Puppets;

/// <summary>
/// Fills the templates in content/art/puppets/kinds, which say what components a kind of unit and its model carry. {id} and {name} stand
/// for the look's, {width}, {height}, {middle}, {twice} and {foot} for measures of its body in world units, {numbers} and {skills} for what the
/// tables say, {shot} for what it shoots, {hit} for the spark of its blows.
/// </summary>
internal sealed class UnitKind(string folder, PuppetKit kit, UnitNumbers numbers)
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

    public string Unit(Look look)
    {
        string text = Read(Of(look) + Way(look), look);
        return Fights(look)
            ? text.Replace("{numbers}", $"{numbers.Unit(look, PuppetSize.Of(kit, look).Height)}")
                .Replace("{skills}", $"{numbers.Slots(look)}")
                .Replace("{hit}", Hit(look))
                .Replace("{shot}", look.Weapon == "bow" || Of(look) == "soldier" ? "arrow" : numbers.Element(look))
            : text;
    }

    /// <summary>The unit as it fights on the title's stage.</summary>
    public string TitleUnit(Look look) => Read("title", look)
        .Replace("{numbers}", $"{numbers.Unit(look, PuppetSize.Of(kit, look).Height)}")
        .Replace("{parts}", (Of(look) + Way(look)) switch
        {
            "hero" => """<Tov_Hero_Title anim="#model" body="#model.unit"/><Tov_Fsm/>""",
            "soldier-bow" => """<Tov_Ranger_Title anim="#model" projectilePos="#hand" projectileTemplate="units/shot-arrow"/><Tov_Fsm/>""",
            "soldier-drum" or "soldier-flag" => """<Tov_Special_Title anim="#model" isSpecial="yes" followRange="4"/><Tov_Fsm_Drumer/>""",
            _ => """<Tov_Soldier_Title anim="#model"/><Tov_Fsm/>""",
        });

    public XElement Model(Look look) => XElement.Parse(Read(Fights(look) ? "model-fighter" : "model-figure", look));

    /// <summary>A complaint about a soldier who can't do what its row in the table asks for, because it holds the wrong thing.</summary>
    public string? Fault(Look look)
    {
        if (numbers.SoldierOf(look) is not { } row)
        {
            return null;
        }

        (string component, string held) = row.fightsLike switch
        {
            Tov_MapUnitPoint.MapUnitType.archer => ("projectilePos=", "something that shoots, such as a bow"),
            Tov_MapUnitPoint.MapUnitType.Healer or Tov_MapUnitPoint.MapUnitType.Drum or Tov_MapUnitPoint.MapUnitType.Flag =>
                ("isSpecial=", "what helps others: a staff, a drum or a flag"),
            _ => ("", ""),
        };
        return Read(Of(look) + Way(look), look).Contains(component)
            ? null
            : $"{numbers.Place(row)}: a soldier that fights like '{row.fightsLike}' must hold {held}, but {row.id} holds its weapon as a '{look.Stance}'";
    }

    /// <summary>
    /// The end of its template's name, if its kind has several. Soldiers have one for some ways to hold a weapon, and the others share the plain one.
    /// </summary>
    private string Way(Look look) => Of(look) switch
    {
        "hero" when numbers.Shoots(look) => "-ranged",
        "soldier" when File.Exists(PathOf($"soldier-{look.Stance}")) => $"-{look.Stance}",
        _ => "",
    };

    /// <summary>The spark of its blows: by the weapon, and for heroes in the colour of their element.</summary>
    private string Hit(Look look)
    {
        string blow = look.Weapon switch
        {
            "sword" or "twin" or "axe" => "cut",
            "spear" or "bow" => "shot",
            _ => "blunt",
        };
        return Of(look) == "hero" ? $"fx_hit-{blow}-{numbers.Element(look)}" : $"fx_hit-{blow}";
    }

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
