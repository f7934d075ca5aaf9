using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace ContentBuilder.Names;

/// <summary>
/// Reads the compiled code of one method from top to bottom, and tells the flow what the method stores and calls. It does what the running code does, but
/// its stack and its locals hold origins in place of values. This is how it reads <c>Show("hero-" + name)</c>:
/// <code>
/// ldstr "hero-"   puts the literal "hero-" on the stack
/// ldarg name      puts the slot of the parameter "name" on top of it
/// call Concat     takes both, and leaves the literal "hero-*", whose gap is filled from that slot
/// call Show       takes this literal, and stores it in the slot of Show's own parameter
/// </code>
/// </summary>
internal sealed class MethodReader(StringFlow flow, MethodBase method, MethodBody body)
{
    private readonly Type[]? typeArguments = method.DeclaringType?.GetGenericArguments();
    private readonly Type[]? methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : null;

    /// <summary>
    /// The locals, and the stack on top of them, as jumps bring them to an offset. Each instruction is read once, so what a loop brings back to its beginning
    /// stays here unread.
    /// </summary>
    private readonly Dictionary<int, List<Origin[]>> jumps = [];

    /// <summary>The origins of the method's locals, and above them those of the values on its stack.</summary>
    private List<Origin[]> values = [.. body.LocalVariables.Select(static _ => Array.Empty<Origin>())];

    public void Read()
    {
        // Whether the instruction before leads on to this one.
        bool isReached = true;
        foreach (Instruction step in Instruction.Read(body.GetILAsByteArray()!))
        {
            if (jumps.Remove(step.Offset, out List<Origin[]>? brought))
            {
                values = isReached ? Join(values, brought) : brought;
            }

            Follow(step);
            foreach (int target in step.Targets)
            {
                jumps[target] = jumps.TryGetValue(target, out List<Origin[]>? others) ? Join(values, others) : [.. values];
            }

            isReached = step.Code.FlowControl is not (FlowControl.Branch or FlowControl.Return or FlowControl.Throw);
            if (!isReached)
            {
                // What lay on the stack has gone along with the jump.
                Pop(values.Count - body.LocalVariables.Count);
            }
        }
    }

    /// <summary>What values may be where two ways through the method meet.</summary>
    private static List<Origin[]> Join(List<Origin[]> one, List<Origin[]> other) =>
        [.. one.Zip(other, static (a, b) => a == b ? a : [.. a.Union(b)])];

    /// <summary>The text of a single written string, or a gap for anything else.</summary>
    private static string TextOf(Origin[] value) => value is [Literal literal] ? literal.Text : $"{Literal.Gap}";

    /// <summary>Does with the origins what an instruction does with the values.</summary>
    private void Follow(Instruction step)
    {
        if (step.Family is "call" or "callvirt" or "newobj")
        {
            Call(step, method.Module.ResolveMethod(step.Operand, typeArguments, methodArguments)!);
            return;
        }

        // A method without a result leaves nothing for "ret" to take, which does no harm.
        Origin[][] taken = Pop(step.Family == "ret" ? 1 : step.Pops);
        switch (step.Family)
        {
            case "dup":
                // The value stays on the stack, and Result adds a copy of it.
                values.Add(taken[0]);
                break;
            case "stloc":
                values[step.Operand] = taken[0];
                break;
            case "starg" when Argument(step.Operand) is [Slot parameter]:
                flow.Store(parameter, taken[0]);
                break;
            case "ret":
                flow.Store(Slot.ResultOf(method), taken[0]);
                break;
            case "stfld" or "stsfld" when Field(step) is { } field && flow.Covers(field):
                flow.Store(Slot.Of(field), taken[^1]);
                break;
            case "stelem":
                AddTo(taken[0], taken[^1]);
                break;
        }

        if (step.Code.StackBehaviourPush != StackBehaviour.Push0)
        {
            values.Add(Result(step, taken));
        }
    }

    /// <summary>The origins of what an instruction leaves on the stack.</summary>
    private Origin[] Result(Instruction step, Origin[][] taken) => step.Family switch
    {
        "ldstr" => [new Literal(method.Module.ResolveString(step.Operand), method, step.Offset)],
        "ldloc" => values[step.Operand],
        "ldloca" => [new AddressOf(step.Operand)],
        "ldarg" or "ldarga" => Argument(step.Operand),
        "ldfld" or "ldsfld" or "ldflda" => Field(step) switch
        {
            { } field when flow.Covers(field) => [Slot.Of(field)],

            // The fields of a tuple are called Item1, Item2 and so on.
            { Name: ['I', 't', 'e', 'm', var number] } => [new ItemOf(ValueAt(taken[0]), number - '1')],
            _ => [],
        },
        "newarr" => [Slot.Collection(method, step.Offset)],
        "dup" or "ldelem" or "ldelema" => taken[0],
        _ => [],
    };

