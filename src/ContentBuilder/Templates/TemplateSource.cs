using System.Xml;
using System.Xml.Linq;

namespace ContentBuilder.Templates;

/// <summary>A template as it was written.</summary>
/// <param name="Package">The package that holds it.</param>
/// <param name="Name">Its name there.</param>
/// <param name="File">Where it stands, for messages.</param>
/// <param name="Root">Its outermost element, with line numbers.</param>
internal sealed record TemplateSource(string Package, string Name, string File, XElement Root)
{
    public string Path => $"{Package}/{Name}";

    /// <summary>Fails with XmlException.</summary>
    public static TemplateSource Read(string package, string name, string file, Stream source)
    {
        using var reader = XmlReader.Create(source, new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit, IgnoreWhitespace = true });
        return new TemplateSource(package, name, file, XDocument.Load(reader, LoadOptions.SetLineInfo).Root!);
    }
}

/// <summary>Where something was written. Inside a shared piece also the lines that bring it in, from the outermost template inwards.</summary>
internal readonly record struct Origin(string File, int Line, params string[] Uses)
{
    public override string ToString() => $"{File}({Line})";
}

/// <summary>What is wrong with a template.</summary>
internal readonly record struct TemplateFault(Origin Origin, string What)
{
    /// <summary>
    /// The faults in words. One that a shared piece has by itself is told once, for the piece; one that only some of its uses have is told for each of
    /// them.
    /// </summary>
    public static IEnumerable<string> Tell(IEnumerable<TemplateFault> faults)
    {
        Dictionary<string, TemplateFault> byPlace = [];
        foreach (TemplateFault fault in faults)
        {
            byPlace.TryAdd(fault.SeenFrom(0), fault);
        }

        return byPlace.Values
            .Where(fault => !Enumerable.Range(1, fault.Origin.Uses.Length).Any(inner => byPlace.ContainsKey(fault.SeenFrom(inner))))
            .Select(static fault => fault.Origin.Uses is [var user, ..]
                ? $"{user}: {fault.What} (This comes from {fault.Origin}.)"
                : $"{fault.Origin}: {fault.What}");
    }

    /// <param name="first">The use from which one looks inwards.</param>
    private string SeenFrom(int first) => $"{string.Join(' ', Origin.Uses[first..])} {Origin}: {What}";
}
