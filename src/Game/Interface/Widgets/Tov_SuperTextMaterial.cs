using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Gives the letters of a label a rim of paper, so that they can be read on a landscape. Each text style has a material, which paints its letters, and a
/// second one with such a rim. A style's second material has the same name with "Fonts/" before it.
/// </summary>
public sealed class Tov_SuperTextMaterial : Component
{
    private const string Folder = "Fonts/";

    protected override void OnStarted()
    {
        if (Get<Text>() is not { } label)
        {
            return;
        }

        if (TextMaterial.Load(Stage, Folder + label.Material.Name) is { } withRim)
        {
            label.Material = withRim;
        }
        else
        {
            Log.Error($"{Node.Path}: there is no text material {Folder}{label.Material.Name}.");
        }
    }
}
