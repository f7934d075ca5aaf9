using System.Collections.Concurrent;
using System.Reflection;
using Stagecraft;

namespace ContentBuilder.Templates;

/// <summary>Knows the fields of each class that are never null by their declaration. Templates must fill those that the class itself leaves empty.</summary>
internal static class RequiredFields
{
    private static readonly ConcurrentDictionary<Type, HashSet<string>> Known = new();

    public static bool Contains(Type type, string field) => Known.GetOrAdd(type, Read).Contains(field);

    private static HashSet<string> Read(Type type)
    {
        // Each call has a context of its own, as one can't be used by several threads.
        var context = new NullabilityInfoContext();
        return [.. Fields.Of(type).Where(IsRequired).Select(static field => field.Name)];

        bool IsRequired(Field field)
        {
            NullabilityInfo info = type.GetField(field.Name) is { } member ? context.Create(member) : context.Create(type.GetProperty(field.Name)!);
            return !field.Type.IsValueType && info.ReadState == NullabilityState.NotNull;
        }
    }
}
