using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// For a label that lies on a landscape instead of on paper. It replaces the label's material by the built-in one of the same name under "Fonts/",
/// which gives the letters a rim of paper, as every figure of the game has.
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

        if (TextMaterial.Load(Stage, Folder + label.Material.Name) is { } material)
        {
            label.Material = material;
        }
        else
        {
            Log.Error($"{Node.Path}: there is no text material {Folder}{label.Material.Name}.");
        }
    }
}
