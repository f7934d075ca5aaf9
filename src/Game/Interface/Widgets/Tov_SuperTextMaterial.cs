using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Gives the letters of a label a rim of paper, like that of every figure in the game, so that they can be read on a landscape. For that it replaces
/// the label's material by the built-in one of the same name under "Fonts/".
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
