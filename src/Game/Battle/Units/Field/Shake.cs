namespace Hollin.TovRPG;

/// <summary>A shake that dies away.</summary>
/// <param name="startAmount">How far it goes at first.</param>
/// <param name="startDuration">Shrinks while it shakes; at <see cref="End"/> the shake is over.</param>
public readonly record struct Shake(float startAmount, float startDuration)
{
    private const float End = 0.01f;

    public float shakeDuration { get; private init; } = startDuration;

    public float shakePercentage => startDuration == 0 ? 0 : shakeDuration / startDuration;

    /// <summary>How far it goes now.</summary>
    public float shakeAmount => startAmount * shakePercentage;

    public bool IsOver => shakeDuration <= End;

    public Shake After(float seconds) => this with { shakeDuration = shakeDuration * (1 - seconds) };
}
