using System.Xml;
using System.Xml.Linq;
using Hollin.TovRPG;

namespace ContentBuilder.Maps;

/// <summary>Finds faults of a stage's map with which its battle couldn't begin or would never end.</summary>
internal static class MapCheck
{
    /// <summary>The reference to the squad's group, which the formation fills.</summary>
    private const string TheSquad = $"#{Squad.Group}";

    public static IEnumerable<string> Faults(XElement map)
    {
        XElement[] events = [.. map.Descendants().Where(static element => element.Attribute("eventName") != null)];
        foreach (XElement twin in events.GroupBy(Name).SelectMany(static same => same.Skip(1)))
        {
            yield return At(twin, $"there are two events {Name(twin)}");
        }

        HashSet<string> names = [.. events.Select(Name)];
        foreach (XElement trigger in map.Descendants("use").Where(trigger => trigger.Attribute("event") is { } wanted && !names.Contains(wanted.Value)))
        {
            yield return At(trigger, $"no event is called {trigger.Attribute("event")!.Value}");
        }

        // The rules of the campaign call these two events by their names.
        XElement? Find(string kind, string name) => Array.Find(events, found => found.Name == kind && Name(found) == name);
        XElement? march = Find(nameof(Tov_UnitMoveEvent), Tov_EventManager.SquadEvent);
        if ((string?)march?.Element(nameof(Tov_UnitMoveEvent.squence))?.Element("entry")?.Attribute("groups") != TheSquad)
        {
            string wanted = $"a {nameof(Tov_UnitMoveEvent)} called {Tov_EventManager.SquadEvent}, whose first step is {TheSquad}";
            yield return At(march ?? map, $"the battle can't begin without {wanted}");
        }

        XElement[] bosses = [.. UnitPoint.Bosses(map)];

        // A point stands on an object of its own, which lies in that of the group.
        if (bosses is not [{ Parent.Parent: { } group }] || (string?)group.Attribute("id") != Squad.BossGroup)
        {
            yield return At(map, $"there must be one boss in the map, in {Squad.BossGroup}, or the battle never ends");
            yield break;
        }

        if (Find(nameof(Tov_BossEvent), Tov_EventManager.BossEvent) is not { } entrance)
        {
            yield return At(map, $"the boss never comes without a {nameof(Tov_BossEvent)} called {Tov_EventManager.BossEvent}");
            yield break;
        }

        // The boss and its escort count as enemies from the start, though nobody sees them yet.
        int groupSize = group.Elements().Count();
        if ((int?)entrance.Attribute("eventCount") is not { } count || count < groupSize)
        {
            yield return At(entrance, $"eventCount must be at least {groupSize}, the size of the boss's own group, or the boss never comes");
        }
    }

    private static string Name(XElement found) => found.Attribute("eventName")!.Value;

    private static string At(XElement element, string fault) => $"({((IXmlLineInfo)element).LineNumber}): {fault}";
}
