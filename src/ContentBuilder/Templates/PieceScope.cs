using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder.Templates;

/// <summary>
/// One use of a template: its ids, what fills its {attributes}, and the pieces that it uses itself.
/// <para>
/// A popup may say &lt;use id="ok" template="interface/button"/&gt;, and the button may have an object with the id "label". In the popup that object is called
/// "ok.label". In the flat form, where no use is left, its id is "ok--label".
/// </para>
/// </summary>
internal sealed class PieceScope
{
    /// <summary>
    /// The attributes that any object can have. On a use they go to the piece's root, and all others fill its {attributes}. They are written in this order:
    /// anchors before sizes and the position last, as they build on each other.
    /// </summary>
    public static readonly string[] ObjectAttributes =
        ["id", "name", "anchor", "pivot", "size", "stretch", "turn", "flip", "scale", "active", "tag", "layer", "world", "survives", "at"];

    private static readonly string[] UseAttributes = [.. ObjectAttributes, "template", "when", "defaults"];

    private readonly Func<string, TemplateSource?> find;
    private readonly Action<SourcePlace, string> problem;

    /// <summary>The places of the uses that bring the template in, from the outermost inwards.</summary>
    private readonly string[] uses;

    /// <summary>The ids of the template, and what they are in the flat form.</summary>
    private readonly Dictionary<string, string> ids = [];

    private readonly PieceValues values;

    /// <summary>The pieces that the template uses, by the elements that use them.</summary>
    private readonly Dictionary<XElement, PieceScope> pieces = [];

    /// <param name="source">The template that is used.</param>
    /// <param name="use">The element that uses it; null for a template on its own.</param>
    /// <param name="given">What the use fills in.</param>
    /// <param name="outer">Where the use stands.</param>
    /// <param name="flatId">Id of the root in the flat form; those inside begin with it.</param>
    /// <param name="find">Looks a template up by package/name.</param>
    /// <param name="problem">Told about faults.</param>
    public PieceScope(
        TemplateSource source,
        XElement? use,
        Dictionary<string, GivenValue> given,
        PieceScope? outer,
        string? flatId,
        Func<string, TemplateSource?> find,
        Action<SourcePlace, string> problem)
    {
        Source = source;
        Use = use;
        Outer = outer;
        FlatId = flatId;
        this.find = find;
        this.problem = problem;
        uses = outer == null ? [] : [.. outer.uses, $"{outer.At(use!)}"];
        values = new PieceValues(this, given);

        // A root that is a use itself hands what is unknown here on to its own piece. Otherwise that was given in vain.
        bool handsOn = source.Root.Name.LocalName == "use";
        if (!handsOn)
        {
            foreach ((string name, (_, SourcePlace origin)) in values.Unknown)
            {
                problem(origin, $"{source.Path} has no default for '{name}'.");
            }
        }

        foreach (XElement element in source.Root.DescendantsAndSelf().Where(static element => element.Name.LocalName is "object" or "use"))
        {
            string? flat = NoteId(element);
            if (element.Name.LocalName == "use" && FindPiece(element) is { } piece)
            {
                // A piece without an id still needs ids of its own.
                var scope = new PieceScope(piece, element, ValuesFor(element), this, flat ?? $"{FlatId}-{pieces.Count + 1}", find, problem);
                pieces[element] = scope;
                NoteIdsOf(scope, element);
            }
        }
    }

    public TemplateSource Source { get; }

    /// <summary>The element that uses the template, and the template in which that stands. Null for a template on its own.</summary>
    public XElement? Use { get; }

    /// <inheritdoc cref="Use"/>
    public PieceScope? Outer { get; }

    /// <summary>Whether the template says itself where the elements inside its use go.</summary>
    public bool HasSlot => Source.Root.Descendants().Any(IsSlot);

    /// <summary>The id of the root in the flat form, with which all ids inside begin; null for a template on its own.</summary>
    public string? FlatId { get; }

    /// <summary>Whether an element marks the place for what stands inside the use. Lists of that name inside components are something else.</summary>
    public static bool IsSlot(XElement element) => element.Name.LocalName == "contents" && element.Parent?.Name.LocalName is "object" or "use";

    /// <summary>The piece that an element uses, or null if there is no such template.</summary>
    public PieceScope? Piece(XElement use) => pieces.GetValueOrDefault(use);

    /// <summary>Where an element or attribute of this template was written.</summary>
    public SourcePlace At(XObject place) => new(Source.File, ((IXmlLineInfo)place).LineNumber, uses);

    /// <summary>An id of this template as it reads in the flat form. An unknown one becomes one that leads nowhere.</summary>
    public string Flat(string id) => ids.GetValueOrDefault(id) ?? WithRootId(id);

    /// <summary>The value of an attribute of this template, with its {attributes} filled in.</summary>
    public ScopedText Fill(XAttribute attribute) => values.Fill(attribute.Value, missing => problem(At(attribute), $"{missing} has no default."));

    /// <summary>Notes the id of an object or a use. Returns its id in the flat form, or null if it has none there.</summary>
    private string? NoteId(XElement element)
    {
        string? id = (string?)element.Attribute("id");
        string? flat = id == null ? null : WithRootId(id);
        if (element == Source.Root && FlatId != null)
        {
            // The root stands in the place of the use, and so it has the id of that.
            flat = FlatId;
        }

        if (id != null)
        {
            ids[id] = flat!;
        }

        return flat;
    }

    private string WithRootId(string id) => FlatId == null ? id : $"{FlatId}--{id}";

    /// <summary>The template that an element uses. A wrong one is told, and gives null.</summary>
    private TemplateSource? FindPiece(XElement use)
    {
        string path = use.Attribute("template") is { } template ? Fill(template).Text : "";
        if (find(path) is not { } piece)
        {
            problem(At(use), $"There is no template '{path}'.");
            return null;
        }

        if (IsInside(piece))
        {
            problem(At(use), $"{path} includes itself.");
            return null;
        }

        return piece;
    }

    /// <summary>What a use fills in for its piece.</summary>
    private Dictionary<string, GivenValue> ValuesFor(XElement use)
    {
        Dictionary<string, GivenValue> filledIn = use.Attributes()
            .Where(static attribute => !UseAttributes.Contains(attribute.Name.LocalName))
            .ToDictionary(static attribute => attribute.Name.LocalName, attribute => new GivenValue(Fill(attribute), At(attribute)));
        if (use == Source.Root)
        {
            // This template is nothing but a use of another one, which therefore gets what is unknown here.
            foreach ((string name, GivenValue value) in values.Unknown)
            {
                filledIn[name] = value;
            }
        }

        return filledIn;
    }

    /// <summary>Makes the ids of a piece known here: its "label" as "ok.label", if the use has the id "ok".</summary>
    private void NoteIdsOf(PieceScope piece, XElement use)
    {
        string? id = (string?)use.Attribute("id");
        foreach ((string inner, string flat) in piece.ids)
        {
            if (use == Source.Root)
            {
                // A template that is made of another one takes over its ids.
                ids.TryAdd(inner, flat);
            }
            else if (id != null)
            {
                ids[$"{id}.{inner}"] = flat;
            }
        }
    }

    private bool IsInside(TemplateSource piece) => Source.Path == piece.Path || Outer?.IsInside(piece) == true;
}
