using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>A screen, popup or unit that the gallery shows with sample data. Every class of this kind is found by itself.</summary>
internal abstract class GalleryPage
{
    /// <summary>File name of its pictures.</summary>
    public abstract string Name { get; }

    /// <summary>Seconds until everything has slid in.</summary>
    public virtual float Settles => 1;

    /// <summary>Window sizes in which it is taken.</summary>
    public virtual (int Width, int Height)[] Shapes => [(1280, 720), (1600, 720), (1024, 768)];

    /// <summary>Languages in which it is taken; pictures without words need one.</summary>
    public virtual string[] Languages => ["ko", "en"];

    /// <summary>Has controls and texts that the gallery looks over.</summary>
    public virtual bool IsChecked => true;

    /// <summary>Names of pictures that follow each other, <see cref="Settles"/> seconds apart; most pages have just one.</summary>
    public virtual string[] Moments => [""];

    /// <summary>All pages, or those whose names begin with one of the names.</summary>
    public static IReadOnlyList<GalleryPage> All(IReadOnlyList<string> names) => [.. OfKind<GalleryPage>()
        .Concat(OfKind<PageFamily>().SelectMany(static family => family.Pages))
        .Where(page => names.Count == 0 || names.Any(name => page.Name.StartsWith(name, StringComparison.OrdinalIgnoreCase)))
        .OrderBy(static page => page.Name, StringComparer.Ordinal)];

    public static void Use(string language)
    {
        new Tov_Language().SetLanguage(language == "ko" ? "Korean" : "English", 0);
        Stage.Current.Preferences.Set(PreferenceKey.Language, language == "ko" ? Tov_UserInfo.Korean : Tov_GameManager.English);
    }

    /// <summary>Puts the page on an empty stage.</summary>
    public abstract void Show(Stage stage);

    /// <summary>The time before one of the moments begins.</summary>
    public virtual void Begin(Stage stage, int moment)
    {
    }

    /// <summary>Those that can be made as they are.</summary>
    private static IEnumerable<T> OfKind<T>() => typeof(GalleryPage).Assembly.GetTypes()
        .Where(static type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract && type.GetConstructor(Type.EmptyTypes) != null)
        .Select(static type => (T)Activator.CreateInstance(type)!);
}