    /// <summary>The origin of an argument. Those of instance methods count from "this", which is no string and has none.</summary>
    private Origin[] Argument(int number)
    {
        int parameter = method.IsStatic ? number : number - 1;
        return parameter < 0 ? [] : [Slot.Argument(method, parameter)];
    }

    /// <summary>Notes a call and what it hands over, and puts its result on the stack.</summary>
    private void Call(Instruction step, MethodBase called)
    {
        bool isNew = step.Family == "newobj";
        Origin[][] arguments = Pop(called.GetParameters().Length);
        Origin[] target = called.IsStatic || isNew ? [] : Pop(1)[0];
        Origin[] result;
        if (flow.Covers(called))
        {
            flow.Calls.Add((method, called, arguments));
            foreach ((int index, Origin[] argument) in arguments.Index())
            {
                flow.Store(Slot.Argument(called, index), argument);
            }

            result = isNew ? [] : [Slot.ResultOf(called)];
        }
        else
        {
            result = CallLibrary(step, called, target, arguments);
        }

        if (isNew || (called is MethodInfo { ReturnType: var type } && type != typeof(void)))
        {
            values.Add(result);
        }
    }

    /// <summary>
    /// Does what those methods of .NET do that join strings or keep them, and gives their result. A collection stands for all of its values.
    /// </summary>
    private Origin[] CallLibrary(Instruction step, MethodBase called, Origin[] target, Origin[][] arguments)
    {
        Type owner = called.DeclaringType!;
        switch (called.Name)
        {
            case ".ctor" or "AppendLiteral" or "AppendFormatted" when owner == typeof(DefaultInterpolatedStringHandler) && target is [AddressOf builder]:
                // The builder of an interpolated string is a local. Its origin here is the string as far as it is put together.
                values[builder.Local] = Joined(step, called.IsConstructor ? [] : [values[builder.Local], arguments[0]]);
                return [];
            case "Concat" when owner == typeof(string):
                return Joined(step, arguments);
            case "Create" when owner == typeof(string):
                // The last argument is the builder of an interpolated string.
                return ValueAt(arguments[^1]);
            case ".ctor":
                return owner.IsAssignableTo(typeof(ITuple)) ? [new TupleOf(arguments)] : [Slot.Collection(method, step.Offset)];
            case "Add" or "set_Item" when arguments.Length > 0:
                AddTo(target, arguments[^1]);
                return [];
            case "ToStringAndClear" or "get_Item" or "GetValueOrDefault" or "GetEnumerator" or "get_Current":
                // An extension method has its collection as the first argument.
                return ValueAt(called.IsStatic ? arguments.FirstOrDefault([]) : target);
            default:
                return [];
        }
    }

    /// <summary>A string that is put together. Each part that isn't a single written string leaves a gap.</summary>
    private Origin[] Joined(Instruction step, Origin[][] parts) =>
    [
        new Literal(string.Concat(parts.Select(TextOf)), method, step.Offset)
        {
            Fillings = [.. parts.SelectMany(static part => part is [Literal literal] ? literal.Fillings : [part])],
        },
    ];

    private void AddTo(Origin[] collection, Origin[] value)
    {
        foreach (Slot slot in collection.OfType<Slot>())
        {
            flow.Store(slot, value);
        }
    }

    /// <summary>The value of a local whose address is given, or the value itself.</summary>
    private Origin[] ValueAt(Origin[] value) => value is [AddressOf address] ? values[address.Local] : value;

    private FieldInfo? Field(Instruction step) => method.Module.ResolveField(step.Operand, typeArguments, methodArguments);

    /// <summary>
    /// Takes values from the stack, and returns them with the deepest one first. What isn't there, such as a caught exception, has no origin.
    /// </summary>
    private Origin[][] Pop(int count)
    {
        var taken = new Origin[count][];
        for (int i = count - 1; i >= 0; i--)
        {
            bool isThere = values.Count > body.LocalVariables.Count;
            taken[i] = isThere ? values[^1] : [];
            if (isThere)
            {
                values.RemoveAt(values.Count - 1);
            }
        }

        return taken;
    }
}
