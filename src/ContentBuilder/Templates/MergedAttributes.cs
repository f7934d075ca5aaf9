using System.Xml.Linq;

namespace ContentBuilder.Templates;

/// <summary>
/// The attributes of one object from all elements that may set them. If it is the root of a shared piece, those are also the uses of the piece, which win over
/// the piece itself. So the outermost use is added first and the object last, and an attribute that is set already stays.
/// </summary>
internal sealed class MergedAttributes
{
    private readonly Dictionary<string, (string Value, SourcePlace Origin)> attributes = [];

    /// <summary>Adds those attributes of an element that nothing before it has decided.</summary>
    public void Add(XElement element, PieceScope scope)
    {
        string[] decided = [.. attributes.Keys];
        bool isStretched = decided.Contains("stretch");
        bool isPlaced = decided.Contains("size") || decided.Contains("anchor");
        foreach (XAttribute attribute in element.Attributes())
        {
            string name = attribute.Name.LocalName;
            string value = scope.Fill(attribute).Text;

            // A use that stretches the piece replaces its size and its place. One that gives it a size or an anchor ends its stretching.
            bool isRuledOut = (isStretched && (name is "size" or "anchor" or "at")) || (isPlaced && name == "stretch");
            if (value.Length == 0 || decided.Contains(name) || isRuledOut || !PieceScope.ObjectAttributes.Contains(name))
            {
                continue;
            }

            attributes[name] = (name == "id" ? scope.Flat(value) : value, scope.At(attribute));
            if (name == "id" && !decided.Contains("name"))
            {
                // The id is the object's name too, unless the same element gives it another one.
                attributes.TryAdd("name", (value, scope.At(attribute)));
            }
        }
    }

    /// <summary>Names the object, unless it has a name already.</summary>
    public void SetNameIfMissing(string name, SourcePlace origin) => attributes.TryAdd("name", (name, origin));

    /// <summary>Writes what was said, anchors before sizes and the position last, as they build on each other.</summary>
    public void Write(FlatTemplate flat)
    {
        foreach (string name in PieceScope.ObjectAttributes)
        {
            if (attributes.TryGetValue(name, out (string Value, SourcePlace Origin) attribute))
            {
                flat.Attribute(name, attribute.Value, attribute.Origin);
            }
        }
    }
}
