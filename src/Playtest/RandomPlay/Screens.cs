using System.Text.RegularExpressions;
using Hollin.TovRPG;
using Stagecraft;

namespace Playtest;

/// <summary>
/// Names the game's screens: menus, side panels, pages, tabs, popups, battle modes and the screens around them. They are read from the game's templates
/// and classes, so a new one is counted without a line here.
/// </summary>
internal static partial class Screens
{
    /// <summary>The base classes of screens.</summary>
    private static readonly Type[] Bases =
    [
        typeof(Tov_MenuUI), typeof(Tov_SidePanel), typeof(Tov_PageUI), typeof(Tov_ShopPanelUI), typeof(BookPage), typeof(Tov_Popup), typeof(Tov_GameScene),
    ];

    /// <summary>The classes that are screens by their base class or by their name.</summary>
    private static readonly HashSet<Type> Classes = [.. typeof(Tov_MainUI).Assembly.GetTypes().Where(IsScreen)];

    /// <summary>Every screen that stands in a template and draws something, and every class of a screen that stands in none.</summary>
    public static SortedSet<string> All()
    {
        using var stage = new Stage(new StageSetup { ContentFolder = Playing.Content });
        Component[] placed =
        [
            .. from file in Directory.EnumerateFiles(Playing.Content)
               let package = stage.Packages.Open(Path.GetFileName(file))!
               from name in package.TemplateNames
               from component in package.Get<Node>(name)!.GetAllBelow<Component>(inactiveToo: true)
               select component,
        ];

        // A class from which others are derived only shows as one of those.
        IEnumerable<Type> others = Classes.Except(placed.Select(static component => component.GetType()))
            .Where(static type => !Classes.Any(other => other.IsSubclassOf(type)));
        IEnumerable<string> drawn = placed.Where(static component => Draws(component.Node, inactiveToo: true)).Select(NameOf).OfType<string>();
        return new SortedSet<string>([.. drawn, .. others.Select(static type => type.Name)], StringComparer.Ordinal);
    }

    /// <summary>The screens that show now, in the order of the stage's tree.</summary>
    public static string[] ShownOn(Stage stage) =>
    [
        .. stage.Roots.SelectMany(static root => root.GetAllBelow<Component>())
            .Select(static component => NameOf(component) is { } name && IsVisible(component) ? name : null)
            .Append(Tov_SceneController.InstanceOrNone?.gameScene?.GetType().Name)
            .OfType<string>()
            .Distinct(),
    ];

    private static bool IsScreen(Type type)
    {
        bool hasBase = Array.Exists(Bases, type.IsSubclassOf);
        bool hasName = type.IsSubclassOf(typeof(Component)) && ScreenName().IsMatch(type.Name);
        return !type.IsAbstract && (hasBase || hasName);
    }

    /// <summary>Whether a screen shows. A tab does while it is selected. Other screens may be always active, so what they draw decides.</summary>
    private static bool IsVisible(Component screen) => screen is Tab tab ? tab.on.IsActive : Draws(screen.Node, inactiveToo: false);

    private static bool Draws(Node node, bool inactiveToo) => node.GetBelow<Graphic>(inactiveToo) != null || node.GetBelow<SpriteView>(inactiveToo) != null;

    /// <summary>A popup is named after its template, since one class may serve several, and a tab after the screen around it. Null for all else.</summary>
    private static string? NameOf(Component component) => component switch
    {
        Tov_Popup => component.Node.Name,
        Tab => ScreenAround(component.Node) is { } screen ? $"{screen}/{component.Node.Name}" : null,
        _ => Classes.Contains(component.GetType()) ? component.GetType().Name : null,
    };

    /// <summary>The name of the nearest screen above an object.</summary>
    private static string? ScreenAround(Node node) =>
        node.Parent is { } above ? above.Components.Select(NameOf).OfType<string>().FirstOrDefault() ?? ScreenAround(above) : null;

    /// <summary>The ends of the names by which screens without such a base class are known.</summary>
    [GeneratedRegex("(UI|Page|Panel|Tab|Window|Popup|WebView|SquadEditor|DownLoad|End_?Effect|GotchaEffect)$")]
    private static partial Regex ScreenName();
}
