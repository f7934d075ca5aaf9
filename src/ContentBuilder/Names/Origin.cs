using System.Reflection;

namespace ContentBuilder.Names;

/// <summary>
/// Where a value in the code may come from. <see cref="StringFlow"/> follows strings from origin to origin, so that the names in them can be checked.
/// </summary>
internal abstract record Origin;

/// <summary>A string that is written in the code. <see cref="Gap"/> stands where a value is put in at run time.</summary>
/// <param name="Text">The string.</param>
/// <param name="Method">The method in which it stands.</param>
/// <param name="Offset">The instruction that loads it, by which a message finds its line of source.</param>
internal sealed record Literal(string Text, MethodBase Method, int Offset) : Origin
{
    public const char Gap = '*';

    /// <summary>Where the value of each gap may come from.</summary>
    public Origin[][] Fillings { get; init; } = [];
}

/// <summary>Something that values are stored in, such as a field, a parameter or a collection. It holds all that is ever put there.</summary>
/// <param name="Module">The assembly's module, in which tokens are unique.</param>
/// <param name="Token">The number of the field or the method in its module.</param>
/// <param name="Index">
/// Which slot of the member this is. A field has only 0. A method has one for each parameter, from 0 and without "this", then -1 for its result, and a
/// lower number for each collection that it makes.
/// </param>
internal sealed record Slot(Module Module, int Token, int Index) : Origin
{
    private const int Result = -1;

    public static Slot Of(FieldInfo field) => new(field.Module, field.MetadataToken, Index: 0);

    /// <summary>Overrides share the slots of the method that they override, since that is the one which callers name.</summary>
    public static Slot Argument(MethodBase method, int index)
    {
        MethodBase first = (method as MethodInfo)?.GetBaseDefinition() ?? method;
        return new(first.Module, first.MetadataToken, index);
    }

    public static Slot ResultOf(MethodBase method) => Argument(method, Result);

    /// <summary>The array, list or dictionary that the instruction at this offset makes.</summary>
    public static Slot Collection(MethodBase method, int offset) => new(method.Module, method.MetadataToken, Result - 1 - offset);
}

/// <summary>A tuple, with the origins of each of its items.</summary>
internal sealed record TupleOf(Origin[][] Items) : Origin;

/// <summary>One item of the tuples that come from <paramref name="Tuples"/>.</summary>
internal sealed record ItemOf(Origin[] Tuples, int Index) : Origin;

/// <summary>The address of a local variable of the method that is being read.</summary>
internal sealed record AddressOf(int Local) : Origin;
