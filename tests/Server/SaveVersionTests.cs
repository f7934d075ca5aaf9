using System.Collections;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Serialization;
using Hollin.TovRPG.Server;
using Xunit;

namespace Tests.Server;

public sealed class SaveVersionTests
{
    [Fact]
    public void A_change_of_the_stored_records_raises_the_version_of_the_save()
    {
        IEnumerable<string> records = StoredRecord.ByName(typeof(GameServer).Assembly.GetTypes())
            .OrderBy(static record => record.Key, StringComparer.Ordinal)
            .Select(static record => $"{record.Key}: {Describe(record.Value, [])}");
        string fingerprint = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\n', records))))[..16];
        Assert.True(
            fingerprint == SaveVersion.Fingerprint,
            $"The stored records have changed, and an older program would lose a part of them. Add the line \"{fingerprint}\" to SaveVersion.cs.");
    }

    /// <summary>What a stored text of this type looks like. The names of classes don't stand in it, so they don't count.</summary>
    /// <param name="type">The type.</param>
    /// <param name="around">The types in which this one lies. A type that lies in itself is described only once.</param>
    private static string Describe(Type type, Type[] around)
    {
        if (Nullable.GetUnderlyingType(type) is { } value)
        {
            return $"{Describe(value, around)}?";
        }

        if (type.IsEnum)
        {
            return Enum.GetUnderlyingType(type).Name;
        }

        if (type.IsArray)
        {
            return $"[{Describe(type.GetElementType()!, around)}]";
        }

        if (type.IsGenericType && type.IsAssignableTo(typeof(IEnumerable)))
        {
            return $"[{string.Join(": ", type.GetGenericArguments().Select(part => Describe(part, around)))}]";
        }

        if (type.Namespace!.StartsWith(nameof(System), StringComparison.Ordinal) && !type.IsGenericType)
        {
            return type.Name;
        }

        if (around.Contains(type))
        {
            return "itself";
        }

        // A property that can't be set is written too, but an older program loses nothing with it.
        Type[] inside = [.. around, type];
        IEnumerable<string> members = type.GetMembers(BindingFlags.Public | BindingFlags.Instance)
            .Where(static member => member.GetCustomAttribute<JsonIgnoreAttribute>() == null)
            .Select(member => member switch
            {
                FieldInfo field => $"{field.Name} {Describe(field.FieldType, inside)}",
                PropertyInfo { SetMethod.IsPublic: true } property => $"{property.Name} {Describe(property.PropertyType, inside)}",
                _ => "",
            });
        return $"({string.Join(", ", members.Where(static member => member.Length > 0).Order(StringComparer.Ordinal))})";
    }
}
