using System.Xml.Linq;
using Stagecraft;

namespace ContentBuilder.Templates;

/// <summary>Puts shared pieces in place of the &lt;use&gt; elements. docs/content.md tells what they may say.</summary>
internal sealed class Flattener(Func<string, TemplateSource?> find, Action<SourcePlace, string> problem)
{
    private readonly FlatTemplate flat = new();

    public FlatTemplate Flatten(TemplateSource source)
    {
        var scope = new PieceScope(source, use: null, given: [], outer: null, flatId: null, find, problem);
        var attributes = new MergedAttributes();

        // The template keeps its own name, whatever id its root has, and whatever piece stands in the root's place.
        attributes.SetNameIfMissing((string?)source.Root.Attribute("name") ?? source.Name, scope.At(source.Root));
        WriteObject(source.Root, scope, attributes);
        return flat;
    }

    /// <summary>Writes an object, or the root of the piece that stands in its place.</summary>
    /// <param name="element">An object or a use.</param>
    /// <param name="scope">The template in which it stands.</param>
    /// <param name="attributes">What the uses of the template say about the object. That replaces the object's own attributes.</param>
    private void WriteObject(XElement element, PieceScope scope, MergedAttributes attributes)
    {
        if (IsLeftOut(element, scope))
        {
            return;
        }

        if (element.Attribute("anchor") is { } anchor && element.Attribute("stretch") != null)
        {
            problem(scope.At(anchor), "What stretches over its parent has no anchor; an area of the parent is filled by anchor and size 0.");
        }

        attributes.Add(element, scope);
        if (element.Name.LocalName == "use")
        {
            if (scope.Piece(element) is { } piece)
            {
                WriteObject(piece.Source.Root, piece, attributes);
            }

            return;
        }

        if (element.Name.LocalName != "object")
        {
            problem(scope.At(element), $"A template is an object or uses another template, not <{element.Name.LocalName}>.");
            return;
        }

        flat.Open("object", scope.At(element));
        if (element == scope.Source.Root)
        {
            // A piece that nobody has named is called like its template.
            attributes.SetNameIfMissing(scope.Source.Name, scope.At(element));
        }

        attributes.Write(flat);
        flat.EndAttributes();
        WriteContents(element, scope);
        if (element == scope.Source.Root && !scope.HasSlot)
        {
            WriteContentsOfUse(scope);
        }

        flat.Close("object");
    }

    private void WriteContents(XElement parent, PieceScope scope)
    {
        RefuseText(parent, scope);
        foreach (XElement child in parent.Elements())
        {
            if (child.Name.LocalName is "object" or "use")
            {
                WriteObject(child, scope, new MergedAttributes());
            }
            else if (PieceScope.IsSlot(child))
            {
                WriteContentsOfUse(scope);
            }
            else
            {
                WriteFields(child, scope, ComponentTypes.Find(child.Name.LocalName));
            }
        }
    }

    /// <summary>
    /// Writes the elements inside the use that brings the template in. They come where the template says &lt;contents/&gt;, or else at the end of its root.
    /// </summary>
    private void WriteContentsOfUse(PieceScope scope)
    {
        if (scope is not { Use: { } use, Outer: { } outer })
        {
            return;
        }

        WriteContents(use, outer);

        // A template whose root is a use has no object of its own, so what stands inside a use of that template comes here too.
        if (use == outer.Source.Root && !outer.HasSlot)
        {
            WriteContentsOfUse(outer);
        }
    }

    /// <summary>Writes a component, or a record, list or map inside it.</summary>
    private void WriteFields(XElement element, PieceScope scope, Type? type)
    {
        if (IsLeftOut(element, scope))
        {
            return;
        }

        string name = element.Name.LocalName;
        flat.Open(name, scope.At(element));
        int line = flat.LastLine;
        foreach (XAttribute attribute in element.Attributes().Where(static attribute => attribute.Name.LocalName != "when"))
        {
            string field = attribute.Name.LocalName;
            ScopedText value = scope.Fill(attribute);
            if (value.Text.Length == 0 && attribute.Value.Length > 0)
            {
                // Nobody has filled the {attribute} in, so the field keeps its usual value. The check of the template must know that this is meant.
                flat.LeaveOut(line, field);
                continue;
            }

            // The entries of a list of plain values have them in the attribute "value".
            Type? fieldType = TypeOf(type, field) ?? (field == "value" ? type : null);
            flat.Attribute(field, References.Repoint(value, fieldType), scope.At(attribute));
        }

        flat.EndAttributes();
        RefuseText(element, scope);
        foreach (XElement child in element.Elements())
        {
            // A list or a map holds its entries, and everything else its fields.
            WriteFields(child, scope, References.ItemType(type) ?? TypeOf(type, child.Name.LocalName));
        }

        flat.Close(name);
    }

    /// <summary>The type of a field, or null if its owner is unknown or has no such field.</summary>
    private static Type? TypeOf(Type? owner, string field) => owner == null ? null : Fields.Find(owner, field)?.Type;

    /// <summary>Tells a text between the elements, where it means nothing.</summary>
    private void RefuseText(XElement element, PieceScope scope)
    {
        if (element.Nodes().OfType<XText>().FirstOrDefault() is { } text)
        {
            problem(scope.At(text), $"'{text.Value.Trim()}' stands between the elements; values are written as attributes.");
        }
    }

    /// <summary>Whether the element has a condition ("when") that came out empty.</summary>
    private static bool IsLeftOut(XElement element, PieceScope scope) =>
        element.Attribute("when") is { } when && scope.Fill(when).Text.Length == 0;
}
