using System.IO.Enumeration;
using System.Reflection;
using Hollin.TovRPG;
using Stagecraft;

namespace ContentBuilder.Names;

/// <summary>
/// Checks the names that C# uses as those in templates are checked: every string that can reach the texts or the asset loader must name something
/// that exists there. Of a name with a gap, such as $"UI_Star{grade}", at least one must exist; content/art/wanted.csv asks for all of them.
/// </summary>
/// <param name="root">The repository.</param>
/// <param name="exists">All that there is, as "sprite menuui/1" or "key Languages_UI/Text_ok".</param>
internal sealed class NameCheck(string root, IReadOnlySet<string> exists)
{
    /// <summary>The table in which each method looks its text up.</summary>
    private static readonly Dictionary<string, string> TextTables = new()
    {
        [nameof(Tov_Language.GetString)] = "Languages",
        [nameof(Tov_Language.GetStringUI)] = "Languages_UI",
        [nameof(Tov_Language.GetStringData)] = "Languages_Data",
    };

    /// <summary>Stands for a kind or a place that only the running game knows. As a pattern it matches all of them.</summary>
    private static readonly string Any = $"{Literal.Gap}";

    /// <summary>Names of things that don't exist.</summary>
    public IEnumerable<string> Problems(StringFlow flow)
    {
        foreach ((MethodBase caller, MethodBase called, Origin[][] arguments) in flow.Calls)
        {
            if (Wanted(flow, caller, called, arguments) is not var (kind, places))
            {
                continue;
            }

            // The loader's methods are told the package before the name.
            int nameArgument = kind == "key" ? 0 : 1;

            // If another string of the code can fill a gap in the name, that exact name must exist too.
            foreach (Literal name in flow.Literals(arguments[nameArgument]).SelectMany(flow.Variants))
            {
                // Of a name that is nothing but a gap, the code tells nothing that could be checked.
                bool isOnlyGap = name.Text.Trim(Literal.Gap).Length == 0;
                if (!isOnlyGap && !places.Any(place => Exists($"{kind} {place}/{name.Text}")))
                {
                    string what = kind == "key" ? "text" : kind;
                    yield return $"{SourceLines.Of(name.Method, name.Offset, root)}: there is no {what} '{name.Text}' in {string.Join(" or ", places)}";
                }
            }
        }
    }

    /// <summary>What kind of thing a call asks for, and in which tables or packages; null for all other calls.</summary>
    private static (string Kind, string[] Places)? Wanted(StringFlow flow, MethodBase caller, MethodBase called, Origin[][] arguments)
    {
        if (called.DeclaringType == typeof(Tov_Language) && TextTables.TryGetValue(called.Name, out string? table))
        {
            return ("key", [table]);
        }

        // The loader's methods call each other; only calls from outside know their package.
        bool isFromOutside = called.DeclaringType == typeof(Tov_AssetLoader) && caller.DeclaringType != typeof(Tov_AssetLoader);
        if (!isFromOutside || !called.Name.Contains("FromFile", StringComparison.Ordinal))
        {
            return null;
        }

        Type type = called.IsGenericMethod ? called.GetGenericArguments()[0] : ((MethodInfo)called).ReturnType;
        string kind = type == typeof(Node) ? "template"
            : type == typeof(Sprite) ? "sprite"
            : type == typeof(SoundClip) ? "sound"
            : type == typeof(AnimationGraph) ? "animation"
            : type == typeof(string) ? "text"
            : type.IsGenericParameter ? Any
            : "table";
        return (kind, [.. flow.Literals(arguments[0]).Select(static package => package.Text).Distinct().DefaultIfEmpty(Any)]);
    }

    /// <summary>Whether there is such a thing. For a name with gaps, which are written like the wildcards of file names, one that fits is enough.</summary>
    private bool Exists(string name)
    {
        bool Fits(string known) => FileSystemName.MatchesSimpleExpression(name, known, ignoreCase: false);
        return exists.Contains(name) || (name.Contains(Literal.Gap) && exists.Any(Fits));
    }
}
