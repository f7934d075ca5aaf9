using Stagecraft;

namespace Hollin.TovRPG.Desktop.Gallery;

internal sealed class DropIconsGalleryPage : GalleryPage
{
    public override string Name => "drop-icons";

    public override float Settles => 0.55f;

    public override (int Width, int Height)[] Shapes => [(1280, 720)];

    public override string[] Languages => ["en"];

    public override string[] Moments => ["-rising", "-fading", "-gone"];

    public override void Show(Stage stage) => Tov_AssetLoader.Instance.InstantiateFromFile("dev", "drop-icons");
}
