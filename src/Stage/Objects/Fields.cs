using System.Collections.Concurrent;
using System.Reflection;

namespace Stagecraft;

/// <summary>
/// A field as templates and copies see it: a public field that isn't read-only and has no <see cref="StateAttribute"/>, or a property marked
/// <see cref="FieldAttribute"/>.
/// </summary>
public sealed class Field
{
    private readonly Func<object, object?> read;
    private readonly Action<object, object?> write;

    // Plain reflection is quick enough. To compile accessors would take longer than they save, and it would hold up each screen when it first opens.
    internal Field(FieldInfo field) => (Name, Type, read, write) = (field.Name, field.FieldType, field.GetValue, field.SetValue);

    internal Field(PropertyInfo property) => (Name, Type, read, write) = (
        property.Name,
        property.PropertyType,
        property.GetValue,
        (owner, value) => property.SetValue(owner, value, BindingFlags.DoNotWrapExceptions, binder: null, index: null, culture: null));

    public string Name { get; }

    public Type Type { get; }

    public object? Get(object owner) => read(owner);

    public void Set(object owner, object? value) => write(owner, value);
}

/// <summary>The fields of a class, looked up once.</summary>
public static class Fields
{
    private static readonly ConcurrentDictionary<Type, Field[]> Known = new();

    /// <summary>The fields of a type. Those of its base classes come first.</summary>
    public static Field[] Of(Type type) => Known.GetOrAdd(type, static t => [.. Read(t)]);

    public static Field? Find(Type type, string name) =>
        Array.Find(Of(type), field => field.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    private static IEnumerable<Field> Read(Type type)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        IEnumerable<Field> above = type.BaseType == null || type.BaseType == typeof(object) ? [] : Of(type.BaseType);
        return above
            .Concat(type.GetFields(Own)
                .Where(static field => !field.IsInitOnly && field.GetCustomAttribute<StateAttribute>() == null)
                .Select(static field => new Field(field)))
            .Concat(type.GetProperties(Own)
                .Where(static property => property.GetCustomAttribute<FieldAttribute>() != null)
                .Select(static property => new Field(property)));
    }
}
