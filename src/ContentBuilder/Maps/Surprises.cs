using System.Globalization;
using System.Xml.Linq;
using ContentBuilder.Skills;
using ContentBuilder.Tables.Design;
using Hollin.TovRPG;
using Row = Hollin.TovRPG.MapUnitPointData.Param;

namespace ContentBuilder.Maps;

/// <summary>
/// Adds to a map what its stage has beside the waves. <see cref="StageRow.surprises"/> explains the words of the design. One that is unknown or asks for
/// more wares or soldiers than there can be fails with a FormatException.
/// </summary>
/// <param name="units">All units of the map, the first wave first.</param>
internal sealed class Surprises(XElement map, StageRow stage, List<Row> units)
{
    /// <summary>World units that a cart and a rabbit go in a frame.</summary>
    private const float CartSpeed = 0.03f, RabbitSpeed = 0.09f;

    /// <summary>The places at which the squad sets the cart and the rabbit going, counted in waves. Both wait just out of its sight then.</summary>
    private const float CartPlace = 2.6f, RabbitPlace = 1.4f;

    /// <summary>Wares and walkers keep behind everybody who fights, so that they hide nobody.</summary>
    private const float BackOfFloor = -1.15f;

    /// <summary>World units from the squad to those who wait out of its sight.</summary>
    private const float OutOfSight = 12;

    /// <summary>The numbers by which their triggers call them.</summary>
    private const int CartNumber = 1, RabbitNumber = 2;

    /// <summary>For how many frames the player must touch a ware to break it. An ordinary press lasts as long.</summary>
    private const int FramesOfTouch = 6;

    private readonly XElement points = StageMap.Find(map, "points");
    private readonly XElement events = StageMap.Find(map, "events");

    public void Add()
    {
        foreach (string[] words in stage.surprises.Select(static surprise => surprise.Split(' ')))
        {
            switch (words)
            {
                case ["ware", var id, var count]:
                    Wares(id, (int)Number(count.TrimStart('x')));
                    break;
                case ["cart", var touches]:
                    Walker(CartNumber, $"cart-{touches}", CartSpeed, toLeft: true, CartPlace);
                    break;
                case ["rabbit"]:
                    Walker(RabbitNumber, "rabbit", RabbitSpeed, toLeft: false, RabbitPlace);
                    break;
                case ["herald"]:
                    // The captain of the last wave introduces itself when the squad is half way to it.
                    var lastWave = new XAttribute("group", $"#P_Enemy{StageMap.Waves}");
                    events.Add(new XElement(nameof(Tov_HeraldEvent), new XAttribute("eventName", "HeraldEvent"), lastWave));
                    Trigger(StageMap.XOfWave(StageMap.Waves - 0.5f), "HeraldEvent", param: 0);
                    break;
                case ["ambush", var soldiers]:
                    Ambush((int)Number(soldiers));
                    break;
                case ["hazard", _, var shortest, var longest]:
                    // The damage, which is left out here, stands in the hazard's own template.
                    XElement field = map.Element(nameof(Tov_Map))!;
                    field.SetAttributeValue("mapEffect", "yes");
                    field.SetAttributeValue("effectName", HazardOf(stage));
                    field.SetAttributeValue("effectDelay", $"{shortest} {longest}");
                    break;
                default:
                    throw new FormatException($"there is no surprise \"{string.Join(' ', words)}\"");
            }
        }
    }

    /// <summary>The template of what strikes those who stand in the wrong place, in the manner of the land. Null for a stage without a hazard.</summary>
    public static XElement? Hazard(StageRow stage, ChapterRow land, SoundNames sounds)
    {
        string[]? hazard = stage.surprises.Select(static surprise => surprise.Split(' ')).FirstOrDefault(static words => words[0] == "hazard");
        if (hazard is not [_, var damage, ..])
        {
            return null;
        }

        return new XElement("use",
            new XAttribute("template", "field/hazard"),
            new XAttribute("damage", damage),
            new XAttribute("sound", sounds.Id(land.hazard)),
            new XElement("use", new XAttribute("template", $"effect/hazard-{land.theme}")));
    }

