using System.Reflection;
using System.Reflection.Emit;

namespace ContentBuilder.Names;

/// <summary>One instruction of a compiled method.</summary>
/// <param name="Offset">Where it begins, in bytes.</param>
/// <param name="Code">What it does.</param>
/// <param name="Operand">
/// The token of a member or string, the index of a local or argument, the way of a jump, or a number, of which a long one is shortened. Of a switch it is only the
/// number of its cases: where they lead stands in the targets.
/// </param>
/// <param name="Targets">The offsets that it may jump to.</param>
internal sealed record Instruction(int Offset, OpCode Code, int Operand, int[] Targets)
{
    private static readonly Dictionary<short, OpCode> Codes = typeof(OpCodes).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(static field => (OpCode)field.GetValue(null)!)
        .ToDictionary(static code => code.Value);

    /// <summary>The name without its variant: "ldloc" for ldloc.0 and ldloc.s alike.</summary>
    public string Family { get; } = Code.Name!.Split('.')[0];

    /// <summary>
    /// How many values it takes from the stack. The behaviour's name lists them: "Popref_popi" takes two. For a call and for "ret", which depend on the method,
    /// it is 0.
    /// </summary>
    public int Pops => Code.StackBehaviourPop is StackBehaviour.Pop0 or StackBehaviour.Varpop ? 0 : Code.StackBehaviourPop.ToString().Split('_').Length;

    /// <summary>Reads the instructions of a method's compiled code.</summary>
    public static IEnumerable<Instruction> Read(byte[] bytes)
    {
        for (int offset = 0; offset < bytes.Length;)
        {
            // Most codes are one byte. Those that begin with this one are two.
            const byte Long = 0xFE;
            bool isLong = bytes[offset] == Long;
            OpCode code = Codes[isLong ? (short)((Long << 8) | bytes[offset + 1]) : bytes[offset]];
            int at = offset + code.Size;
            (int size, int operand) = code.OperandType switch
            {
                // Short forms such as ldloc.2 carry their index in their name. For all others this number means nothing.
                OperandType.InlineNone => (0, code.Name![^1] - '0'),
                OperandType.ShortInlineBrTarget => (1, (sbyte)bytes[at]),
                OperandType.ShortInlineI or OperandType.ShortInlineVar => (1, bytes[at]),
                OperandType.InlineVar => (2, BitConverter.ToUInt16(bytes, at)),
                OperandType.InlineI8 or OperandType.InlineR => (8, BitConverter.ToInt64(bytes, at).GetHashCode()),
                OperandType.InlineSwitch => (4 + (4 * BitConverter.ToInt32(bytes, at)), BitConverter.ToInt32(bytes, at)),
                _ => (4, BitConverter.ToInt32(bytes, at)),
            };
            int next = at + size;
            yield return new Instruction(offset, code, operand, code.OperandType switch
            {
                OperandType.ShortInlineBrTarget or OperandType.InlineBrTarget => [next + operand],
                OperandType.InlineSwitch => [.. Enumerable.Range(1, operand).Select(i => next + BitConverter.ToInt32(bytes, at + (4 * i)))],
                _ => [],
            });
            offset = next;
        }
    }
}
