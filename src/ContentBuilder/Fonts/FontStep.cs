/*
 * Copies typefaces and licences byte for byte into one package and adds the text styles, reading
 * just the paths that Inputs lists under the root.
 */
using ContentBuilder.Building;
using ContentBuilder.Drawing;

namespace ContentBuilder.Fonts;

/// <summary>Makes the package "fonts": typefaces, their licences, and the text styles that use them.</summary>
public sealed class FontStep : IStep
{
    private const string Package = "fonts";
    private const string Styles = "content/art/interface/text-styles.json";

    public string Name => "fonts";

    public IEnumerable<string> Inputs => [Styles, .. Typefaces.Files.Values, .. Typefaces.Licences.Values];

    public void Make(string root, Output output)
    {
        foreach ((string name, string file) in Typefaces.Files)
        {
            // The table's key names the entry, not the file: "title" becomes "font/title".
            output.Add(Package, $"font/{name}", File.ReadAllBytes(Path.Combine(root, file)));
        }

        foreach ((string name, string file) in Typefaces.Licences)
        {
            output.Add(Package, $"text/{name}", File.ReadAllBytes(Path.Combine(root, file)));
        }

        // The JSON is passed on unparsed, so mistakes in it don't show here.
        output.Add(Package, "text/styles", File.ReadAllText(Path.Combine(root, Styles)));
    }
}
