namespace ContentBuilder.Paper;

/// <summary>The files from which landscapes, effects and the things on the field are made.</summary>
internal static class StageArt
{
    public const string Folder = "content/art/stages";

    /// <summary>The folder of the drawings, for a <see cref="PieceFolder"/>.</summary>
    public const string Pieces = $"{Folder}/pieces";

    /// <summary>The themes of the landscapes. Their basic colours are those of all other pieces too.</summary>
    public const string Themes = $"{Folder}/themes.json";
}