    /// <summary>The name of that template.</summary>
    public static string HazardOf(StageRow stage) => $"hazard-{stage.stage:00}";

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Adds wares along the way, one before each wave.</summary>
    private void Wares(string id, int count)
    {
        const float BetweenWaves = 0.55f;
        XElement group = Group("P_Wares");

        // The stage may have wares of another kind already. These follow further along the way.
        int first = group.Elements().Count();
        int all = first + count;
        if (all > Tov_Ware.MostOnMap)
        {
            throw new FormatException($"a stage has {all} wares, but may have only {Tov_Ware.MostOnMap}");
        }

        for (int i = first; i < all; i++)
        {
            var ware = new XElement(nameof(Tov_MapWarePoint), new XAttribute("unitId", id), new XAttribute("health", Tov_Ware.TouchDamage * FramesOfTouch));
            group.Add(StageMap.At(StageMap.XOfWave(i + BetweenWaves), BackOfFloor, ware));
        }
    }

    /// <summary>
    /// Adds somebody who is out of sight until the squad passes a place. A cart sets out then. A rabbit runs to and fro all the time, and from then on more often.
    /// </summary>
    /// <param name="toLeft">The direction of a cart's walk, and that in which a rabbit looks at first.</param>
    /// <param name="wave">The place, counted in waves.</param>
    private void Walker(int number, string template, float speed, bool toLeft, float wave)
    {
        float x = StageMap.XOfWave(wave);
        Group("P_Walkers").Add(StageMap.At(x + OutOfSight, BackOfFloor, new XElement(
            nameof(Tov_MapNPCPoint),
            new XAttribute("npcID", number),
            new XAttribute("npcObject", $"field/{template}"),
            new XAttribute("speed", speed.ToString(CultureInfo.InvariantCulture)),
            toLeft ? new XAttribute("toLeft", "yes") : null)));
        if (events.Element(nameof(Tov_NPCEvent)) == null)
        {
            events.Add(new XElement(nameof(Tov_NPCEvent), new XAttribute("eventName", "NPCEvent")));
        }

        Trigger(x, "NPCEvent", number);
    }

    /// <summary>Takes the last soldiers out of the first wave. They come when the squad is half way to the second one.</summary>
    private void Ambush(int count)
    {
        // The wave's points stand in the order of the list, which begins with them.
        bool IsSoldier(XElement point, int i) => units[i].unitType != (int)Tov_MapUnitPoint.MapUnitType.Hero;
        XElement[] hidden = [.. StageMap.Find(map, "P_Enemy1").Elements().Where(IsSoldier).TakeLast(count)];
        if (hidden.Length < count)
        {
            throw new FormatException($"an ambush needs {count} soldiers, but the first wave has only {hidden.Length}");
        }

        float x = StageMap.XOfWave(1.5f);
        XElement group = Group("P_Ambush");

        // A little beyond the edge of sight they stand behind each other, a world unit apart, on three heights of the field.
        const int Heights = 3;
        const float BeyondEdge = 0.5f, Highest = -1.4f, Distance = 0.9f;
        float first = x + OutOfSight + BeyondEdge;
        for (int i = 0; i < hidden.Length; i++)
        {
            hidden[i].Remove();
            group.Add(StageMap.At(first + i, Highest - (i % Heights * Distance), hidden[i].Elements()));
        }

        // The first step of such an event comes by itself, so it brings nobody.
        events.Add(new XElement(
            nameof(Tov_LoadEvent),
            new XAttribute("eventName", "AmbushEvent"),
            new XElement(nameof(Tov_LoadEvent.squence), new XElement("entry"), new XElement("entry", new XAttribute("groups", "#P_Ambush")))));
        Trigger(x, "AmbushEvent", param: 0);
    }

    /// <summary>A group of the map's points, which is made if it isn't there.</summary>
    private XElement Group(string name)
    {
        XElement? group = points.Elements().FirstOrDefault(o => (string?)o.Attribute("id") == name);
        if (group == null)
        {
            group = new XElement("object", new XAttribute("id", name));
            points.Add(group);
        }

        return group;
    }

    /// <summary>Adds a trigger that starts an event when the squad comes to x.</summary>
    /// <param name="param">What the event is told, such as the number of a walker.</param>
    private void Trigger(float x, string name, int param) => events.Add(new XElement(
        "use",
        new XAttribute("template", "field/trigger"),
        new XAttribute("at", string.Create(CultureInfo.InvariantCulture, $"{x:0.##} -2")),
        new XAttribute("event", name),
        new XAttribute("param", param)));
}
