using CsvHelper;

namespace ContentBuilder.Interface;

/// <summary>How one thing of the game is shown: a line of icons.csv, or an icon that a <see cref="NamedSprite"/> puts on a token.</summary>
/// <param name="Kind">
/// In icons.csv "item", "equipment", "active", "passive", "leader", "condition", "menu", "mission" or "shop". For a named sprite it is the token's shape.
/// </param>
/// <param name="Id">Its number or name in the game.</param>
/// <param name="Icon">Group and name of the drawing; empty for a token that carries letters.</param>
/// <param name="Colours">Pairs like "main=fire" for objects, or "ground=fire" for pictograms on tokens.</param>
/// <param name="Mark">A small icon at a corner, or empty.</param>
/// <param name="Letters">A word on the icon's label, or empty.</param>
[CsvRecord]
internal sealed partial record Thing(string Kind, string Id, string Icon, string Colours = "", string Mark = "", string Letters = "")
{
    /// <summary>The colour of the token under a pictogram, or null for an icon that lies alone.</summary>
    public string? Ground => Colours.Split(' ').FirstOrDefault(static pair => pair.StartsWith("ground=", StringComparison.Ordinal))?["ground=".Length..];

    /// <summary>The shape of the token, which tells players what it is about.</summary>
    public string TokenShape => Kind switch
    {
        "condition" when Ground == "accept" => "good",
        "condition" => "bad",
        _ => Kind,
    };
}
