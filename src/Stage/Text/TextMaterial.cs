namespace Stagecraft;

/// <summary>How letters are painted. Each text style has a material of its own name.</summary>
/// <param name="Name">The name of the style that it belongs to.</param>
/// <param name="Colour">The letters' own.</param>
/// <param name="Edge">Colour around the letters, if any.</param>
/// <param name="EdgeWidth">Of both sides together, as a part of the size.</param>
/// <param name="Drop">Colour of a hard shadow below, if any.</param>
public sealed record TextMaterial(string Name, Colour Colour, Colour? Edge = null, float EdgeWidth = 0, Colour? Drop = null)
{
    /// <summary>One of the further materials that come with the program's typefaces, or null when there is none at that path.</summary>
    public static TextMaterial? Load(Stage stage, string path) => TextStyles.Of(stage).Materials.GetValueOrDefault(path);
}
