namespace Stagecraft;

/// <summary>A clip that an animator can play, under the name by which transitions and code choose it.</summary>
/// <param name="Name">Its name, often that of the clip.</param>
/// <param name="Clip">What it plays.</param>
/// <param name="Speed">A factor on the clip's speed.</param>
internal sealed record AnimationState(string Name, Clip Clip, float Speed);

/// <summary>A transition from one state to another.</summary>
/// <param name="From">The state that it leaves, or null for any state but the target itself.</param>
/// <param name="To">The next state.</param>
/// <param name="When">The conditions, which must all hold.</param>
/// <param name="AtEnd">Whether it waits until the clip has played to its end.</param>
/// <param name="Blend">Seconds over which the old pose fades.</param>
internal sealed record AnimationTransition(string? From, AnimationState To, AnimationCondition[] When, bool AtEnd, float Blend);

/// <summary>What a parameter must be: "walk" is anything but 0, "!walk" is 0, and "attackNum=2" is 2.</summary>
/// <param name="Parameter">Its name.</param>
/// <param name="Value">The number to compare with.</param>
/// <param name="Equal">True if it must have that value, false if it must have another.</param>
internal readonly record struct AnimationCondition(string Parameter, int Value, bool Equal)
{
    /// <summary>Reads conditions that are joined by "&amp;". An empty text has none.</summary>
    public static AnimationCondition[] Parse(string text) => [.. text
        .Split('&', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
        .Select(ParseOne)];

    private static AnimationCondition ParseOne(string text)
    {
        if (text.Split('=', StringSplitOptions.TrimEntries) is [var name, var value])
        {
            return new AnimationCondition(name, int.Parse(value, System.Globalization.CultureInfo.InvariantCulture), Equal: true);
        }

        bool mustBeOff = text.StartsWith('!');
        return new AnimationCondition(mustBeOff ? text[1..] : text, 0, Equal: mustBeOff);
    }
}
