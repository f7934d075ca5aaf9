using System.Reflection;
using System.Reflection.Emit;
using System.Text;
using ContentBuilder.Names;
using Hollin.TovRPG;
using Stagecraft;

namespace ContentBuilder.Building;

/// <summary>
/// Finds the compiled code on which a step's work depends: that of its class, and from there all that is called or named in this program, the game and the
/// engine. So a change of the game makes those steps run again that use what has changed, and hardly any others.
/// </summary>
internal sealed class UsedCode
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>The assemblies whose code is read. Of the libraries, only the versions count.</summary>
    private readonly HashSet<Module> modules;

    private readonly HashSet<MemberInfo> members = [];

    /// <summary>The members whose code is still to be read.</summary>
    private readonly Stack<MemberInfo> open = [];

    /// <summary>A line for each library, one for each field, with its type and its constant value, and one for each method, with its code.</summary>
    private readonly SortedSet<string> lines;

    public UsedCode(MemberInfo start)
    {
        modules = [start.Module, typeof(UsedCode).Module, typeof(Tov_Data).Module, typeof(Sprite).Module];
        lines = new(start.Module.Assembly.GetReferencedAssemblies().Select(static library => library.FullName), StringComparer.Ordinal);
        Use(start);
        while (open.TryPop(out MemberInfo? member))
        {
            switch (member)
            {
                case Type type:
                    ReadType(type);
                    break;
                case FieldInfo field:
                    Use(field.FieldType);
                    lines.Add($"{NameOf(field)} {(field.IsLiteral ? field.GetRawConstantValue() : "")}");
                    break;
                case MethodBase method when method.GetMethodBody() is { } body:
                    ReadMethod(method, body);
                    break;
            }
        }
    }

    public IReadOnlySet<MemberInfo> Members => members;

    /// <summary>Changes with the code.</summary>
    public string Mark => Fingerprints.Of(lines);

    private static string NameOf(MemberInfo member) => $"{member.DeclaringType} {member}";

    /// <summary>The types that stand inside a member's own name: those of its elements, or the arguments of something generic.</summary>
    private static Type[] TypesWithin(MemberInfo member) => member switch
    {
        Type { HasElementType: true } type => [type.GetElementType()!],
        Type type => type.GetGenericArguments(),
        MethodInfo { IsGenericMethod: true } method => [.. method.GetGenericArguments(), method.DeclaringType!],
        _ => [member.DeclaringType!],
    };

    /// <summary>Whether a method finds types by their names, or lists those of an assembly. Calls of object.GetType don't count.</summary>
    private static bool FindsTypes(MemberInfo method) =>
        (method.DeclaringType == typeof(Type) && method.Name == nameof(Type.GetType))
        || (method.DeclaringType == typeof(Assembly) && method.Name is nameof(Assembly.GetType) or nameof(Assembly.GetTypes));

    /// <summary>Notes a member whose code is to be read, and all types that its name holds.</summary>
    private void Use(MemberInfo member)
    {
        if (member is Type { IsGenericParameter: true })
        {
            return;
        }

        Array.ForEach(TypesWithin(member), Use);
        bool isRead = modules.Contains(member.Module) && member is not Type { HasElementType: true };

        // Something generic is read once, as it is written, and not for each of its arguments.
        if (isRead && member.Module.ResolveMember(member.MetadataToken) is { } written && members.Add(written))
        {
            open.Push(written);
        }
    }

    /// <summary>
    /// Follows what matters of a type that is only named: the data that it holds, how it is made, and what others may call without naming it. Its other
    /// methods matter when something calls them.
    /// </summary>
    private void ReadType(Type type)
    {
        IEnumerable<MemberInfo> parts = type.GetMembers(Declared)
            .Where(static member => member is FieldInfo or ConstructorInfo or MethodInfo { IsVirtual: true } or Type);
        foreach (MemberInfo part in parts.Append(type.BaseType ?? typeof(object)))
        {
            Use(part);
        }
    }

    private void ReadMethod(MethodBase method, MethodBody body)
    {
        Type[]? typeArguments = method.DeclaringType?.GetGenericArguments();
        Type[]? methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;
        var code = new StringBuilder(NameOf(method));
        foreach (Instruction step in Instruction.Read(body.GetILAsByteArray()!))
        {
            code.Append(' ').Append(step.Code.Name).Append(' ');
            switch (step.Code.OperandType)
            {
                case OperandType.InlineString:
                    code.Append(method.Module.ResolveString(step.Operand));
                    break;
                case OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineTok or OperandType.InlineType:
                    MemberInfo used = method.Module.ResolveMember(step.Operand, typeArguments, methodArguments)!;
                    code.Append(NameOf(used));
                    Use(used);
                    if (FindsTypes(used))
                    {
                        // What is found in this way may be anything.
                        lines.UnionWith(modules.Select(static module => $"{module.ModuleVersionId}"));
                    }

                    break;
                case OperandType.InlineSwitch:
                    code.AppendJoin(' ', step.Targets);
                    break;
                default:
                    code.Append(step.Operand);
                    break;
            }
        }

        lines.Add(code.ToString());
    }
}
