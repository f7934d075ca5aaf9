namespace Hollin.TovRPG;

/// <summary>A shake that dies away.</summary>
/// <param name="Amount">How far it goes at first.</param>
/// <param name="Duration">What a second takes a whole part of; it ends at <see cref="End"/>.</param>
public readonly record struct Shake(float Amount, float Duration)
{
    private const float End = 0.01f;

    private readonly float left = Duration;

    public bool IsOver => left <= End;

    /// <summary>How far it goes now.</summary>
    public float Present => Duration == 0 ? 0 : Amount * left / Duration;

    public Shake After(float seconds) => this with { Left = left * (1 - seconds) };

    private float Left
    {
        init => left = value;
    }
}
