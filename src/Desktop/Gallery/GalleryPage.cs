using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>
/// One screen in one state. A <see cref="GamePage"/> plays the real game to get there, and a <see cref="SamplePage"/> fills a template with sample data.
/// </summary>
/// <param name="name">File name of its pictures.</param>
internal abstract class GalleryPage(string name)
{
    public string Name => name;

    /// <summary>Game seconds until everything has slid in and the picture is taken.</summary>
    public float Seconds { get; init; } = 1;

    /// <summary>Window sizes in which it is taken.</summary>
    public (int Width, int Height)[] Shapes { get; init; } = [(1280, 720), (1600, 720), (1024, 768)];

    /// <summary>The languages in which pictures are taken. A page without words needs only one.</summary>
    public string[] Languages { get; init; } = ["ko", "en"];

    /// <summary>Whether the gallery checks the page's controls and texts.</summary>
    public bool ChecksControls { get; init; } = true;

    /// <summary>
    /// What follows the page's name in the names of its pictures. They are taken one after the other, each after <see cref="Seconds"/>. Most pages have just one.
    /// </summary>
    public string[] Moments { get; init; } = [""];

    /// <summary>Called before the seconds of each picture begin, with its index in <see cref="Moments"/>.</summary>
    public Action<Stage, int>? Begin { get; init; }

    /// <summary>All pages, or those whose names begin with one of the names.</summary>
    public static IReadOnlyList<GalleryPage> All(IReadOnlyList<string> names) => [.. typeof(PageFamily).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(PageFamily)))
        .SelectMany(static type => ((PageFamily)Activator.CreateInstance(type)!).Pages)
        .Where(page => names.Count == 0 || names.Any(name => page.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase)))
        .OrderBy(static page => page.Name, StringComparer.Ordinal)];

    /// <summary>Sets the language of the present stage's texts.</summary>
    /// <param name="language">"ko" or "en".</param>
    public static void UseLanguage(string language)
    {
        // A new set of texts takes the place of the stage's present one by itself.
        new Tov_Language().SetLanguage(language == "ko" ? "Korean" : "English");
        Stage.Current.Preferences.Set(PreferenceKey.Language, language == "ko" ? Tov_UserInfo.Korean : Tov_UserInfo.English);
    }
}
