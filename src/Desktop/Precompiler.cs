using System.Reflection;
using System.Runtime.CompilerServices;

namespace Hollin.TovRPG.Desktop;

/// <summary>
/// Compiles the game's code on a spare core while the player looks at the title. Otherwise each method is compiled at its first call, and that takes
/// about half of the frame in which a menu opens for the first time.
/// </summary>
internal static class Precompiler
{
    private const BindingFlags Declared = BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;

    /// <summary>Begins to compile, and returns at once.</summary>
    public static void Start(params Assembly[] assemblies)
    {
        var worker = new Thread(() => Array.ForEach(assemblies, Compile)) { Name = nameof(Precompiler), IsBackground = true, Priority = ThreadPriority.Lowest };
        worker.Start();
    }

    private static void Compile(Assembly assembly)
    {
        // Delegates have no code of their own, and generic types have none until it is known what they are used with.
        foreach (Type type in assembly.GetTypes().Where(static type => !type.ContainsGenericParameters && !type.IsSubclassOf(typeof(Delegate))))
        {
            foreach (MethodBase method in type.GetMethods(Declared).Concat<MethodBase>(type.GetConstructors(Declared & ~BindingFlags.Static)))
            {
                if (!method.IsAbstract && !method.ContainsGenericParameters && !method.Attributes.HasFlag(MethodAttributes.PinvokeImpl))
                {
                    RuntimeHelpers.PrepareMethod(method.MethodHandle);
                }
            }
        }
    }
}
