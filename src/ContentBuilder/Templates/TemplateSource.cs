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
