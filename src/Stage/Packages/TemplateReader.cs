using System.Numerics;
using System.Xml;
using System.Xml.Linq;

namespace Stagecraft;

/// <summary>
/// Builds an object tree from a template's source, in which shared pieces are already included. See docs/content.md for how it is written.
/// A problem is told with its line and leaves out only what it touches.
/// </summary>
/// <param name="findAsset">Gives an asset of a type by its package and name, or null.</param>
/// <param name="problem">Takes the line and the description of a problem.</param>
internal sealed partial class TemplateReader(Func<Type, string, string, object?> findAsset, Action<int, string> problem)
{
    private readonly Dictionary<string, Node> ids = [];

    /// <summary>The steps that have to wait until the whole tree is there.</summary>
    private readonly List<Action> lastSteps = [];

    public Node Read(string source, string name)
    {
        using var reader = XmlReader.Create(new StringReader(source), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
        return Read(XDocument.Load(reader, LoadOptions.SetLineInfo).Root!, name);
    }

    public Node Read(XElement root, string name)
    {
        ids.Clear();
        lastSteps.Clear();
        Node node = ReadObject(root, parent: null);
        node.Name = (string?)root.Attribute("name") ?? name;
        foreach (Action step in lastSteps)
        {
            step();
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

        // What hangs below a widget is one too, unless it belongs to the world. Until a size is given it is a mere point.
        bool hasSize = element.Attribute("size") != null || element.Attribute("stretch") != null;
        if (parent?.Place != null && !hasSize && element.Attribute("world") == null)
        {
            node.UsePlace().Size = Vector2.Zero;
        }

        foreach (XAttribute attribute in element.Attributes())
        {
            Try(attribute, () => Apply(node, attribute.Name.LocalName, attribute.Value));
        }

        // The position comes last: the other attributes tell whether the object is a widget, and "stretch" moves it.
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

    /// <summary>Does what an attribute of an object says. Some are read elsewhere.</summary>
    private static void Apply(Node node, string attribute, string value)
    {
        switch (attribute)
        {
            case "id" or "name" or "at" or "world":
                break;
            case "size":
                node.UsePlace().Size = (Vector2)Values.Parse(typeof(Vector2), value);
                break;
            case "anchor":
                // Four numbers are the lower left and the upper right anchor. Two are a point for both.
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

    private Node Target(string id) => ids.TryGetValue(id, out Node? node) ? node : throw new FormatException($"There is no id '{id}'.");

    /// <summary>Reads something, and tells what is wrong with it.</summary>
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
}
