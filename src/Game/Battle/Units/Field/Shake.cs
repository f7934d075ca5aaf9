namespace Hollin.TovRPG;

/// <summary>A shake that dies away.</summary>
/// <param name="startAmount">The strength at the beginning.</param>
/// <param name="startDuration">A duration that shrinks while it shakes. At <see cref="End"/> the shake is over.</param>
public readonly record struct Shake(float startAmount, float startDuration)
{
    private const float End = 0.01f;

    public float shakeDuration { get; private init; } = startDuration;

    public float shakePercentage => startDuration == 0 ? 0 : shakeDuration / startDuration;

    /// <summary>The present strength.</summary>
    public float shakeAmount => startAmount * shakePercentage;

    public bool IsOver => shakeDuration <= End;

    public Shake After(float seconds) => this with { shakeDuration = shakeDuration * (1 - seconds) };
}
