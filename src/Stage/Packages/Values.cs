using System.Globalization;
using System.Numerics;

namespace Stagecraft;

/// <summary>Reads the values that stand in templates: "3", "yes", "12 40", "#ffcc00", "Left".</summary>
internal static class Values
{
    /// <summary>
    /// Reads a value of a type. Fails with FormatException on anything that doesn't fit. An enum's value may also be a number, which isn't checked.
    /// </summary>
    public static object Parse(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
        {
            return text;
        }

        if (type == typeof(bool))
        {
            return text switch
            {
                "yes" or "true" => true,
                "no" or "false" => false,
                _ => throw new FormatException($"'{text}' is neither yes nor no."),
            };
        }

        if (type.IsEnum)
        {
            return Enum.TryParse(type, text, ignoreCase: true, out object? value)
                ? value
                : throw new FormatException($"'{text}' is none of {string.Join(", ", Enum.GetNames(type))}.");
        }

        // Where two or four numbers are wanted, a single one counts for all.
        if (type == typeof(Vector2))
        {
            float[] numbers = Numbers(text, 1, 2);
            return new Vector2(numbers[0], numbers[^1]);
        }

        if (type == typeof(Vector3))
        {
            float[] numbers = Numbers(text, 3);
            return new Vector3(numbers[0], numbers[1], numbers[2]);
        }

        if (type == typeof(Vector4))
        {
            float[] numbers = Numbers(text, 1, 4);
            return numbers.Length == 1 ? new Vector4(numbers[0]) : new Vector4(numbers[0], numbers[1], numbers[2], numbers[3]);
        }

        if (type == typeof(Colour))
        {
            return Colour.Parse(text);
        }

        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception fault) when (fault is InvalidCastException or OverflowException or FormatException)
        {
            throw new FormatException($"'{text}' is no {type.Name}.");
        }
    }

    /// <summary>Reads the numbers of a text. Fails with FormatException unless there are as many as one of the counts says.</summary>
    public static float[] Numbers(string text, params ReadOnlySpan<int> counts)
    {
        string[] parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        for (int i = 0; i < parts.Length; i++)
        {
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
            {
                throw new FormatException($"'{parts[i]}' is no number.");
            }
        }

        return counts.Contains(numbers.Length)
            ? numbers
            : throw new FormatException($"'{text}' has {numbers.Length} numbers, not {string.Join(" or ", counts.ToArray())}.");
    }
}
