using System.Runtime.CompilerServices;
using Stagecraft;

namespace Hollin.TovRPG.DevScenes;

/// <summary>Marks objects with an icon for developers. The game draws none of them; the inspector's panel names them.</summary>
public static class IconManager
{
    /// <summary>The names of the icons, in the order of their enumerations.</summary>
    public static readonly string[] labelIcons = Names<LabelIcon>(), largeIcons = Names<Icon>();

    private static readonly ConditionalWeakTable<Node, string> Marks = [];

    public enum LabelIcon { None = -1, Gray, Blue, Teal, Green, Yellow, Orange, Red, Purple }

    public enum Icon
    {
        None = -1,
        CircleGray, CircleBlue, CircleTeal, CircleGreen, CircleYellow, CircleOrange, CircleRed, CirclePurple,
        DiamondGray, DiamondBlue, DiamondTeal, DiamondGreen, DiamondYellow, DiamondOrange, DiamondRed, DiamondPurple,
    }

    /// <summary>Marks an object. <c>None</c> leaves its mark as it is.</summary>
    public static void SetIcon(Node node, LabelIcon icon) => Mark(node, labelIcons, (int)icon);

    /// <inheritdoc cref="SetIcon(Node, LabelIcon)"/>
    public static void SetIcon(Node node, Icon icon) => Mark(node, largeIcons, (int)icon);

    public static string? IconOf(Node node) => Marks.TryGetValue(node, out string? name) ? name : null;

    private static void Mark(Node node, string[] names, int icon)
    {
        if (icon >= 0)
        {
            Marks.AddOrUpdate(node, names[icon]);
        }
    }

    private static string[] Names<T>()
        where T : struct, Enum => [.. Enum.GetNames<T>().Where(static name => name != nameof(Icon.None))];
}

/// <summary>Marks an object by a call on the object itself.</summary>
public static class IconManagerExtension
{
    public static void SetIcon(this Node node, IconManager.LabelIcon icon) => IconManager.SetIcon(node, icon);

    public static void SetIcon(this Node node, IconManager.Icon icon) => IconManager.SetIcon(node, icon);
}
