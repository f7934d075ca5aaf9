using System.Collections;
using System.Numerics;
using System.Reflection;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;

namespace Stagecraft;

/// <summary>
/// Builds an object tree from a template's source, in which shared pieces are already included. See docs/content.md for how it is written.
/// A problem is told with its line and leaves out only what it touches.
/// </summary>
internal sealed partial class TemplateReader(Func<Type, string, string, object?> findAsset, Action<int, string> problem)
{
    private readonly Dictionary<string, Node> ids = [];
    private readonly List<Action> links = [];

    public Node? Read(string source, string name)
    {
        using var reader = XmlReader.Create(new StringReader(source), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
        return Read(XDocument.Load(reader, LoadOptions.SetLineInfo).Root!, name);
    }

    public Node Read(XElement root, string name)
    {
        ids.Clear();
        links.Clear();
        Node node = ReadObject(root, parent: null);
        node.Name = (string?)root.Attribute("name") ?? name;
        foreach (Action link in links)
        {
            link();
        }

        return node;
    }

    private Node ReadObject(XElement element, Node? parent)
    {
        string? id = (string?)element.Attribute("id");
        var node = new Node((string?)element.Attribute("name") ?? id ?? "Node") { Layer = parent?.Layer ?? 0 };
        if (id != null && !ids.TryAdd(id, node))
        {
            Tell(element, $"id '{id}' stands twice.");
        }

        node.SetParent(parent, keepWorld: false);
        if (parent?.Place != null && element.Attribute("size") == null && element.Attribute("stretch") == null && element.Attribute("world") == null)
        {
            node.UsePlace().Size = Vector2.Zero;
        }

        foreach (XAttribute attribute in element.Attributes())
        {
            Try(attribute, () => Place(node, attribute.Name.LocalName, attribute.Value));
        }

        // After anchors and pivot, which move it.
        if (element.Attribute("at") is { } at)
        {
            Try(at, () => SetPosition(node, (Vector2)Values.Parse(typeof(Vector2), at.Value)));
        }

        foreach (XElement child in element.Elements())
        {
            if (child.Name.LocalName == "object")
            {
                ReadObject(child, node);
            }
            else
            {
                ReadComponent(child, node);
            }
        }

        return node;
    }

    private static void SetPosition(Node node, Vector2 position)
    {
        if (node.Place != null)
        {
            node.Place.Position = position;
        }
        else
        {
            node.LocalPosition = position;
        }
    }

    private static void Place(Node node, string attribute, string value)
    {
        switch (attribute)
        {
            case "id" or "name" or "at" or "world":
                break;
            case "size":
                node.UsePlace().Size = (Vector2)Values.Parse(typeof(Vector2), value);
                break;
            case "anchor":
                float[] anchor = Values.Numbers(value, 2, 4);
                node.UsePlace().AnchorMin = new Vector2(anchor[0], anchor[1]);
                node.UsePlace().AnchorMax = new Vector2(anchor[^2], anchor[^1]);
                break;
            case "pivot":
                node.UsePlace().Pivot = (Vector2)Values.Parse(typeof(Vector2), value);
                break;
            case "stretch":
                var sides = (Vector4)Values.Parse(typeof(Vector4), value);
                node.UsePlace().Stretch(sides.X, sides.Y, sides.Z, sides.W);
                break;
            case "turn":
                node.LocalRotation = node.LocalRotation with { Z = (float)Values.Parse(typeof(float), value) };
                break;
            case "flip":
                node.LocalRotation = node.LocalRotation with { Y = (bool)Values.Parse(typeof(bool), value) ? 180 : 0 };
                break;
            case "scale":
                node.LocalScale = (Vector2)Values.Parse(typeof(Vector2), value);
                break;
            case "active":
                node.SetActive((bool)Values.Parse(typeof(bool), value));
                break;
            case "tag":
                node.Tag = value;
                break;
            case "layer":
                int layer = int.TryParse(value, out int number) ? number : Layers.Number(value);
                node.Layer = layer >= 0 ? layer : throw new FormatException($"There is no layer '{value}'.");
                break;
            case "survives":
                node.SurvivesScenes = (bool)Values.Parse(typeof(bool), value);
                break;
            default:
                throw new FormatException($"An object has no '{attribute}'.");
        }
    }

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

    /// <summary>A record, a list or a map that stands as an element.</summary>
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
                list.Add(item.IsValueType ? Activator.CreateInstance(item) : null);
            }

            int place = i;
            ReadItem(elements[i], item, value => list[place] = value);
        }

        return list;
    }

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

    /// <summary>References need the whole tree, so values are set at the end; plain ones could go at once but keep the order.</summary>
    private void SetLater(XObject place, object owner, Field field, string text) =>
        links.Add(() => Try(place, () => field.Set(owner, ReadValue(field.Type, text))));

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

        if (type.IsSubclassOf(typeof(Component)) || (type == typeof(Node) && text.StartsWith('#')))
        {
            Node node = Target(text.TrimStart('#'));
            return type == typeof(Node) ? node
                : node.Components.FirstOrDefault(type.IsInstanceOfType) ?? throw new FormatException($"'{text}' carries no {type.Name}.");
        }

        if (type == typeof(Node) || type == typeof(Sprite) || type == typeof(SoundClip) || type == typeof(AnimationGraph))
        {
            int slash = text.IndexOf('/');
            return slash < 0
                ? throw new FormatException($"'{text}' is not written as package/name.")
                : findAsset(type, text[..slash], text[(slash + 1)..]) ?? throw new FormatException($"There is no {type.Name} '{text}'.");
        }

        return Values.Parse(type, text);
    }

    /// <summary>"menu.ShopMenu(2); sound.Play()": ids, public methods and constants.</summary>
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
            (Component Component, MethodInfo Method)? found = node.Components
                .SelectMany(component => component.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public).Select(method => (component, method)))
                .Where(pair => pair.method.Name == name && pair.method.GetParameters().Length == values.Length)
                .Select(pair => ((Component, MethodInfo)?)pair)
                .FirstOrDefault();
            if (found is not { } target)
            {
                throw new FormatException($"'{match.Groups["id"].Value}' has no public method {name} with {values.Length} values.");
            }

            ParameterInfo[] parameters = target.Method.GetParameters();
            signal.Bind(new BoundCall(target.Component, target.Method, [.. values.Select((value, i) => ReadValue(parameters[i].ParameterType, value.Trim('\'')))]));
        }

        return signal;
    }

    private Node Target(string id) => ids.TryGetValue(id, out Node? node) ? node : throw new FormatException($"There is no id '{id}'.");

    private Field? FindField(XObject place, object owner, string name)
    {
        Field? field = Fields.Find(owner.GetType(), name);
        if (field == null)
        {
            Tell(place, $"{owner.GetType().Name} has no field '{name}'.");
        }

        return field;
    }

    /// <summary>What a list, an array or a map holds; null for everything else.</summary>
    private static Type? ItemType(Type type) => type.IsArray ? type.GetElementType()
        : type.IsGenericType && typeof(ICollection).IsAssignableFrom(type) ? type.GetGenericArguments()[^1]
        : null;

    private void Try(XObject place, Action read)
    {
        try
        {
            read();
        }
        catch (Exception fault) when (fault is FormatException or ArgumentException or InvalidCastException or MissingMethodException)
        {
            Tell(place, fault.Message);
        }
    }

    private void Tell(XObject place, string what) => problem(((IXmlLineInfo)place).LineNumber, what);

    [GeneratedRegex(@"^(?<id>[\w-]+)\.(?<method>\w+)\((?<values>[^)]*)\)$")]
    private static partial Regex CallPattern();
}
