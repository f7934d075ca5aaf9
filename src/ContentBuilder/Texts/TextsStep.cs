/*
 * Writes each table that GameTexts has read once per language, as XML under the same asset name in
 * both packages.
 */
using System.Xml.Linq;
using ContentBuilder.Building;

namespace ContentBuilder.Texts;

/// <summary>Joins the texts of all features into the three tables of each language: packages "korean" and "english".</summary>
internal sealed class TextsStep : IStep
{
    public string Name => "texts";

    public IEnumerable<string> Inputs => [GameTexts.Folder];

    public void Make(string root, Output output)
    {
        // The constructor reads and checks everything; a missing language only goes to
        // output.Problem, so the tables may have gaps.
        var texts = new GameTexts(root, output.Problem);
        foreach ((string asset, SortedDictionary<string, GameText> table) in texts.Tables)
        {
            output.Add("korean", $"text/{asset}", Join("Korean", table, static text => text.Korean));
            output.Add("english", $"text/{asset}", Join("English", table, static text => text.English));
        }
    }

    /// <summary>
    /// Entries keep the ordinal order of their keys. XElement skips null content, so a missing text
    /// leaves an element with only its name.
    /// </summary>
    private static string Join(string language, SortedDictionary<string, GameText> table, Func<GameText, string?> pick) =>
        new XElement("Languages", new XElement(language, table.Select(entry =>
            new XElement("text", new XAttribute("name", entry.Key), pick(entry.Value))))).ToString(SaveOptions.DisableFormatting);
}
