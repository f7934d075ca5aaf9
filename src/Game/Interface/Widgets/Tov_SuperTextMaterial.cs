using Stagecraft;

namespace Hollin.TovRPG;

/// <summary>
/// Gives the letters of a label a rim of paper, so that they can be read on a landscape. For that the label's style needs a second material beside its own,
/// with the same name and "Fonts/" before it. Few styles have one: they stand under "materials" in content/art/interface/text-styles.json.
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
