using System.Collections.Concurrent;
using System.Linq.Expressions;
using System.Reflection;

namespace Stagecraft;

/// <summary>A field as templates and copies see it: a public field, or a property marked <see cref="FieldAttribute"/>.</summary>
public sealed class Field
{
    private readonly Func<object, object?> read;
    private readonly Action<object, object?> write;

    internal Field(MemberInfo member, Type type)
    {
        Name = member.Name;
        Type = type;
        ParameterExpression owner = Expression.Parameter(typeof(object));
        ParameterExpression value = Expression.Parameter(typeof(object));
        MemberExpression access = Expression.MakeMemberAccess(Expression.Convert(owner, member.DeclaringType!), member);
        read = Expression.Lambda<Func<object, object?>>(Expression.Convert(access, typeof(object)), owner).Compile();
        write = Expression.Lambda<Action<object, object?>>(Expression.Assign(access, Expression.Convert(value, type)), owner, value).Compile();
    }

    public string Name { get; }

    public Type Type { get; }

    public object? Get(object owner) => read(owner);

    public void Set(object owner, object? value) => write(owner, value);
}

/// <summary>The fields of a class, looked up once.</summary>
public static class Fields
{
    private static readonly ConcurrentDictionary<Type, Field[]> Known = new();

    /// <summary>Those of the base classes come first.</summary>
    public static Field[] Of(Type type) => Known.GetOrAdd(type, static t => [.. Read(t)]);

    public static Field? Find(Type type, string name) =>
        Array.Find(Of(type), field => field.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    private static IEnumerable<Field> Read(Type type)
    {
        const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
        IEnumerable<Field> above = type.BaseType == null || type.BaseType == typeof(object) ? [] : Read(type.BaseType);
        return above
            .Concat(type.GetFields(Own)
                .Where(static field => !field.IsInitOnly && field.GetCustomAttribute<StateAttribute>() == null)
                .Select(static field => new Field(field, field.FieldType)))
            .Concat(type.GetProperties(Own)
                .Where(static property => property.GetCustomAttribute<FieldAttribute>() != null)
                .Select(static property => new Field(property, property.PropertyType)));
    }
}
