/*
 * Turns single templates into gallery pages: each subclass only passes a template's name, which
 * both names the page and picks what Show instantiates.
 */
using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>A template of the package "dev" as it stands.</summary>
internal abstract class DevPage(string template) : GalleryPage
{
    public override string Name => template;

    public override void Show(Stage stage) => Tov_AssetLoader.Instance.InstantiateFromFile("dev", template);
}

internal sealed class WidgetsGalleryPage() : DevPage("widgets");

internal sealed class PiecesGalleryPage() : DevPage("pieces");

internal sealed class HeroIconsGalleryPage() : DevPage("hero-icons")
{
    /// <summary>
    /// The other two pages keep the languages of GalleryPage.
    /// </summary>
    public override string[] Languages => ["en"];
}
