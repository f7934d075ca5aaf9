using System.Collections.Concurrent;
using System.Reflection;
using Stagecraft;

namespace ContentBuilder.Templates;

/// <summary>Which fields of a class its declaration says to be never null.</summary>
internal static class RequiredFields
{
    private static readonly ConcurrentDictionary<Type, HashSet<string>> Known = new();

    public static bool Contains(Type type, string field) => Known.GetOrAdd(type, Read).Contains(field);

    private static HashSet<string> Read(Type type)
    {
        // The context isn't made for several threads.
        var context = new NullabilityInfoContext();
        return [.. Fields.Of(type).Where(IsRequired).Select(static field => field.Name)];

        bool IsRequired(Field field) => !field.Type.IsValueType
            && (type.GetField(field.Name) is { } member ? context.Create(member) : context.Create(type.GetProperty(field.Name)!)).ReadState
            == NullabilityState.NotNull;
    }
}
