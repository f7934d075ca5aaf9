using System.Reflection;
using System.Text.RegularExpressions;

namespace Stagecraft;

// The calls that a template binds to its signals.
internal sealed partial class TemplateReader
{
    /// <summary>
    /// Reads calls such as "menu.ShopMenu(2); sound.Play()", which consist of ids, public methods and constants. A text may stand in single quotes, but even
    /// then it can't hold a comma, a semicolon or a closing bracket.
    /// </summary>
    private Signal ReadSignal(string text)
    {
        var signal = new Signal();
        foreach (string call in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            Match match = CallPattern().Match(call);
            if (!match.Success)
            {
                throw new FormatException($"'{call}' is not written as id.Method(values).");
            }

            string[] values = match.Groups["values"].Value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
            Node node = Target(match.Groups["id"].Value);
            string name = match.Groups["method"].Value;
            if (FindMethod(node, name, values.Length) is not { } found)
            {
                throw new FormatException($"'{match.Groups["id"].Value}' has no public method {name} with {values.Length} values.");
            }

            ParameterInfo[] parameters = found.Method.GetParameters();
            object?[] arguments = [.. values.Select((value, i) => ReadValue(parameters[i].ParameterType, value.Trim('\'')))];
            signal.Bind(new BoundCall(found.Component, found.Method, arguments));
        }

        return signal;
    }

    /// <summary>The first component with a public method of that name and number of parameters, or null.</summary>
    private static (Component Component, MethodInfo Method)? FindMethod(Node node, string name, int parameters)
    {
        foreach (Component component in node.Components)
        {
            foreach (MethodInfo method in component.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public))
            {
                if (method.Name == name && method.GetParameters().Length == parameters)
                {
                    return (component, method);
                }
            }
        }

        return null;
    }

    [GeneratedRegex(@"^(?<id>[\w-]+)\.(?<method>\w+)\((?<values>[^)]*)\)$")]
    private static partial Regex CallPattern();
}
