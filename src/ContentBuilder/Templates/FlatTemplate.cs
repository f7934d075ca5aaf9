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
    private readonly List<SourcePlace> origins = [];

    /// <summary>Attributes that an element doesn't have because their value came out empty, each with the line of its element.</summary>
    private readonly HashSet<(int ElementLine, string Attribute)> leftOut = [];

    /// <summary>The length of the text when the last start tag was written. As long as it stays the same, that element is empty.</summary>
    private int endOfStartTag;

    public string Text => text.ToString();

    /// <summary>The number of the last line, from 1.</summary>
    public int LastLine => origins.Count;

    /// <summary>Where a line was written.</summary>
    public SourcePlace At(int line) => origins[Math.Clamp(line, 1, origins.Count) - 1];

    /// <summary>Whether an element lacks an attribute because its value came out empty, and not because the template never had it.</summary>
    public bool IsLeftOut(int elementLine, string attribute) => leftOut.Contains((elementLine, attribute.ToLowerInvariant()));

    public void Open(string element, SourcePlace origin)
    {
        BeginLine(origin);
        text.Append('<').Append(element);
    }

    public void Attribute(string name, string value, SourcePlace origin)
    {
        BeginLine(origin);
        text.Append(name).Append("=\"").Append(SecurityElement.Escape(value).Replace("\n", "&#10;").Replace("\t", "&#9;")).Append('"');
    }

    /// <summary>Notes that an attribute isn't written, since its value came out empty.</summary>
    public void LeaveOut(int elementLine, string attribute) => leftOut.Add((elementLine, attribute.ToLowerInvariant()));

    public void EndAttributes()
    {
        text.Append('>');
        endOfStartTag = text.Length;
    }

    /// <summary>Ends an element, in the short form if there is nothing in it.</summary>
    public void Close(string element)
    {
        if (text.Length == endOfStartTag)
        {
            text.Insert(text.Length - 1, '/');
        }
        else
        {
            text.Append("</").Append(element).Append('>');
        }
    }

    /// <summary>Begins a line.</summary>
    private void BeginLine(SourcePlace origin)
    {
        if (origins.Count > 0)
        {
            text.Append('\n');
        }

        origins.Add(origin);
    }
}
