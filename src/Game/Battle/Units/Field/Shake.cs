namespace Hollin.TovRPG;

/// <summary>
/// A shake that dies away. Its strength shrinks together with <see cref="shakeDuration"/>. That isn't a number of seconds, but shrinks in each frame until it
/// has come down to <see cref="End"/>. From 0.012 that takes about 0.2 seconds, and from 0.027 one second.
/// </summary>
/// <param name="startAmount">The strength at the beginning.</param>
/// <param name="startDuration">The <see cref="shakeDuration"/> at the beginning.</param>
public readonly record struct Shake(float startAmount, float startDuration)
{
    private const float End = 0.01f;

    public float shakeDuration { get; private init; } = startDuration;

    /// <summary>The part of the strength that is left, from 1 down.</summary>
    public float shakePercentage => startDuration == 0 ? 0 : shakeDuration / startDuration;

    /// <summary>The present strength.</summary>
    public float shakeAmount => startAmount * shakePercentage;

    public bool IsOver => shakeDuration <= End;

    /// <summary>The shake as it is a frame later.</summary>
    /// <param name="frameTime">The seconds of the frame.</param>
    public Shake After(float frameTime) => this with { shakeDuration = shakeDuration * (1 - frameTime) };
}
