using System.Security;
using System.Text;

namespace ContentBuilder.Templates;

/// <summary>
/// A template with all shared pieces in place, as it goes into its package. Each element and each attribute begins a line,
/// so that any line leads back to where it was written.
/// </summary>
internal sealed class FlatTemplate
{
    private readonly StringBuilder text = new();

    /// <summary>Where each line was written.</summary>
    private readonly List<Origin> origins = [];

    private readonly HashSet<(int Line, string Attribute)> leftOut = [];

    /// <summary>The place in the text at which the contents of the last opened element begin.</summary>
    private int inside;

    public string Text => text.ToString();

    /// <summary>The number of the last line, from 1.</summary>
    public int LastLine => origins.Count;

    /// <summary>Where a line was written.</summary>
    public Origin At(int line) => origins[Math.Clamp(line, 1, origins.Count) - 1];

    /// <summary>Whether an element has no such attribute only because nobody filled it in.</summary>
    public bool IsLeftOut(int line, string attribute) => leftOut.Contains((line, attribute.ToLowerInvariant()));

    public void Open(string element, Origin origin)
    {
        BeginLine(origin);
        text.Append('<').Append(element);
    }

    public void Attribute(string name, string value, Origin origin)
    {
        BeginLine(origin);
        text.Append(name).Append("=\"").Append(SecurityElement.Escape(value).Replace("\n", "&#10;").Replace("\t", "&#9;")).Append('"');
    }

    /// <summary>Notes an attribute of the element in a line that came out empty.</summary>
    public void LeaveOut(int line, string attribute) => leftOut.Add((line, attribute.ToLowerInvariant()));

    public void EndAttributes()
    {
        text.Append('>');
        inside = text.Length;
    }

    /// <summary>Ends an element, in the short form if there is nothing in it.</summary>
    public void Close(string element)
    {
        if (text.Length == inside)
        {
            text.Insert(text.Length - 1, '/');
        }
        else
        {
            text.Append("</").Append(element).Append('>');
        }
    }

    /// <summary>Begins a line.</summary>
    private void BeginLine(Origin origin)
    {
        if (origins.Count > 0)
        {
            text.Append('\n');
        }

        origins.Add(origin);
    }
}
