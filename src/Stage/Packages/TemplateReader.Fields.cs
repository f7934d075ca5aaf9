using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml.Linq;

namespace Stagecraft;

// Components and the values of their fields.
internal sealed partial class TemplateReader
{
    private void ReadComponent(XElement element, Node node)
    {
        if (ComponentTypes.Find(element.Name.LocalName) is not { } type)
        {
            Tell(element, $"There is no component {element.Name.LocalName}.");
            return;
        }

        Component component = node.Add((Component)Activator.CreateInstance(type)!);
        ReadFields(element, component);
    }

    private void ReadFields(XElement element, object owner)
    {
        foreach (XAttribute attribute in element.Attributes())
        {
            // In an entry of a map, "key" is the entry's key, unless its class has a field of that name. A "key" on any other
            // record is passed over too, since nothing here tells the two apart.
            if (attribute.Name.LocalName == "key" && owner is not Component && Fields.Find(owner.GetType(), "key") == null)
            {
                continue;
            }

            if (FindField(attribute, owner, attribute.Name.LocalName) is { } field)
            {
                SetLater(attribute, owner, field, attribute.Value);
            }
        }

        foreach (XElement child in element.Elements())
        {
            if (FindField(child, owner, child.Name.LocalName) is { } field)
            {
                Try(child, () => field.Set(owner, ReadStructure(child, field.Type, field.Get(owner))));
            }
        }
    }

    /// <summary>
    /// Reads a record, a list or a map that stands as an element. A record has to be a class, because its attributes are set only after it has been put into
    /// its field. With a struct, the field would hold a copy without them.
    /// </summary>
    private object ReadStructure(XElement element, Type type, object? present)
    {
        if (ItemType(type) is { } item)
        {
            return IsMap(type) ? ReadMap(element, type, item) : ReadList(element, type, item);
        }

        object record = present ?? Activator.CreateInstance(type)!;
        ReadFields(element, record);
        return record;
    }

    private IDictionary ReadMap(XElement element, Type type, Type item)
    {
        var map = (IDictionary)Activator.CreateInstance(type)!;
        foreach (XElement entry in element.Elements())
        {
            object key = Values.Parse(type.GetGenericArguments()[0], (string?)entry.Attribute("key") ?? throw new FormatException("An entry needs a key."));
            ReadItem(entry, item, value => map[key] = value);
        }

        return map;
    }

    private IList ReadList(XElement element, Type type, Type item)
    {
        XElement[] elements = [.. element.Elements()];
        IList list = EmptyList(type, item, elements.Length);
        for (int i = 0; i < elements.Length; i++)
        {
            int place = i;
            ReadItem(elements[i], item, value => list[place] = value);
        }

        return list;
    }

    /// <summary>Reads an entry of a list or a map: a single value, or a structure of its own.</summary>
    private void ReadItem(XElement element, Type type, Action<object?> set)
    {
        if (element.Attribute("value") is { } value && Fields.Find(type, "value") == null)
        {
            lastSteps.Add(() => Try(value, () => set(ReadValue(type, value.Value))));
        }
        else
        {
            set(ReadStructure(element, type, present: null));
        }
    }

    /// <summary>
    /// Sets a field at the end, since references need the whole tree. Plain values wait too, so that the fields of a component are set in the order in which
    /// they are written.
    /// </summary>
    private void SetLater(XObject place, object owner, Field field, string text) =>
        lastSteps.Add(() => Try(place, () => field.Set(owner, ReadValue(field.Type, text))));

    /// <summary>Reads a value that stands as a text: a list, a call, an object or a component of the template, an asset, or a plain value.</summary>
    private object? ReadValue(Type type, string text)
    {
        if (ItemType(type) is { } item && !IsMap(type))
        {
            string[] parts = text.Length == 0 ? [] : text.Split('|');
            IList list = EmptyList(type, item, parts.Length);
            for (int i = 0; i < parts.Length; i++)
            {
                list[i] = ReadValue(item, parts[i]);
            }

            return list;
        }

        if (type == typeof(Signal))
        {
            return ReadSignal(text);
        }

        // An object of this template needs its #, since a text without one names a template of a package. For a component, which is always in this template,
        // the # may be left out.
        if (type == typeof(Node) && text.StartsWith('#'))
        {
            return Target(text[1..]);
        }

        if (type.IsSubclassOf(typeof(Component)))
        {
            return ComponentOf(text.TrimStart('#'), type);
        }

        bool isAsset = type == typeof(Node) || type == typeof(Sprite) || type == typeof(SoundClip) || type == typeof(AnimationGraph);
        return isAsset ? ReadAsset(type, text) : Values.Parse(type, text);
    }

    private Component ComponentOf(string id, Type type) =>
        Target(id).Components.FirstOrDefault(type.IsInstanceOfType) ?? throw new FormatException($"'{id}' carries no {type.Name}.");

    private object ReadAsset(Type type, string text)
    {
        int slash = text.IndexOf('/');
        if (slash < 0)
        {
            throw new FormatException($"'{text}' is not written as package/name.");
        }

        return findAsset(type, text[..slash], text[(slash + 1)..]) ?? throw new FormatException($"There is no {type.Name} '{text}'.");
    }

    private Field? FindField(XObject place, object owner, string name)
    {
        Field? field = Fields.Find(owner.GetType(), name);
        if (field == null)
        {
            Tell(place, $"{owner.GetType().Name} has no field '{name}'.");
        }

        return field;
    }

    /// <summary>Makes a list or an array with so many empty places. They are filled afterwards, some of them only when the whole tree is there.</summary>
    private static IList EmptyList(Type type, Type item, int length)
    {
        var places = Array.CreateInstance(item, length);
        if (type.IsArray)
        {
            return places;
        }

        var list = (IList)Activator.CreateInstance(type)!;
        foreach (object? place in places)
        {
            list.Add(place);
        }

        return list;
    }

    private static bool IsMap(Type type) => typeof(IDictionary).IsAssignableFrom(type);

    /// <summary>The type of the entries of a list, an array or a map, or null for anything else.</summary>
    private static Type? ItemType(Type type) => type.IsArray ? type.GetElementType()
        : type.IsGenericType && typeof(ICollection).IsAssignableFrom(type) ? type.GetGenericArguments()[^1]
        : null;
}
