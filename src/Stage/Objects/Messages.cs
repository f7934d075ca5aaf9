using System.Collections.Concurrent;
using System.Reflection;

namespace Stagecraft;

/// <summary>Calls methods of components by name, for the events of clips and the answers of outside services.</summary>
internal static class Messages
{
    private static readonly ConcurrentDictionary<(Type Type, string Method), MethodInfo?> Known = new();

    /// <summary>Calls every component of the node that has such a method. Returns whether any has.</summary>
    public static bool Send(Node node, string method, object? argument)
    {
        bool heard = false;
        for (int i = 0; i < node.Components.Count; i++)
        {
            Component component = node.Components[i];
            if (Receiver(component.GetType(), method) is not { } receiver)
            {
                continue;
            }

            heard = true;
            try
            {
                ParameterInfo[] parameters = receiver.GetParameters();
                receiver.Invoke(component, parameters.Length == 0 ? null : [Fit(argument, parameters[0].ParameterType)]);
            }
            catch (Exception fault)
            {
                // What the method itself throws comes wrapped. Anything else means that the argument doesn't fit.
                Guard.Report(component, fault is TargetInvocationException { InnerException: { } inner } ? inner : fault);
            }
        }

        return heard;
    }

    /// <summary>The public method that receives a message, or null; the content builder asks too.</summary>
    public static MethodInfo? Receiver(Type type, string method) => Known.GetOrAdd((type, method), static key =>
        key.Type.GetMethods(BindingFlags.Instance | BindingFlags.Public)
            .FirstOrDefault(m => m.Name == key.Method && m.GetParameters().Length <= 1));

    /// <summary>The argument as the parameter wants it. One that is missing becomes 0, false or null.</summary>
    private static object? Fit(object? argument, Type type)
    {
        if (argument == null)
        {
            return type.IsValueType ? Activator.CreateInstance(type) : null;
        }

        if (type.IsEnum)
        {
            return argument is int number ? Enum.ToObject(type, number) : argument;
        }

        return argument is IConvertible && type != argument.GetType()
            ? Convert.ChangeType(argument, type, System.Globalization.CultureInfo.InvariantCulture)
            : argument;
    }
}
