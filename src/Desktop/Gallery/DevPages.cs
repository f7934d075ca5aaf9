/*
 * Instantiates templates as gallery pages without filling in data, where the drop icons also get a
 * shape, a time and a list of moments of their own.
 */
namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>Templates of the package "dev" as they stand.</summary>
internal sealed class DevPages : PageFamily
{
    public override IEnumerable<GalleryPage> Pages =>
    [
        Page("widgets", "ko", "en"),
        Page("pieces", "ko", "en"),
        Page("hero-icons", "en"),
        new SamplePage("drop-icons", static _ => Tov_AssetLoader.Instance.InstantiateFromFile("dev", "drop-icons"))
        {
            Seconds = 0.55f,
            Shapes = [(1280, 720)],
            Languages = ["en"],
            Moments = ["-rising", "-fading", "-gone"],
        },
    ];

    /// <summary>
    /// The template's name serves as the page's name too, so renaming one renames the other.
    /// </summary>
    private static SamplePage Page(string template, params string[] languages) =>
        new(template, _ => Tov_AssetLoader.Instance.InstantiateFromFile("dev", template)) { Languages = languages };
}
