using System.Collections;
using System.Text.RegularExpressions;
using Stagecraft;

namespace ContentBuilder.Templates;

/// <summary>
/// Writes the ids in an attribute's value as the flat form of the template has them. There the objects of each piece stand in the place of its use, and
/// "ok.label" is called "ok--label".
/// </summary>
internal static partial class References
{
    /// <param name="value">As it was written.</param>
    /// <param name="type">Of the field that takes it; null when that is unknown.</param>
    public static string Repoint(ScopedText value, Type? type)
    {
        type = ItemType(type) ?? type;
        bool namesObject = type == typeof(Node) || type?.IsSubclassOf(typeof(Component)) == true;
        return type == typeof(Signal) ? value.Replace(Call(), ToFlatId)
            : namesObject ? value.Replace(Reference(), ToFlatId)
            : value.Text;

        static string ToFlatId(Match match, PieceScope scope) =>
            match.Value[0] == '#' ? "#" + scope.Flat(match.Value[1..]) : scope.Flat(match.Value);
    }

    /// <summary>What a list or a map holds; null for everything else.</summary>
    public static Type? ItemType(Type? type) => type == null ? null
        : type.IsArray ? type.GetElementType()
        : type.IsGenericType && typeof(ICollection).IsAssignableFrom(type) ? type.GetGenericArguments()[^1]
        : null;

    [GeneratedRegex(@"#[\w.-]+")]
    private static partial Regex Reference();

    /// <summary>References, and the object of a call, which needs no "#": in "ok.label.Hide()" that is "ok.label".</summary>
    [GeneratedRegex(@"#[\w.-]+|(?<=^|;\s*)[\w-]+(\.[\w-]+)*(?=\.\w+\()")]
    private static partial Regex Call();
}
