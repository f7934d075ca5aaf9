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
            // An entry of a map bears its key, which usually is no field of it.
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
    /// Reads a record, a list or a map that stands as an element. A record has to be a class: its attributes are set later, which a struct's copy in the
    /// field wouldn't notice.
    /// </summary>
    private object ReadStructure(XElement element, Type type, object? present)
    {
        Type? item = ItemType(type);
        if (item == null)
        {
            object record = present ?? Activator.CreateInstance(type)!;
            ReadFields(element, record);
            return record;
        }

        if (typeof(IDictionary).IsAssignableFrom(type))
        {
            var map = (IDictionary)Activator.CreateInstance(type)!;
            foreach (XElement entry in element.Elements())
            {
                object key = Values.Parse(type.GetGenericArguments()[0], (string?)entry.Attribute("key") ?? throw new FormatException("An entry needs a key."));
                ReadItem(entry, item, value => map[key] = value);
            }

            return map;
        }

        XElement[] elements = [.. element.Elements()];
        IList list = type.IsArray ? Array.CreateInstance(item, elements.Length) : (IList)Activator.CreateInstance(type)!;
        for (int i = 0; i < elements.Length; i++)
        {
            if (!type.IsArray)
            {
                // A place for the entry. A single value is set only at the end, when the whole tree is there.
                list.Add(item.IsValueType ? Activator.CreateInstance(item) : null);
            }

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
            links.Add(() => Try(value, () => set(ReadValue(type, value.Value))));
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
        links.Add(() => Try(place, () => field.Set(owner, ReadValue(field.Type, text))));

    /// <summary>Reads a value that stands as a text: a list, a call, an object or a component of the template, an asset, or a plain value.</summary>
    private object? ReadValue(Type type, string text)
    {
        if (ItemType(type) is { } item && !typeof(IDictionary).IsAssignableFrom(type))
        {
            string[] parts = text.Length == 0 ? [] : text.Split('|');
            IList list = type.IsArray ? Array.CreateInstance(item, parts.Length) : (IList)Activator.CreateInstance(type)!;
            for (int i = 0; i < parts.Length; i++)
            {
                object? value = ReadValue(item, parts[i]);
                if (type.IsArray)
                {
                    list[i] = value;
                }
                else
                {
                    list.Add(value);
                }
            }

            return list;
        }

        if (type == typeof(Signal))
        {
            return ReadSignal(text);
        }

        // An object of this template needs its #, since a text without one names a template of a package. For a component, which is always in this template,
        // the # may be left out.
        if (type.IsSubclassOf(typeof(Component)) || (type == typeof(Node) && text.StartsWith('#')))
        {
            Node node = Target(text.TrimStart('#'));
            return type == typeof(Node) ? node
                : node.Components.FirstOrDefault(type.IsInstanceOfType) ?? throw new FormatException($"'{text}' carries no {type.Name}.");
        }

        bool isAsset = type == typeof(Node) || type == typeof(Sprite) || type == typeof(SoundClip) || type == typeof(AnimationGraph);
        if (isAsset)
        {
            int slash = text.IndexOf('/');
            return slash < 0
                ? throw new FormatException($"'{text}' is not written as package/name.")
                : findAsset(type, text[..slash], text[(slash + 1)..]) ?? throw new FormatException($"There is no {type.Name} '{text}'.");
        }

        return Values.Parse(type, text);
    }

    /// <summary>
    /// Reads calls such as "menu.ShopMenu(2); sound.Play()", which consist of ids, public methods and constants. A text may stand in single quotes, but even
    /// then it can't hold a comma, a semicolon or a closing bracket.
    /// </summary>
    private Signal ReadSignal(string text)
    {
        var signal = new Signal();
        foreach (string call in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            Match match = CallPattern().Match(call);
            if (!match.Success)
            {
                throw new FormatException($"'{call}' is not written as id.Method(values).");
            }

            string[] values = match.Groups["values"].Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
            Node node = Target(match.Groups["id"].Value);
            string name = match.Groups["method"].Value;
            if (FindMethod(node, name, values.Length) is not { } found)
            {
                throw new FormatException($"'{match.Groups["id"].Value}' has no public method {name} with {values.Length} values.");
            }

            ParameterInfo[] parameters = found.Method.GetParameters();
            object?[] arguments = [.. values.Select((value, i) => ReadValue(parameters[i].ParameterType, value.Trim('\'')))];
            signal.Bind(new BoundCall(found.Component, found.Method, arguments));
        }

        return signal;
    }

    /// <summary>The first component with a public method of that name and number of parameters, or null.</summary>
    private static (Component Component, MethodInfo Method)? FindMethod(Node node, string name, int parameters)
    {
        foreach (Component component in node.Components)
        {
            foreach (MethodInfo method in component.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public))
            {
                if (method.Name == name && method.GetParameters().Length == parameters)
                {
                    return (component, method);
                }
            }
        }

        return null;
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

    /// <summary>The type of the entries of a list, an array or a map, or null for anything else.</summary>
    private static Type? ItemType(Type type) => type.IsArray ? type.GetElementType()
        : type.IsGenericType && typeof(ICollection).IsAssignableFrom(type) ? type.GetGenericArguments()[^1]
        : null;

    [GeneratedRegex(@"^(?<id>[\w-]+)\.(?<method>\w+)\((?<values>[^)]*)\)$")]
    private static partial Regex CallPattern();
}
