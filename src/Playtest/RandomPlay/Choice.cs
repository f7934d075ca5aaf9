using System.Text.RegularExpressions;
using Hollin.TovRPG;
using Stagecraft;

namespace Playtest;

/// <summary>Something that a player can press or drag now. The entries of a list are one choice.</summary>
/// <param name="Name">
/// The path of the control without its numbers, so that it stays the same whenever the control shows. A pale button has another name.
/// </param>
/// <param name="Nodes">The control, or all entries that are in view.</param>
internal sealed partial record Choice(string Name, Node[] Nodes)
{
    /// <summary>The most entries of a list that are worth trying.</summary>
    private const int MostVariety = 4;

    /// <summary>Controls that only lead away, which are tried after all others.</summary>
    private static readonly string[] Exits = ["back", "home", "close", "cancel", "dim"];

    /// <summary>The number of presses that count as having tried it once.</summary>
    public int Variety => Math.Min(Nodes.Length, MostVariety);

    /// <summary>How much the control interests a player who doesn't know it, up to 1.</summary>
    public float Appeal => Exits.Contains(Nodes[0].Name) ? 0.1f : 1;

    /// <summary>Everything that a touch would reach.</summary>
    public static Choice[] AllOn(Stage stage) =>
    [
        .. stage.Roots.SelectMany(static root => root.GetAllBelow<Component>())
            .Where(component => TakesTouches(component) && IsUncovered(component, stage))
            .GroupBy(NameOf, static component => component.Node)
            .Select(static alike => new Choice(alike.Key, [.. alike])),
    ];

    /// <summary>Whether a player can press or drag this. The title, and the guild war's ships and ranges, take touches without being controls.</summary>
    private static bool TakesTouches(Component component) =>
        component is (Control { IsUsable: true } and not Scrollbar) or Tov_TitleUI or Tov_WarShip or Tov_RangeCell;

    /// <summary>Whether a touch would reach it and nothing that lies over it.</summary>
    private static bool IsUncovered(Component component, Stage stage) => component switch
    {
        Tov_TitleUI title => title.IsFree(NodeFinder.PointOf(title.Node)),
        ScrollView => WidgetOver(component, stage)?.Node.GetAbove<ScrollView>() == component,
        _ => NodeFinder.ObstacleTo(stage, component.Node) == null,
    };

    private static Graphic? WidgetOver(Component component, Stage stage) => stage.Input.WidgetAt(NodeFinder.PointOf(component.Node));

    private static string NameOf(Component component)
    {
        Node node = component.Node;
        string path = node.Name;
        for (Node? above = node.Parent; above != null && above.Get<Tov_PopupFrame>() == null; above = above.Parent)
        {
            path = $"{above.Name}/{path}";
        }

        // All message boxes are one popup, so what they say tells them apart.
        string message = node.GetAbove<Tov_Popup_Message>() is { } box ? $" \"{NodeFinder.TextOf(box.Node).ReplaceLineEndings(" ")}\"" : "";
        string look = node.Get<ButtonLook>() is { IsReady: false } ? " (pale)" : "";

        // Each tab shows something else, so tabs keep their numbers.
        string name = node.Get<Tab>() != null ? path : Numbers().Replace(path + message, "");
        return name + look;
    }

    /// <summary>The numbers in a name. They are left out, since only they tell the entries of a list apart.</summary>
    [GeneratedRegex(@"[-+ _]?\(?\d[\d,]*\)?")]
    private static partial Regex Numbers();
}
