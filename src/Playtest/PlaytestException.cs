using System.Diagnostics.CodeAnalysis;

namespace Playtest;

/// <summary>The game didn't do what its player had the right to expect.</summary>
internal sealed class PlaytestException(string message) : Exception(message)
{
    /// <param name="holds">What the player expected.</param>
    /// <param name="message">What went wrong instead.</param>
    public static void ThrowUnless([DoesNotReturnIf(false)] bool holds, string? message)
    {
        if (!holds)
        {
            throw new PlaytestException(message ?? "");
        }
    }
}
