using System.Collections.Concurrent;

namespace Stagecraft;

/// <summary>
/// Component classes by their plain names, as templates write them. Nothing checks that the names differ: of two classes with the same one, even in different
/// namespaces, templates get the one that is found first.
/// </summary>
public static class ComponentTypes
{
    private static readonly ConcurrentDictionary<string, Type> Known = new();

    /// <summary>The assemblies whose classes were looked through already.</summary>
    private static readonly HashSet<System.Reflection.Assembly> Searched = [];

    public static Type? Find(string name)
    {
        if (!Known.TryGetValue(name, out Type? type))
        {
            SearchNewAssemblies();
            Known.TryGetValue(name, out type);
        }

        return type;
    }

    private static void SearchNewAssemblies()
    {
        lock (Searched)
        {
            foreach (System.Reflection.Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
            {
                bool isNew = Searched.Add(assembly);
                if (!isNew || !MayHaveComponents(assembly))
                {
                    continue;
                }

                foreach (Type type in assembly.GetTypes())
                {
                    if (!type.IsAbstract && !type.IsGenericTypeDefinition && type.IsSubclassOf(typeof(Component)))
                    {
                        Known.TryAdd(type.Name, type);
                    }
                }
            }
        }
    }

    /// <summary>Only this assembly, and those that refer to it, can have components.</summary>
    private static bool MayHaveComponents(System.Reflection.Assembly assembly)
    {
        System.Reflection.Assembly own = typeof(Component).Assembly;
        return !assembly.IsDynamic && (assembly == own || assembly.GetReferencedAssemblies().Any(name => name.Name == own.GetName().Name));
    }
}
