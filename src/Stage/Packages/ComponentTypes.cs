using System.Collections.Concurrent;

namespace Stagecraft;

/// <summary>Component classes by their plain name, as templates write them.</summary>
public static class ComponentTypes
{
    private static readonly ConcurrentDictionary<string, Type> Known = new();
    private static readonly HashSet<System.Reflection.Assembly> Read = [];

    public static Type? Find(string name)
    {
        if (!Known.TryGetValue(name, out Type? type))
        {
            ReadNewAssemblies();
            Known.TryGetValue(name, out type);
        }

        return type;
    }

    private static void ReadNewAssemblies()
    {
        string platform = typeof(Component).Assembly.GetName().Name!;
        lock (Read)
        {
            foreach (System.Reflection.Assembly assembly in AppDomain.CurrentDomain.GetAssemblies())
            {
                if (!Read.Add(assembly) || assembly.IsDynamic
                    || (assembly != typeof(Component).Assembly && !assembly.GetReferencedAssemblies().Any(name => name.Name == platform)))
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
}
