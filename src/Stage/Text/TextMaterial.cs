namespace Stagecraft;

/// <summary>How letters are painted. Each text style has a material of its own name, and templates can name one of a few others.</summary>
/// <param name="Name">The name of its style, or its own if it has none.</param>
/// <param name="Colour">The colour of the letters.</param>
/// <param name="Edge">The colour of an edge around the letters, or null for none.</param>
/// <param name="EdgeWidth">The width of the edge on both sides together, as a part of the size.</param>
/// <param name="Drop">The colour of a hard shadow below the letters, or null for none.</param>
public sealed record TextMaterial(string Name, Colour Colour, Colour? Edge = null, float EdgeWidth = 0, Colour? Drop = null)
{
    /// <summary>A material that belongs to no style, by the path under which <see cref="TextStyles"/> lists it, or null if there is none.</summary>
    public static TextMaterial? Load(Stage stage, string path) => TextStyles.Of(stage).Materials.GetValueOrDefault(path);
}
