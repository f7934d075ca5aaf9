using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

/// <summary>A page without a server: a screen, a unit or a landscape that stands by itself.</summary>
/// <param name="name">File name of its pictures.</param>
/// <param name="show">Puts it on an empty stage.</param>
internal sealed class SamplePage(string name, Action<Stage> show) : GalleryPage(name)
{
    public void Show(Stage stage) => show(stage);
}
