namespace Stagecraft;

/// <summary>How letters are painted. Each text style has a material of its own name.</summary>
/// <param name="Name">The name of the style that it belongs to.</param>
/// <param name="Colour">The colour of the letters.</param>
/// <param name="Edge">The colour of an edge around the letters, or null for none.</param>
/// <param name="EdgeWidth">The width of the edge on both sides together, as a part of the size.</param>
/// <param name="Drop">The colour of a hard shadow below the letters, or null for none.</param>
public sealed record TextMaterial(string Name, Colour Colour, Colour? Edge = null, float EdgeWidth = 0, Colour? Drop = null)
{
    /// <summary>One of the further materials that come with the program's typefaces, or null when there is none at that path.</summary>
    public static TextMaterial? Load(Stage stage, string path) => TextStyles.Of(stage).Materials.GetValueOrDefault(path);
}
