namespace Stagecraft;

/// <summary>A value of an object that clips can move, such as its x or the alpha of its colour.</summary>
/// <param name="atRest">The value when nothing moves it.</param>
/// <param name="isTurn">Whether it is an angle in degrees, which fades the short way round.</param>
/// <param name="set">
/// Changes the value. It is null for place, turn and scale, which a <see cref="Joint"/> changes together, and for something that the object doesn't have.
/// </param>
internal sealed class MovedValue(float atRest, bool isTurn = false, Action<float>? set = null)
{
    private readonly float atRest = atRest;

    /// <summary>The value that showed when the present clip began.</summary>
    private float old = atRest;

    /// <summary>What the present clip gives or, if it doesn't move the value, the value at rest.</summary>
    public float Present { get; set; } = atRest;

    /// <summary>Whether any clip of the graph moves the value.</summary>
    public bool IsInGraph { get; set; }

    /// <summary>Whether the present clip moves the value.</summary>
    public bool IsInClip { get; set; }

    /// <summary>The value as it shows: a mixture while the old clip fades out.</summary>
    /// <param name="oldShare">How much of the old value is in it, from 0 to 1.</param>
    public float Shown(float oldShare)
    {
        if (oldShare <= 0)
        {
            return Present;
        }

        float way = isTurn ? MathF.IEEERemainder(old - Present, 360) : old - Present;
        return Present + (way * oldShare);
    }

    /// <summary>The value as it shows or, if no clip of the graph moves it, another one.</summary>
    public float ShownOr(float otherwise, float oldShare) => IsInGraph ? Shown(oldShare) : otherwise;

    /// <summary>Notes what shows now, from which the next clip fades in.</summary>
    public void KeepOld(float oldShare) => old = Shown(oldShare);

    public void PutToRest() => Present = atRest;

    /// <summary>Gives the object the present value, which doesn't fade. Place, turn and scale do, but a <see cref="Joint"/> changes those.</summary>
    public void Apply() => set?.Invoke(Present);
}
