namespace Hollin.TovRPG;

/// <summary>
/// A shake that dies away. What is called its duration is no time: it begins a little above <see cref="End"/> and loses a fixed part each second, and
/// the shake is over when it has come down to <see cref="End"/>. So one that begins at 0.012 lasts for about 0.2 seconds.
/// </summary>
/// <param name="startAmount">The strength at the beginning.</param>
/// <param name="startDuration">The duration at the beginning.</param>
public readonly record struct Shake(float startAmount, float startDuration)
{
    private const float End = 0.01f;

    /// <summary>What is left of the duration.</summary>
    public float shakeDuration { get; private init; } = startDuration;

    /// <summary>The part of the strength that is left, from 1 down.</summary>
    public float shakePercentage => startDuration == 0 ? 0 : shakeDuration / startDuration;

    /// <summary>The present strength.</summary>
    public float shakeAmount => startAmount * shakePercentage;

    public bool IsOver => shakeDuration <= End;

    /// <summary>The shake as it is some seconds later.</summary>
    public Shake After(float seconds) => this with { shakeDuration = shakeDuration * (1 - seconds) };
}
