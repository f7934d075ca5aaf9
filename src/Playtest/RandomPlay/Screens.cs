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
    private static readonly Type[] Bases =
    [
        typeof(Tov_MenuUI), typeof(Tov_SidePanel), typeof(Tov_PageUI), typeof(Tov_ShopPanelUI), typeof(BookPage), typeof(Tov_Popup), typeof(Tov_GameScene),
    ];

    private static readonly HashSet<Type> Classes =
    [
        .. typeof(Tov_MainUI).Assembly.GetTypes().Where(static type => !type.IsAbstract
            && (Array.Exists(Bases, type.IsSubclassOf) || (type.IsSubclassOf(typeof(Component)) && ScreenName().IsMatch(type.Name)))),
    ];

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
        IEnumerable<Type> others = Classes.Except(placed.Select(static component => component.GetType()))
            .Where(static type => !Classes.Any(other => other.IsSubclassOf(type)));
        IEnumerable<string> drawn = placed.Select(static component => NameOf(component) is { } name && Draws(component.Node, inactiveToo: true) ? name : null)
            .OfType<string>();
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

    /// <summary>A tab counts while it is selected. Some screens are always active and hide only what they draw.</summary>
    private static bool IsVisible(Component screen) => screen is Tab tab ? tab.on.IsActive : Draws(screen.Node, inactiveToo: false);

    private static bool Draws(Node node, bool inactiveToo) => node.GetBelow<Graphic>(inactiveToo) != null || node.GetBelow<SpriteView>(inactiveToo) != null;

    /// <summary>A popup is named after its template, since one class may serve several, and a tab after the screen around it. Null for all else.</summary>
    private static string? NameOf(Component component) => component switch
    {
        Tov_Popup => component.Node.Name,
        Tab => ScreenAround(component.Node) is { } screen ? $"{screen}/{component.Node.Name}" : null,
        _ => Classes.Contains(component.GetType()) ? component.GetType().Name : null,
    };

    private static string? ScreenAround(Node node) =>
        node.Parent is { } above ? above.Components.Select(NameOf).OfType<string>().FirstOrDefault() ?? ScreenAround(above) : null;

    /// <summary>Many pages and panels have no base class of their own, and are known by their names.</summary>
    [GeneratedRegex("(UI|Page|Panel|Tab|Window|Popup|WebView|SquadEditor|DownLoad|End_?Effect|GotchaEffect)$")]
    private static partial Regex ScreenName();
}
