using CsvHelper;

namespace ContentBuilder.Interface;

/// <summary>
/// What an icon of the game looks like: a drawing, alone or on a coloured token, with a mark at its corner or a word on it. icons.csv has a line for each item,
/// skill, condition and so on, and a <see cref="NamedSprite"/> can ask for further icons.
/// </summary>
/// <param name="Kind">
/// What the icon stands for: "item", "equipment", "active", "passive", "leader", "condition", "menu", "mission" or "shop". It also decides about the shape
/// of the token, and a named sprite only chooses its shape by it.
/// </param>
/// <param name="Id">Which item, skill or other thing it stands for: its number or name in the game. It is empty for a named sprite.</param>
/// <param name="Icon">Group and name of the drawing, such as "item/gold"; empty for a token that only has letters.</param>
/// <param name="Colours">Pairs like "main=fire", which colour the drawing, or "ground=fire" for a token of that colour under it.</param>
/// <param name="Mark">A small icon at a corner, or empty.</param>
/// <param name="Letters">A word on the icon, or empty.</param>
[CsvRecord]
internal sealed partial record IconDesign(string Kind, string Id, string Icon, string Colours = "", string Mark = "", string Letters = "")
{
    private const string Ground = "ground=";

    /// <summary>The colour of the token under the drawing, or null for an icon without a token.</summary>
    public string? TokenColour => Array.Find(Colours.Split(' '), static pair => pair.StartsWith(Ground, StringComparison.Ordinal))?[Ground.Length..];

    /// <summary>The shape of the token. Conditions that help have the green of "accept", and another shape than those that harm.</summary>
    public string TokenShape => Kind switch
    {
        "condition" when TokenColour == "accept" => "good",
        "condition" => "bad",
        _ => Kind,
    };
}
