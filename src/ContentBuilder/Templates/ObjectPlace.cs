using System.Xml.Linq;

namespace ContentBuilder.Templates;

/// <summary>What stands on an object: its own attributes, and before them those of the uses that bring it in.</summary>
internal sealed class ObjectPlace
{
    private readonly Dictionary<string, (string Value, Origin Origin)> attributes = [];

    /// <summary>Adds the attributes of an element that no use has decided yet.</summary>
    public void Add(XElement element, PieceScope scope)
    {
        string[] decided = [.. attributes.Keys];
        bool isStretched = decided.Contains("stretch");
        bool isPlaced = decided.Contains("size") || decided.Contains("anchor");
        foreach (XAttribute attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            string value = scope.Fill(attribute).Text;
            bool isDecided = decided.Contains(name) || (isStretched && name is "size" or "anchor" or "at") || (isPlaced && name == "stretch");
            if (value.Length == 0 || isDecided || !PieceScope.ObjectAttributes.Contains(name))
            {
                continue;
            }

            attributes[name] = (name == "id" ? scope.Flat(value) : value, scope.At(attribute));
            if (name == "id" && !decided.Contains("name"))
            {
                attributes.TryAdd("name", (value, scope.At(attribute)));
            }
        }
    }

    /// <summary>Names the object, unless it has a name already.</summary>
    public void SetName(string name, Origin origin) => attributes.TryAdd("name", (name, origin));

    /// <summary>Writes what was said, anchors before sizes and the position last, as they build on each other.</summary>
    public void Write(FlatTemplate flat)
    {
        foreach (string name in PieceScope.ObjectAttributes)
        {
            if (attributes.TryGetValue(name, out (string Value, Origin Origin) attribute))
            {
                flat.Attribute(name, attribute.Value, attribute.Origin);
            }
        }
    }
}
