using System.IO.Enumeration;
using System.Reflection;
using ContentBuilder.Templates;
using Hollin.TovRPG;

namespace ContentBuilder.Names;

/// <summary>
/// Checks that the messages which C# shows have places for the values that it gives them, and none besides, and that those with a coloured part get a colour.
/// </summary>
/// <param name="root">The repository.</param>
/// <param name="exists">The texts and their marks, as <see cref="AssetIndex.Names"/> writes them.</param>
internal sealed class MarkCheck(string root, IReadOnlySet<string> exists)
{
    private const string Table = "Languages";

    private readonly string[] messages =
    [
        .. from name in exists
           where name.StartsWith(AssetIndex.TextKey(Table, ""), StringComparison.Ordinal)
           select name[AssetIndex.TextKey(Table, "").Length..],
    ];

    /// <summary>Messages whose marks don't fit the call that shows them.</summary>
    public IEnumerable<string> Problems(StringFlow flow) =>
        from call in flow.Calls
        where IsShown(call.Caller, call.Called)
        from name in flow.Literals(call.Arguments[0])
        from message in flow.Variants(name).SelectMany(Named).Distinct()
        from fault in Faults(message, call.Called)
        select $"{SourceLines.Of(name.Method, name.Offset, root)}: the text '{message}' {fault}";

    /// <summary>Whether a call shows a message. The methods that do that also call each other, and then put the values in themselves.</summary>
    private static bool IsShown(MethodBase caller, MethodBase called) =>
        called.DeclaringType == typeof(Tov_Language)
        && caller.DeclaringType != typeof(Tov_Language)
        && called.Name is nameof(Tov_Language.STR) or nameof(Tov_Language.STR_C) or nameof(Tov_Language.STR_Optional);

    private IEnumerable<string> Faults(string message, MethodBase called)
    {
        int given = called.GetParameters().Count(static parameter => parameter.Name!.StartsWith("value", StringComparison.Ordinal));
        int places = Enumerable.Range(0, 3).Last(count => count == 0 || exists.Contains(AssetIndex.Values(count, message)));
        bool mayLackPlace = places == 0 && called.Name == nameof(Tov_Language.STR_Optional);
        if (places != given && !mayLackPlace)
        {
            yield return $"has places for {places} values, and {given} are given";
        }

        bool hasColouredPart = exists.Contains(AssetIndex.Coloured(message));
        if (hasColouredPart != (called.Name == nameof(Tov_Language.STR_C)))
        {
            yield return hasColouredPart ? "colours a part, and no colour is given" : "is given a colour, and colours no part";
        }
    }

    /// <summary>The messages that a name fits. One that begins with a gap would fit many that have nothing to do with it.</summary>
    private IEnumerable<string> Named(Literal name) => name.Text.StartsWith(Literal.Gap)
        ? []
        : messages.Where(message => FileSystemName.MatchesSimpleExpression(name.Text, message, ignoreCase: false));
}
